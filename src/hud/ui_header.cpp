/*
 * Wires the header's buttons to the screens they open, keeps its news marks up to date and makes
 * the camera button react to how far the camera is from home. OnCreate fetches the child
 * components that the later calls use. OnShow and OnRefresh both go through SetNoti, which counts
 * what can be claimed and then passes the call on to the folding menu. OnShow also restarts the
 * OnUpdate routine, which shares the glow named "Effect" with OnCameraReset, so either of them can
 * end it.
 */
#include "hud/ui_header.h"

#include "core/camera_manager.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "events/ui_header_event_components.h"
#include "hud/header_glow.h"
#include "hud/ui_buff_component.h"
#include "hud/ui_cost_director.h"
#include "hud/ui_header_folding_menu.h"
#include "player/achievements_container.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "shop/store_gate.h"
#include "shop/ui_shop.h"
#include "ui/look_again.h"
#include "ui/news_mark.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIHeader);

namespace {
constexpr const char* Glow = "UI/Header/eff_Glow";
constexpr float GlowSeconds = 10;
constexpr float LooksEvery = 0.25f;
constexpr float HomeReach = 5;        // how near the first view the camera counts as there
constexpr float MetresASecond = 100;  // of the way back

// Null outside the main scene.
const SceneObject* Home() {
    const Island* island = Island::Instance();
    return island ? island->Home() : nullptr;
}

float DistanceFrom(const glm::vec3& place) {
    return glm::distance(place, CameraManager::Instance().m_mainCamera->Owner()->Position());
}
}  // namespace

void UIHeader::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIHeader::OnCameraReset>("Btn_CameraReset");
    AddWayOn<&UIHeader::OnMood>("Btn_Mood");
    AddClickListener<&UIHeader::OnShop>("Btn_Shop");
    static constexpr std::pair<const char*, const char*> Screens[] = {{"Btn_Quest", "UIQuest"},
                                                                      {"Btn_AdvertisementShop", "UIAdvertisementShop"},
                                                                      {"Btn_Achievement", "UIAchievement"},
                                                                      {"Btn_Option", "UIOption"}};
    // Each listener copies only the pointer to the screen's name. That is enough, because the
    // names are string literals and outlive the screen.
    for (const auto& [button, screen] : Screens)
        AddClickListener(button, screen, [screen] { UIManager::Instance().ShowUI(screen); });
    m_costDirector = GetInChildren<UICostDirector>(true);
    m_buffComponent = GetInChildren<UIBuffComponent>(true);
    m_foldingMenu = GetInChildren<UIHeaderFoldingMenu>(true);
}

void UIHeader::OnShow() {
    UIBase::OnShow();
    SetNoti();
    if (m_buffComponent) m_buffComponent->Refresh();
    // The routine loops for as long as it is left running, so the former one is stopped first;
    // otherwise a second show could leave two loops working on the same button.
    m_update.Stop();
    m_update = StartRoutine(OnUpdate());
}

void UIHeader::OnRefresh() {
    UIBase::OnRefresh();
    SetNoti();
    if (m_buffComponent) m_buffComponent->Refresh();
    LookAgain<UIHeaderGameEventComponent>(*Owner(), true);
}

void UIHeader::SetNoti() {
    // Until the player's data is there nothing below runs, the folding menu's marks included; the
    // next show or refresh makes up for it.
    if (!UserData::IsInit()) return;
    const auto show = [this](const char* mark, const char* number, std::ptrdiff_t count) {
        NewsMark::Show(*this, mark, static_cast<int>(count), number);
    };
    show("Quest_Noti", "CompleteQuestText",
         std::ranges::count_if(UserData::UserQuest->GetAll(), &QuestData::IsClaimable));
    show("Achievement_Noti", "CompleteAchievementText",
         std::ranges::count_if(UserData::UserAchievements->GetAll(), &AchievementsData::IsClaimable));
    const bool hasNewMood = UserData::UserInventory->IsNew("mood");
    SetActive("Mood_Noti", hasNewMood);
    // The name given here is the one OnMood hands to StopGlow, so the two have to change together.
    if (hasNewMood) GlowOnce(*GetButton("Btn_Mood")->Owner(), Owner()->Name(), GlowSeconds);
    NewsMark::Show(*this, "Shop_Noti", UIShop::CountPresents());
    m_foldingMenu->SetNoti();
    LookAgain<UIHeaderAttendanceComponent>(*Owner(), true);
}

SceneObject* UIHeader::GetTarget(std::string_view name) const { return GetImage(name)->Owner(); }

void UIHeader::MakeRoom(float height) {
    // The target is absolute and not added to the present position, so repeated calls don't pile
    // up: 120 and then 80 ends at 80.
    Tweens::To<&Rect::AnchoredPosition, &Rect::SetAnchoredPosition>(&Owner()->Need("Below").Need<Rect>(),
                                                                    glm::vec2(0, height), 0.25f);
}

// The way home shines while the camera is elsewhere, with stars at first; not while the player arrives.
Routine UIHeader::OnUpdate() {
    if (!Home()) co_return;
    // Copied once, so the loop below needs neither the island nor its home object again.
    const glm::vec3 home = Home()->Position();
    Button& button = *GetButton("Btn_CameraReset");
    auto& look = button.Need<OpacityGroup>();
    const auto isAway = [home] { return DistanceFrom(home) > HomeReach; };
    if (isAway() && !SceneController::AppFirst)
        if (SceneObject* glow = ResourceManager::SpawnEffect(Glow, GlowSeconds, button.Owner()))
            glow->SetName("Effect");
    while (true) {
        // The comparison is strict: at exactly 5 the camera counts as home and the button is
        // dimmed to half. The loop looks four times a second, so the button may lag a quarter of a
        // second behind the camera.
        look.SetOpacity(isAway() ? 1 : 0.5f);
        button.SetShines(isAway());
        if (!isAway()) StopGlow(*button.Owner(), "Effect");
        co_await Seconds{LooksEvery};
    }
}

void UIHeader::OnCameraReset() {
    StopGlow(*GetButton("Btn_CameraReset")->Owner(), "Effect");
    const SceneObject* home = Home();
    if (!home) return;
    // 40 away gives 0.4 seconds. The clamp keeps a very short way from being a jump (3 away would
    // be 0.03 and becomes 0.1) and a long one from dragging on (250 away becomes 1). Lock and
    // glide get the same time, so that they end together.
    const float seconds = glm::clamp(DistanceFrom(home->Position()) / MetresASecond, 0.1f, 1.0f);
    UIManager::Instance().SetScreenLock(seconds);
    CameraManager::Instance().m_worldCamera->OnGliding(*home, seconds);
}

void UIHeader::OnMood() {
    StopGlow(*GetButton("Btn_Mood")->Owner(), Owner()->Name());
    UIManager::Instance().ShowUI("UIMood");
}

void UIHeader::OnShop() {
    PassStoreGate(*this, "Btn_Shop", [] { UIManager::Instance().ShowUI("UIShop"); });
}
