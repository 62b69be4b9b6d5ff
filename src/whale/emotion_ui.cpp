/*
 * Shows the whale's mood as a bubble that grows, stays and fades, and its messages as a bubble to
 * tap. OnUpdate drives both from UserData::UserWhaleEmotion, once the player's data is there: the
 * Refresh flag brings on a new mood, and the two times of the last random message tell when
 * another is due. Messages wait in m_messageQueue until a tap opens them one by one, while a mood
 * that comes during another is passed over.
 */
#include "whale/emotion_ui.h"

#include "common/lottery_logic.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "economy/quest_manager.h"
#include "engine/scene.h"
#include "hud/ui_whale_message.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/whale_emotion.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(EmotionUI);

namespace {
constexpr float GrowSeconds = 0.25f;
constexpr float ShowSeconds = 3;
constexpr float FadeSeconds = 0.5f;
constexpr glm::vec2 EmotionSize{128, 128};
constexpr glm::vec4 White{1};
constexpr WorldAnchor::Proximity AtSea{.farthest = 100, .nearest = 50, .smallest = 1, .largest = 1.5f};

struct Mood {
    const char* group;
    const char* voice;
};
Mood MoodOf(WhaleEmotionState status) {
    switch (status) {
    case WhaleEmotionState::Good:
        return {"good", "Sound/FX/Emotion/SD_Whale_Happy"};
    case WhaleEmotionState::Bad:
        return {"bad", "Sound/FX/Emotion/SD_Whale_Angry"};
    default:
        return {"normal", "Sound/FX/Emotion/SD_Whale_Normal"};
    }
}
}  // namespace

EmotionUI* EmotionUI::Get(std::string_view path) { return Take<EmotionUI>(path, SceneCanvas()); }

void EmotionUI::OnCreate() {
    WorldWidget::OnCreate();
    // The anchor scales the widget itself, so what is mirrored stands below it.
    m_canvas = Owner()->Need("Side").GetOrAdd<OpacityGroup>();
    if (Scenes::Active().Name() == SceneController::s_landscapeSceneName) m_uiElement->SetProximity(AtSea);
    AddClickListener("Message", "OnMessage", [this] { OnMessage(); });
    SetActive("Message", false);
    SetActive("Emotion", false);
    m_playRandomMessageMins = GameSetting::Int("PlayRandomMessageMins");
}

void EmotionUI::Active(SceneObject* target) {
    Show(target);
    FadeIn();
    if (UserData::IsInit() && IsRandomMessageDue()) OnRandomMessage();
}

void EmotionUI::SetMessageType(MessageType type) {
    m_canvas->Owner()->SetLocalScale({type == MessageType::Right ? -1 : 1, 1, 1});
}

void EmotionUI::OnUpdate(float /*dt*/) {
    if (!Owner()->IsActive() || !UserData::IsInit()) return;
    // A waiting message sets no times until it is opened, so one remains due; without the check
    // for an empty queue each update would add another.
    if (m_messageQueue.empty() && IsRandomMessageDue()) OnRandomMessage();

    UserData::WhaleEmotion& whale = *UserData::UserWhaleEmotion;
    if (whale.m_status == WhaleEmotionState::Good &&
        HasEnded(whale.m_lastUpdateTime, whale.m_goodEmotionHoldingTime, Now())) {
        whale.m_emotionPoint = 0;
        whale.m_status = WhaleEmotionState::Normal;
        whale.Refresh = true;
    }
    // The flag is cleared as it is read, so one change gives one quest event and not one per
    // update.
    if (!std::exchange(whale.Refresh, false)) return;
    QuestManager::Instance().Event(QuestData::QuestType::WhaleEmotion);
    SetEmotion(whale.m_status);
}

void EmotionUI::SetEmotion(WhaleEmotionState status) {
    // m_updateEmotion is true from ShowEmotion until the end of the fade, about 3.75 seconds: 0.25
    // to grow, 3 to stay, 0.5 to fade.
    if (m_updateEmotion) return;
    Owner()->SetSiblingIndex(-1);
    const Mood mood = MoodOf(status);
    SoundManager::Instance().PlaySFX(mood.voice);
    const DSWhale_Emotion* row = LotteryLogic::AnyOf(RowsOf<DSWhale_Emotion>(mood.group));
    // Without a row only the voice is heard, and m_updateEmotion stays false, so the next mood
    // isn't held up.
    if (row) ShowEmotion(row->Icon);
}

