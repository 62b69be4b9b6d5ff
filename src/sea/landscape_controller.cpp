/*
 * Runs the scene at sea: InitScheduler() fits pivot and camera to the whale's size, then
 * OnSchedulerFinished() creates the whale and chooses between the show of its new shape, the
 * naming, and going straight on. With user data there, each of these leads to OnLandScapeStart(),
 * which opens UILandscape, fetches the bubble and starts the ticking. From then on a tick places
 * the bubble, lets island life go on and advances the IUpdate objects. Screens and popups reach
 * the whale, its skin and its bubble through Instance(), and these stay empty until the steps
 * above have set them.
 */
#include "sea/landscape_controller.h"

#include <cmath>

#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/picture/camera.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "hud/ui_reward_items_popup.h"
#include "net/server_sync_time.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_deco.h"
#include "player/whale_emotion.h"
#include "sea/landscape_whale_model.h"
#include "sea/ui_landscape.h"
#include "sea/whale_level_up.h"
#include "tutorial/guide.h"
#include "tutorial/tutorial_requests.h"
#include "ui/ui_manager.h"
#include "ui/ui_text_editor_popup.h"
#include "whale/emotion_ui.h"
#include "whale/whale_requests.h"
#include "whale/whale_skin.h"

REGISTER_COMPONENT(LandscapeController);

namespace {
// A level of 0 is looked up as 1, so there is a shape to show even then.
const DSWhale_Level* Level() { return TableDataManager::GetData<DSWhale_Level>(std::max(UserData::Level, 1)); }
}  // namespace

LandscapeController* LandscapeController::Instance() {
    // Remembered between calls. While the Ref is empty each call searches the scenes again, so
    // away from the sea this costs a search.
    static Ref<LandscapeController> instance;
    if (!instance) instance = Scenes::FindFirst<LandscapeController>();
    return instance.Get();
}

void LandscapeController::InitScheduler() {
    AppController::InitScheduler();
    constexpr glm::vec2 Ranges[]{GameDefine::LandscapeRange1, GameDefine::LandscapeRange2, GameDefine::LandscapeRange3};
    m_originPivot = m_landscapePivot->LocalPosition();
    const auto* level = UserData::IsInit() ? Level() : nullptr;
    // A negative grade becomes a huge size_t, so the one comparison below turns it away along with
    // grades beyond the table.
    const auto grade = static_cast<size_t>(level ? level->VisualChangeAnimation : 0);
    if (grade >= std::size(Ranges)) return;
    // If y were 10 for grade 0 and 12 for this one, z would grow by 1.2 squared, which is 1.44.
    // Grade 0 keeps its place, with a factor of 1.
    m_originPivot.z *= std::pow(Ranges[grade].y / Ranges[0].y, 2.0f);  // a larger body has its face farther ahead
    m_landscapePivot->SetLocalPosition(m_originPivot);
    CameraManager::Instance().Init(m_cameraResetPoint.Get(), GameCamera3D::Mode::Landscape, m_landscapePivot.Get(),
                                   Ranges[grade]);
    // Read after Init(), so that RaiseWhale(0) gives back the shift the camera has once it is set
    // up.
    m_originShift = CameraManager::Instance().m_mainCamera->Shift();
}

void LandscapeController::OnSchedulerFinished() {
    SoundManager::Instance().SetBGMVolume(0.4f);
    SoundManager::Instance().PlayBGM("Sound/Facilities/SD_Altar_01",
                                     {.loop = true, .fadeInDuration = 1, .mainVolume = 0.6f});
    // Without user data the whale is merely there: no screen, no bubble and no ticks.
    if (!UserData::IsInit()) return CreateWhale();
    // The flag is cleared as it is read, so one change brings one show and the next visit takes
    // the other way.
    if (std::exchange(UserData::UserWhaleDeco->m_visualChanged, false)) {
        StartRoutine(OnVisualChange());
    } else {
        CreateWhale();
        if (UserData::NickName.empty())
            OnSetNickNmamePopup();
        else
            OnLandScapeStart(false);
    }
    ServerSyncTime::Instance().ResetHealthCheckTimer();
}

