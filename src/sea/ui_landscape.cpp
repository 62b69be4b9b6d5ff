/*
 * Fills the screen beside the whale with name, level and wishes, hints at touching the whale when
 * the player has been idle, and leads on to other screens. Those that take its place for a time
 * get a callback from ComeBack(), which shows this screen again, restarts the hint and has the
 * controller look anew for its objects. The speech bubble belongs to LandscapeController; it is
 * silenced before some of these screens open and speaks again on return. Each showing also gives
 * the feeding guide a chance to start.
 */
#include "sea/ui_landscape.h"

#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/world_anchor.h"
#include "engine/scene_object.h"
#include "hud/ui_buff_component.h"
#include "hud/ui_footer_locked_button.h"
#include "hud/whale_name.h"
#include "net/server_sync_time.h"
#include "photographs/ui_camera.h"
#include "player/food_quest.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "sea/landscape_controller.h"
#include "sea/ui_landscape_rest_mode.h"
#include "sea/ui_landscape_whale_info_popup.h"
#include "sea/ui_whale_feeding_food.h"
#include "tutorial/guide.h"
#include "ui/news_mark.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "whale/emotion_ui.h"
#include "whale/ui_whale_skin_change.h"

REGISTER_SCREEN(UILandscape);

void UILandscape::OnCreate() {
    UIBase::OnCreate();
    using Self = UILandscape;
    AddClickListener<&Self::OnWhaleInfo>("Btn_WhaleInfo");
    AddWayOn<&Self::OnMain>("Btn_Close");
    AddWayOn<&Self::OnRestMode>("Btn_Look");
    AddWayOn<&Self::OnFeedingFood>("Btn_Feeding");
    AddWayOn<&Self::OnDecorating>("Btn_Decorating");
    AddWayOn<&Self::OnCamera>("Btn_Photo");
    m_buffComponent = GetInChildren<UIBuffComponent>(true);
}

void UILandscape::OnShow() {
    UIBase::OnShow();
    // PlaceBubble() keeps moving this target to the visible cheek, so the hint stays beside the
    // same one as the bubble.
    if (const LandscapeController* sea = LandscapeController::Instance())
        m_cheek->SetTarget(sea->m_emotionTarget.Get());
    Fill();
    StartFeedingGuide();
}

void UILandscape::OnRefresh() { Fill(); }

void UILandscape::Fill() {
    // The buffs are refreshed even without user data; the texts below need it.
    m_buffComponent->Refresh();
    if (!UserData::IsInit()) return;
    const auto wishes = static_cast<int>(UserData::UserQuest->m_foodQuests->m_datas.size());
    NewsMark::Show(*this, "FeedingQuest_Noti", wishes, "FeedingQuestCountText");
    SetText("NameText", WhaleName());
    SetText("LevelText", GameUtil::Format(Text(Words::Level), UserData::Level));
}

void UILandscape::SetTouchIndicator() { SetActive("Touch", !UserData::PlayingGuide); }  // one hand at a time

void UILandscape::StartCheckElapsedSeconds() {
    // ComeBack() gets here on each return. Without the stop, several routines would be switching
    // "Touch" at once.
    m_hint.Stop();
    m_hint = StartRoutine(CheckElapsedSeconds());
}

Routine UILandscape::CheckElapsedSeconds() {
    constexpr float LookSeconds = 0.25f;
    const int32_t patience = GameSetting::Int("LandscapeTouchCallToActionTime");
    while (true) {
        // Looked at four times a second: with a patience of 10 seconds the hint appears between 10
        // and about 10.25, and goes as soon after a touch.
        SetActive("Touch", !UserData::PlayingGuide && OfflineManager::Instance().ElapsedSeconds(Now()) >= patience);
        co_await Seconds{LookSeconds};
    }
}

void UILandscape::UnlockContent(GuideField field) { UIFooterLockedButton::Unlock(*Owner(), field); }

// The whale says nothing while a screen lies over it. Answers whether it had something to say.
bool UILandscape::HideMessage() {
    EmotionUI* bubble = LandscapeController::Instance()->m_emotionUI.Get();
    const bool speaks = bubble && bubble->IsActiveMessage();
    if (speaks) bubble->SetMessage(false);
    return speaks;
}