void EmotionUI::ShowEmotion(std::string_view icon) {
    m_updateEmotion = true;
    SetActive("Emotion", true);
    SetActive("EmotionIcon", true);
    SetIcon("EmotionIcon", icon);
    Image* ground = &*GetImage("Emotion");
    // The last fade left the opacity at 0; white with an alpha of 1 undoes that.
    ground->SetColor(White);
    auto* rect = ground->Get<Rect>();
    // Each of the three owns a tween: this the delayed hiding of the icon, ground the fade, rect
    // the growth. One left running could hide the new mood early.
    for (const Object* each :
         {static_cast<const Object*>(this), static_cast<const Object*>(ground), static_cast<const Object*>(rect)})
        Tweens::Kill(each);  // of the last one
    rect->SetSize({0, 0});
    Tweens::To<&Rect::Size, &Rect::SetSize>(rect, EmotionSize, GrowSeconds,
                                            {.ease = Ease::InBack, .onEnd = [this] { FadeEmotion(); }});
}

void EmotionUI::FadeEmotion() {
    // The icon goes at once when the fade begins, 3 seconds after the growth ends; only the ground
    // fades.
    Tweens::After(ShowSeconds, [this] { SetActive("EmotionIcon", false); }, {.of = this});
    Tweens::To<&Graphic::Opacity, &Graphic::SetOpacity>(static_cast<Graphic*>(&*GetImage("Emotion")), 0, FadeSeconds,
                                                        {.delay = ShowSeconds, .onEnd = [this] {
                                                             SetActive("Emotion", false);
                                                             m_updateEmotion = false;
                                                         }});
}

bool EmotionUI::IsRandomMessageDue() const {
    const UserData::WhaleEmotion& whale = *UserData::UserWhaleEmotion;
    // Either is enough: the daily reset, or the minutes from the settings, turned into seconds. A
    // setting of 30 waits 1800 seconds.
    return UserData::DailyContentsResetCheck(whale.m_lastRandomMessageTime) ||
           HavePassed(m_playRandomMessageMins * 60, whale.m_lastPlayRandomMessageTime);
}

void EmotionUI::OnRandomMessage() {
    const DSWhale_Message* row = LotteryLogic::AnyOf(TableDataManager::TableOf<DSWhale_Message>());
    if (!row) return;
    // The times are set by the callback, which runs when the player opens the message, so an
    // unread one doesn't start the wait anew.
    SetMessageQueue({Localization::GetText(row->Text_), [] {
                         UserData::WhaleEmotion& whale = *UserData::UserWhaleEmotion;
                         whale.m_lastRandomMessageTime = whale.m_lastPlayRandomMessageTime = Now();
                     }});
}

void EmotionUI::SetMessageQueue(WhaleMessage message) {
    m_messageQueue.push(std::move(message));
    SetMessage();
}

void EmotionUI::SetMessage(bool on) { SetActive("Message", on); }

void EmotionUI::SetMessage() {
    SetActive("Message", true);
    GetImage("Message")->SetColor(White);
}

bool EmotionUI::IsActiveMessage() const { return GetImage("Message")->Owner()->IsActiveSelf(); }

void EmotionUI::OnMessage() {
    if (m_updateMessage || m_messageQueue.empty()) return;
    WhaleMessage message = std::move(m_messageQueue.front());
    m_messageQueue.pop();
    OnMessage(std::move(message));
}

void EmotionUI::OnMessage(WhaleMessage message) {
    m_updateMessage = true;
    Owner()->Need("Dot").SetActive(false);
    GetImage("Message")->SetColor(White);
    SetMessage(message);
}

void EmotionUI::SetMessage(const WhaleMessage& message) {
    if (message.m_callback) message.m_callback();
    Owner()->Need("Dot").SetActive(true);
    // The message being opened has already left the queue, so the bubble stays only if another one
    // waits.
    SetMessage(!m_messageQueue.empty());
    m_updateMessage = false;
    UIWhaleMessage::Open(message.m_text);
}