// Each step puts up with the one before having found nothing. Without a level row or a model both
// Refs end up empty, and OnFeeding() and OnLandScapeStart() check for that.
void LandscapeController::CreateWhale() {
    const auto* level = Level();
    SceneObject* whale = level ? CreateFrom(level->Model, m_whaleRoot.Get()) : nullptr;
    m_whaleModel = whale ? whale->GetInChildren<LandscapeWhaleModel>(true) : nullptr;
    m_skin = whale ? whale->GetInChildren<WhaleSkin>(true) : nullptr;
    const SceneObject* mouth = whale ? whale->Find("EffectPoint") : nullptr;
    if (!mouth) return;
    // Above the corners of its mouth, however large it is.
    const glm::vec3 corner = glm::vec3(0.42f, 0.2f, 0.78f) * mouth->Position().z;
    // With the mouth at z = 10 the left target stands at (4.2, 2, 7.8) and the right one, mirrored
    // in x, at (-4.2, 2, 7.8).
    m_emotionTargetLeft->SetPosition(corner);
    m_emotionTargetRight->SetPosition(corner * glm::vec3(-1, 1, 1));
}

Routine LandscapeController::OnVisualChange() {
    const int32_t grade = Level()->VisualChangeAnimation;
    CreateWhale();
    co_await NextFrame{};
    SceneObject* show = CreateFrom("Model/Other/WhaleLevelUp", Owner());
    co_await NextFrame{};
    // The show brings a model of its own, so the real whale is hidden until it is over. If the
    // show can't be created, nothing is awaited and the whale is back at once.
    m_whaleRoot->SetActive(false);
    if (auto* levelUp = show ? show->Get<WhaleLevelUp>() : nullptr)
        co_await levelUp->StartRoutine(levelUp->LevelUp(grade));
    m_whaleRoot->SetActive(true);
    // Should UIWhaleVisualChange be open, the scene's own screen waits until it has gone;
    // otherwise this goes right on.
    co_await Until([] { return !UIManager::Instance().IsShowUI<class UIWhaleVisualChange>(); });
    OnLandScapeStart(false);
}

// The whale has no name yet. It isn't left without one.

void LandscapeController::OnSetNickNmamePopup() {
    constexpr int32_t TitleText = 1302, HowText = 1303;
    // UILandscape holds back its touch hint while this is true.
    UserData::PlayingGuide = false;
    UIManager::Instance().ShowUI<UITextEditorPopup>({
        .m_type = UITextEditorPopup::PopupType::OK,
        .m_title = Text(TitleText),
        .m_desc = Text(HowText),
        .m_modify = WhileThere(this, &LandscapeController::AskWhetherToCallIt),
        .m_positiveBtnText = Text(Words::Done),
    });
}

// Asks once more, with the typed name filled in. No leads back to OnSetNickNmamePopup(), so the
// two popups take turns until a name is confirmed.
void LandscapeController::AskWhetherToCallIt(const std::string& nickName) {
    constexpr int32_t TitleText = 1302, SureText = 1310, NoText = 71;
    UIManager::Instance().ShowUI<UITextEditorPopup>({
        .m_type = UITextEditorPopup::PopupType::YesOrNo,
        .m_title = Text(TitleText),
        .m_desc = Text(SureText),
        .m_defaultText = nickName,
        .m_modify =
            [self = Ref(this)](const std::string& name) {
                // The scene may have gone by the time the reply comes, hence the Ref and its
                // check. The name is copied because it has to outlive the popup's call.
                WebRequestAPI::UpdateNickName(name, [self, name] {
                    UIManager::Instance().Hide<UITextEditorPopup>();
                    if (self) self->StartNickNameGuide(name);
                });
            },
        .m_cancel = WhileThere(this, &LandscapeController::OnSetNickNmamePopup),
        .m_interactable = false,
        .m_positiveBtnText = Text(Words::Ok),
        .m_negativeBtnText = Text(NoText),
    });
}