// The callback holds the bool alone and not this screen, and asks for the scene when it runs. If
// the player has left the sea by then, it does nothing.
std::function<void()> UILandscape::ComeBack(bool bringsMessage) {
    return [bringsMessage] {
        LandscapeController* sea = LandscapeController::Instance();
        if (!sea) return;
        if (bringsMessage && sea->m_emotionUI) sea->m_emotionUI->SetMessage(true);
        UIManager::Instance().ShowUI<UILandscape>()->StartCheckElapsedSeconds();
        sea->Refresh();
    };
}

void UILandscape::OnFeedingFood() {
    // HideMessage() is worked out before ShowUI() is entered, so the bubble is silent by the time
    // the screen opens, and the callback remembers whether it had been speaking.
    UIManager::Instance().ShowUI<UIWhaleFeedingFood>({.m_callback = ComeBack(HideMessage())});
    Hide();
}

void UILandscape::OnDecorating() {
    // The bubble isn't silenced here or in OnRestMode(), so there is no message to bring back.
    UIManager::Instance().ShowUI<UIWhaleSkinChange>(
        {.m_skin = LandscapeController::Instance()->m_skin.Get(), .m_callback = ComeBack(false)});
    Hide();
}

void UILandscape::OnRestMode() {
    UIManager::Instance().ShowUI<UILandscapeRestMode>({.m_callback = ComeBack(false)});
    Hide();
}

void UILandscape::OnCamera() {
    UIManager::Instance().ShowUI<UICamera>(
        {.m_hideCharacterVisibleToggle = true, .m_callback = ComeBack(HideMessage())});
    Hide();
}

// This popup lies over the screen, which stays where it is and needs no way back.
void UILandscape::OnWhaleInfo() { UIManager::Instance().ShowUI<UILandscapeWhaleInfoPopup>(); }

void UILandscape::OnMain() {
    SoundManager::Instance().StopBGM(true, 0, 1);
    // LandscapeController turned the music down to 0.4 for this scene; the volume goes back to 1
    // in the callback.
    SceneController::Main(true, {}, [] { SoundManager::Instance().SetBGMVolume(1); });
}

void UILandscape::StartFeedingGuide() {
    constexpr int32_t HungryText = 10037;
    // The guide comes after the one for crafting food and before its own completion. As OnShow()
    // runs on each return, one already under way must not be started again.
    if (!UserData::IsInit() || !UserData::HasCompletedGuide(GuideField::FoodCraft) ||
        UserData::HasCompletedGuide(GuideField::Feeding) || Guide::IsUnderWay("Feeding"))
        return;
    Guide guide("Feeding");
    // The condition holds while this screen is showing with no popup, lock or loading in the way,
    // since the guide points at one of its buttons.
    guide.GoOn([this] {  // from the kitchen's page
        const UIManager& screens = UIManager::Instance();
        return IsShow() && !screens.HasPopup() && !screens.IsScreenLock() && !SceneController::IsLoading();
    });
    guide.Step(
        [this] {
            SetActive("Touch", false);  // one hand at a time
            Guide::PointAt(*GetButton("Btn_Feeding")->Owner());
            Guide::Say(HungryText);
        },
        &Guide::IsRead);
    // The step ends when the button can really be pressed, and not merely when the unlocking was
    // asked for.
    guide.Step([this] { UnlockContent(GuideField::Feeding); },
               [this] { return GetButton("Btn_Feeding")->IsInteractable(); });
    // Goes through the button's own method, so the feeding screen gets its way back here too.
    guide.Step([this] { OnFeedingFood(); }, [] { return UIManager::Instance().IsShowUI<UIWhaleFeedingFood>(); });
    guide.Step(
        [] {
            Guide::Complete(GuideField::Feeding);
            // Sets the next update of the whale's wishes to this moment, so the player needn't
            // wait for the usual time.
            UserData::UserQuest->m_foodQuests->m_nextUpdateTime = Now();
            Guide::Hush();
        },
        [] {
            // The closing pages wait until the feeding screen has gone and the scene's own canvas
            // is active again.
            const LandscapeController* sea = LandscapeController::Instance();
            return !UIManager::Instance().IsShowUI<UIWhaleFeedingFood>() && Ref(sea->WorldSpaceCanvas())->IsActive();
        });
    guide.Start([] { Guide::EndWithPages("Tutorial_Guide16"); });
}
