/*
 * Shows what the camera quest pays, and pays it. The panel opens with its bubble, CompleteQuest
 * turns that into the result, and Btn_Reward starts Collect, which gives the gold and hides the
 * panel. Whoever passed a callback to CompleteQuest is answered from OnHide or OnDestroy,
 * whichever comes first.
 */
#include "photographs/ui_camera_quest.h"

#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "data/signed_in.h"
#include "economy/achievements_manager.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "ui/screen_lock.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICameraQuest);

void UICameraQuest::ShowWhenDue() {
    UIManager& screens = UIManager::Instance();
    if (UserData::IsInit() && UserData::UserQuest->IsCameraQuestDue() && !screens.IsShowUI<UICameraQuest>())
        screens.ShowUI<UICameraQuest>();
}

void UICameraQuest::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICameraQuest::OnReward>("Btn_Reward");
}

void UICameraQuest::OnShow() {
    UIBase::OnShow();
    m_callback = nullptr;
    GetButton("Dimmed")->Owner()->SetActive(false);
    SetActive("Bubble", true);
    SetActive("Result", false);
    // Worked out once on showing and paid unchanged in Collect, so the player gets what the label
    // promised even if the income changes meanwhile. A rate of 50 and a CameraQuestRewardTime of
    // 600 make 30,000 before Apply.
    m_gainRewardValue = UserData::UserCapability->Apply(
        UserData::NormalizedRegenPerGoldNotContainBuff() * GameSetting::Int("CameraQuestRewardTime"),
        CapabilityContainer::Group::System, CapabilityContainer::Coverage::Photo);
    for (const char* name : {"RewardValueText1", "RewardValueText2"})
        SetText(name, "+" + GameUtil::BigInteger::GetUnit(m_gainRewardValue));
}

void UICameraQuest::CompleteQuest(std::function<void()> callback) {
    m_callback = std::move(callback);
    SetActive("Bubble", false);
    SetActive("Result", true);
    GetButton("Dimmed")->Owner()->SetActive(true);
    Owner()->SetSiblingIndex(-1);
}

void UICameraQuest::OnReward() {
    ForgetPresses();
    // Set before the coroutine starts, so the pause counts from the press and not from the end of
    // the animation.
    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(GameSetting::Int("CameraQuestDuration"));
    StartRoutine(Collect());
}

Routine UICameraQuest::Collect() {
    ScreenLock lock = ScreenLock::Take();
    const glm::vec3 place = GetImage("Reward")->Owner()->Position();
    SetActive("Result", false);
    QuestManager::Instance().Event(QuestManager::QuestType::CameraQuest);
    AchievementsManager::Instance().Event(AchievementsData::AchievementsType::CameraQuest);
    const int32_t gold = UserData::UserInventory->GoldID();
    MassiveCollectingItemUI::Action(std::vector{gold}, place, 10);
    co_await EndOfFrame{};
    ItemLogic::Increase(gold, m_gainRewardValue, false);
    co_await Seconds{1.5f};
    // Given back before Hide, because hiding answers the screen that waits, and the player should
    // be able to use it at once.
    lock = {};
    Hide();
    ++UserData::LastSyncCameraRewardCount;
}

// Who waits for its end goes on, also when something else has hidden it.
void UICameraQuest::OnHide() {
    UIBase::OnHide();
    Answer();
}

void UICameraQuest::OnDestroy(Farewell why) {
    Answer();
    UIBase::OnDestroy(why);
}

void UICameraQuest::Answer() {
    // The member is emptied before the call, so OnHide followed by OnDestroy answers once, and a
    // callback set during the call is not lost.
    if (const auto callback = std::exchange(m_callback, nullptr)) callback();
}