// Whoever has been through the guide only gets the present.
void LandscapeController::StartNickNameGuide(const std::string& nickName) {
    constexpr int32_t ThanksText = 10027;
    if (UserData::HasCompletedGuide(GuideField::NickName)) return ShowFirstPresent();
    Guide guide("NickName");
    guide.GoOn();
    guide.Step([nickName] { Guide::Say(GameUtil::Format(Text(ThanksText), nickName), Guide::Place::Whale); },
               &Guide::IsRead);
    // Once the thanks are read, the guide is reported as completed before the pages open. The
    // present is passed along with them, as it is ShowFirstPresent() that gets the scene going.
    guide.Start([givePresent = WhileThere(this, &LandscapeController::ShowFirstPresent)] {
        // The island's guide to dressing the whale ends this one on the device.
        WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::NickName));
        Guide::EndWithPages("Tutorial_Guide7", givePresent);
    });
}

// Lists the package's contents for the player to see; nothing is added to the inventory here.
void LandscapeController::ShowFirstPresent() {
    constexpr int32_t TitleText = 1320, WordsText = 1321;
    std::vector<std::pair<int32_t, BigInt>> items;
    const int32_t package = GameSetting::Int("CreateFirstNickNameRewardPackageID");
    for (const DSPackage_Setting& each : RowsOf<DSPackage_Setting>(package))
        items.emplace_back(each.ItemID, BigInt::FromText(each.Count));
    const auto begin = WhileThere(this, [this] {
        // This has to come first: it sets m_emotionUI, which the next line speaks through.
        OnLandScapeStart(true);
        m_emotionUI->OnRandomMessage();
    });
    UIManager::Instance().ShowUI<UIRewardItemsPopup>({
        .m_titleText = Text(TitleText),
        .m_messageText = Text(WordsText),
        .m_btnText = Text(Words::TakeIt),
        .m_items = std::move(items),
        .m_callback = begin,
    });
}

// To be called once per visit, since each call starts another OnUpdate() loop and two of them
// would run the scene at double speed. Screens that return therefore use UILandscape::ComeBack()
// instead.
void LandscapeController::OnLandScapeStart(bool showTouchIndicator) {
    auto* screen = UIManager::Instance().ShowUI<UILandscape>();
    m_emotionUI = EmotionUI::Get("UI/Common/LandscapeEmotionUI");
    if (m_emotionUI) m_emotionUI->Active(m_emotionTarget.Get());
    if (showTouchIndicator && m_whaleModel) {
        screen->SetTouchIndicator();
        // The hint stays up until this first touch, and from then on appears by elapsed time. The
        // screen is held by a Ref because it may have gone before anyone touches the whale.
        m_whaleModel->SetTouchCallback([this, hint = Ref(screen)] {
            m_emotionUI->SetEmotion(WhaleEmotionState::Good);
            if (hint) hint->StartCheckElapsedSeconds();
        });
    } else {
        screen->StartCheckElapsedSeconds();
    }
    StartRoutine(OnUpdate());
    if (UserData::HasCompletedGuide(GuideField::FoodStuff)) StartRoutine(OnFoodStuffSync());
}

// As many steps as time has passed, however many pictures there are in a second.
Routine LandscapeController::OnUpdate() {
    constexpr int MostSteps = 6;  // after a stall
    float due = 0;
    while (true) {
        // At 30 pictures a second each brings about two ticks, at 120 every other one brings a
        // tick, and the remainder stays in due. After a stall of one second due is cut to 0.1, so
        // the rest of that time is dropped instead of being caught up.
        due = std::min(due + Time::Delta(), MostSteps * UpdateStep);
        for (; due >= UpdateStep; due -= UpdateStep) Tick(UpdateStep);
        co_await NextFrame{};
    }
}

void LandscapeController::Tick(float step) {
    Do("the bubble", [this] { PlaceBubble(); });
    LiveOn(step);
    m_updates.Advance(step);
}

// It hangs beside the head, on the side that the camera sees.
void LandscapeController::PlaceBubble() {
    if (!m_emotionUI) return;
    const auto flat = [](const glm::vec3& way) { return glm::vec2(way.x, way.z); };
    const glm::vec2 eye = flat(Ref(Camera::Main())->Owner()->Forward()), whale = flat(m_landscapePivot->Forward());
    const float lengths = glm::length(eye) * glm::length(whale);
    // A camera looking straight down has no flat direction, and dividing by its length would fail;
    // it counts as angle 0. The clamp keeps a rounded 1.0000001 out of acos, which would answer
    // NaN.
    const float angle = lengths < 1e-15f ? 0 : std::acos(std::clamp(glm::dot(eye, whale) / lengths, -1.0f, 1.0f));
    // Say the whale faces (0, 1) and the camera looks along (0.6, -0.8). Then side is 0.6 and the
    // angle about 143 degrees, so the camera is in front, the right target is taken and the
    // message type is Left. Along (0.6, 0.8) the camera is behind with the same side, which takes
    // the left target but again the type Left.
    const float side = eye.x * whale.y - eye.y * whale.x;
    const bool isBehind = angle < glm::half_pi<float>();
    const bool isLeft = isBehind ? side > 0 : side < 0;
    m_emotionTarget->SetPosition((isLeft ? m_emotionTargetLeft : m_emotionTargetRight)->Position());
    m_emotionUI->SetMessageType(isLeft == isBehind ? EmotionUI::MessageType::Left : EmotionUI::MessageType::Right);
}

// FeedingPopup waits for this before it sends its request, so the 2 + 1 seconds here also delay
// the server's answer. The crumbs have a life of their own and outlast the routine by about 2
// seconds.
Routine LandscapeController::OnFeeding() {
    constexpr float EatingSeconds = 2, ContentSeconds = 1, CrumbsSeconds = 5;
    if (!m_whaleModel) co_return;
    m_whaleModel->PlayAnimation(CharacterAnimationState::Event5, true);
    if (SceneObject* mouth = Ref(m_whaleModel->Owner()->Parent())->Find("EffectPoint"))
        ResourceManager::SpawnEffect("Prefab/FX/FX_WH_EAT", mouth->Position(), CrumbsSeconds, mouth);
    if (m_emotionUI) m_emotionUI->SetEmotion(WhaleEmotionState::Good);
    co_await Seconds{EatingSeconds};
    m_whaleModel->PlayAnimation(CharacterAnimationState::Idle, true);
    co_await Seconds{ContentSeconds};
}

void LandscapeController::RaiseWhale(float sheet) {
    constexpr float Height = -150, Ahead = 22, RiseSeconds = 0.25f, TooHigh = 0.28f;
    const bool raised = sheet > 0;  // it looks larger then, and its face has to stay in a narrow picture
    // Reckoned from the stored origin and not from where the pivot is now, so repeated calls with
    // different sheets don't add up.
    const glm::vec3 place = raised ? glm::vec3(m_originPivot.x, Height, m_originPivot.z + Ahead) : m_originPivot;
    // A sheet may close while the whale is still rising; the old move has to end before the new
    // one, or both would pull at the pivot.
    Tweens::Kill(m_landscapePivot.Get());
    Tweens::Move(m_landscapePivot.Get(), place, RiseSeconds);
    // A sheet over half the picture gives 0.25 - 0.28 = -0.03, one over 0.6 of it gives 0.02. The
    // shift takes effect at once, while the move takes a quarter of a second.
    CameraManager::Instance().m_worldCamera->SetShift(raised ? sheet / 2 - TooHigh : m_originShift);
}
