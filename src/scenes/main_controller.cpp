/*
 * Brings up the island and keeps it running. InitScheduler prepares data and queues steps,
 * OnSchedulerFinished then starts OnMainSceneStart, which refreshes the player's affairs, uncovers
 * the scene, starts the regular Tick and plays the due guides one after another. The map
 * m_facilities is filled during InitScheduler and read by the start and by lookups such as
 * GetFacilities and Houses, so they find nothing before that. The rest are doors for other code:
 * they switch moods and surroundings, free the view, or pass a call on to the screen or class that
 * does the work.
 */
#include "scenes/main_controller.h"

#include "actors/character_manager.h"
#include "actors/hatchery_spot.h"
#include "actors/heart.h"
#include "actors/path_finder_manager.h"
#include "bubbles/world_widget.h"
#include "common/lottery_logic.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "economy/achievements_manager.h"
#include "economy/buff_manager.h"
#include "economy/quest_manager.h"
#include "economy/quest_requests.h"
#include "economy/services_requests.h"
#include "engine/interface/opacity_group.h"
#include "engine/picture/air.h"
#include "engine/picture/device.h"
#include "engine/picture/shader.h"
#include "engine/scene.h"
#include "engine/tween.h"
#include "engine/world/navigation.h"
#include "events/achievements_requests.h"
#include "events/attendance_argument.h"
#include "events/looting_event_manager.h"
#include "facilities/growing_up.h"
#include "facilities/land_mark.h"
#include "facilities/store.h"
#include "facilities/ui_statue_controller.h"
#include "hud/island_shows.h"
#include "hud/ui_footer.h"
#include "hud/ui_header.h"
#include "kitchen/ui_whale_food_craft.h"
#include "net/notices.h"
#include "net/server_sync_time.h"
#include "net/web_request_manager.h"
#include "photographs/ui_camera.h"
#include "player/achievements_container.h"
#include "player/capability_rebuild.h"
#include "player/facilities_container.h"
#include "player/food_quest.h"
#include "player/game_event.h"
#include "player/mail_box.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_guides.h"
#include "player/user_mood.h"
#include "residents_ui/close_look.h"
#include "scenes/environment_effect.h"
#include "scenes/resident_bubbles.h"
#include "shop/in_app_purchase_manager.h"
#include "tutorial/guide.h"
#include "ui/button_scale.h"
#include "ui/game_notification_manager.h"
#include "ui/loading_indicator.h"
#include "ui/ui_manager.h"
#include "ui/ui_text_editor_popup.h"
#include "whale/ui_whale_decorating.h"

REGISTER_COMPONENT(MainController);

namespace {
// Length of the fade that uncovers the scene in OnMainSceneStart.
constexpr float FadeSeconds = 1;
constexpr float MoodSeconds = 0.8f;  // from one mood to the next
constexpr float ArrivalSeconds = 2;  // from the view of the whole whale to that of the village
// That a newcomer has before the first guide, which comes before idle mode to whoever only waits.
constexpr float DiscoverySeconds = 55;
}  // namespace

// The three lists. A new duty is an operation of the room of its subject, and one line here, at its place in the order.

// While the scene is still covered. What has to wait is a step: the start comes after all steps.
void MainController::InitScheduler() {
    AppController::InitScheduler();
    // Without user data only the steps of AppController are queued, for everything below reads the
    // player's data.
    if (!UserData::IsInit()) return;
    // AppFirst stays true until OnMainSceneStart has shown the first scene. Until then there is a
    // loading gauge to move.
    if (SceneController::AppFirst)
        Do("the gauge", [] { LoadingIndicator::Instance().OnProgress(0.6f); });
    else
        Do("promotions", [] { PlatformKit::Instance().UpdatePromotions(); });
    Do("notices", &Notices::RefreshNotice);
    Do("the fade", [] { UIManager::Instance().FadeOn(0); });
    Do("the mood", [this] { SetMood(UserData::SelectedMoodID); });
    Do("the environment", [] { EnvironmentEffect::Instance().Begin(); });
    Do("expired quests", [this] {
        // Only the check happens now. AskServer queues a step, and the request goes out when its
        // turn comes.
        if (UserData::UserQuest->HasExpired()) AskServer("퀘스트 갱신", &WebRequestAPI::RefreshQuest, 0.7f);
    });
    Do("expired achievements", [this] {
        if (UserData::UserAchievements->HasExpired()) AskServer("업적 갱신", &WebRequestAPI::RefreshAchievements, 0.8f);
    });
    Do("messages of the mail", &MailBox::Announce);
    // Must come before the step of beginIsland, which goes through this map and uses the landmark.
    Do("what stands here", [this] {
        for (FacilitiesBase* each : Owner()->GetAllInChildren<FacilitiesBase>(true))
            m_facilities[each->m_facilitiesId] = each;
        m_landMark = GetInChildren<LandMark>(true);
        if (auto* ground = GetInChildren<NavigationMesh>())
            ground->BuildOnlyWhenAsked();  // it has to know the facilities
    });
    // All facilities are active and initialised before paths and ground are made, because both
    // depend on what stands on the island.
    const auto beginIsland = [this] {
        for (const auto& [id, facility] : m_facilities) {
            facility->Owner()->SetActive(true);
            facility->Init(WorldSpaceCanvas());
        }
        PathFinderManager::Instance().Init();
        if (auto* ground = GetInChildren<NavigationMesh>()) ground->BuildLater();
        if (m_landMark) m_landMark->Rebuild();
    };
    // A scene without a mesh counts as finished, or the step would wait for ever.
    const auto hasGround = [this] {
        const auto* ground = GetInChildren<NavigationMesh>();
        return !ground || !ground->IsBuilding();
    };
    RegisterScheduler(std::make_shared<AppSchedulerUnitCondition>(beginIsland, hasGround, 0.0f, "컴포넌트 세팅"));
    // Queued behind the island's step, since it reads the paths of PathFinderManager, which is
    // initialised there. Without a path for the nursery the children use that of the hatchery.
    RegisterScheduler("게임 오브젝트 로드", [] {
        CharacterManager::Instance().InitGameObjects();
        const bool hasNursery = PathFinderManager::Instance().m_pathGroup.contains("Nursery-Child");
        HatcherySpot::Instance().Init(hasNursery ? "Nursery-Child" : "Hatchery-Child");
    });
    // Only on the first start and with an open device. The step is over when PrepareMoods sets
    // m_hasSeenMoods as its last act.
    if (SceneController::AppFirst && Device::IsOpen())
        RegisterScheduler(std::make_shared<AppSchedulerUnitCoroutine>(
            this, [this] { return PrepareMoods(); }, [this] { return m_hasSeenMoods; }, 0.0f, "분위기 준비"));
}

// Once, when the scene stands.
Routine MainController::OnMainSceneStart() {
    // Kept in a local, because AppFirst is cleared halfway, while the promotions further down
    // still need to know.
    const bool isArrival = SceneController::AppFirst;
    UserData::PlayingGuide = false;  // whatever played when the player left has gone with its scene
    if (UserData::IsInit()) {
        const auto isServerDone = [] { return !WebRequestManager::Instance().Proceeding(); };
        Do("achievements", [] { AchievementsManager::Instance().Refresh(); });
        Do("buffs", [] { BuffManager::Instance().Refresh(); });
        co_await Until([] { return InAppPurchaseManager::Instance().IsInit(); });
        // Services are refreshed when no request is under way any more, and quests only after the
        // answer about the services, so that they don't work with old data.
        co_await Until(isServerDone);
        Do("services", [] { WebRequestAPI::RefreshServices({}); });
        co_await Until(isServerDone);
        Do("quests", [] { QuestManager::Instance().Refresh(); });
        Do("treasures", [this] {
            auto* treasures = GetInChildren<LootingEventManager>();
            if (treasures && GameEvent::Has("looting")) treasures->Load();
        });
    }
    // Also runs without user data; SetSurroundings then leaves the footer out.
    Do("header and footer", [this] { SetSurroundings(true); });
    if (isArrival) co_await Do("the title's cover", LoadingIndicator::Instance().ShowTitleSceneLoadIndicator(false));
    if (UserData::IsInit()) Do("the fade", [] { UIManager::Instance().FadeOff(FadeSeconds); });
    if (isArrival) Do("the way home", [this] { GlideHome(); });
    co_await Do("attendance", OnAttendance());
    if (UserData::CompletedGuideField == 0) Guide::LeaveAlone(DiscoverySeconds);
    Do("what is left to explain", &Guide::CatchUp);
    // Each facility has had its start before the routine of ticks begins.
    for (const auto& [id, facility] : m_facilities) Do("a facility", [&] { facility->OnMainSceneStart(); });
    StartRoutine(OnUpdate());
    const auto isSeen = [] { return !UIManager::Instance().IsFaded(); };
    if (isArrival) co_await Until(isSeen);
    // Cleared once the scene can be seen. Whoever comes back to the island later gets no glide
    // home, no title cover and no promotions.
    SceneController::AppFirst = false;
    // What has happened since the last time is read before a guide begins.
    const auto isFree = [isArrival] {
        return !UserData::PlayingGuide && !(isArrival && GameNotificationManager::Instance().IsBusy());
    };
    co_await Until(isFree);
    // The order is the priority. A guide that has begun sets PlayingGuide, and the wait after each
    // turn keeps the next one back until it has ended. One that isn't due starts nothing, and the
    // next follows at once.
    for (const auto guide : {&MainController::StartWhaleDecoGuide, &MainController::StartWhaleLevelUpAndNickNameGuide,
                             &MainController::StartQuestGuide, &MainController::StartResearchGuide,
                             &MainController::StartFootPartsGuide, &MainController::StartAquaPetGuide}) {
        // Asked anew for each guide, since a long time may pass in the waits between them.
        if (UserData::IsInit()) Do("a guide", [this, guide] { (this->*guide)(); });
        co_await Until(isFree);
    }
    if (UserData::IsInit()) {
        // The news opens only after the banner has been closed, because ShowPromotion doesn't
        // return before.
        for (const auto page : {PlatformKit::Page::Banner, PlatformKit::Page::News})
            if (isArrival) co_await Do("a promotion", ShowPromotion(page));
        Do("the health check", [] { ServerSyncTime::Instance().ResetHealthCheckTimer(); });
    }
    // A fade may have begun again in the meantime, so loading counts as completed only when
    // nothing covers the scene.
    co_await Until(isSeen);
    m_loadCompleted = true;
}

// In each tick.
void MainController::Tick() {
    Do("the order of the bubbles", [this] { SortingWorldSpaceUIElement(); });
    // Without user data the registered updates still advance; the duties below would read data
    // that isn't there.
    if (!UserData::IsInit()) return m_updates.Advance(UpdateStep);
    Do("the environment", [] { EnvironmentEffect::Instance().Rotate(); });
    Do("wishes for photographs", [this] { ResidentBubbles::AskForPhotograph(*this); });
    Do("what residents say", [this] { ResidentBubbles::Speak(*this); });
    m_updates.Advance(UpdateStep);
    Do("crowds of hearts", &Heart::GatherAll);
    Do("children who are grown", &GrowingUp::TakeInGrownChildren);
    Do("what has grown", &IslandShows::PlayNext);
    Do("food quests", [] { UserData::UserQuest->m_foodQuests->Refill(); });
    Do("modifiers", &UserData::FollowSources);
}

Routine MainController::OnUpdate() {
    // Work comes before the pause, so the first tick doesn't wait for UpdateStep to pass.
    while (true) {
        Tick();
        co_await Seconds{UpdateStep};
    }
}

// Models have put the things on them in their places by now.
void MainController::OnStart() {
    // Comes before the start of AppController, so that m_cameraPositions is filled and the camera
    // stands when that begins.
    Do("the camera", [this] { PlaceCamera(); });
    AppController::OnStart();
}

// Called when all steps are through, so from here on facilities, paths and residents can be relied
// on.
void MainController::OnSchedulerFinished() {
    OfflineManager::Instance().OnChangeStatusEvent.Add(this,
                                                       [this](bool offline) { OnChangeOfflineStatusEvent(offline); });
    StartRoutine(OnMainSceneStart());
}

void MainController::PlaceCamera() {
    const SceneObject* points = Owner()->Find("CameraPositions");
    // A scene without these points keeps its camera as it is.
    if (!points) return;
    // Points are found by their names, so renaming one in the scene also means changing the name
    // asked for in the code.
    for (SceneObject* point : points->Children()) m_cameraPositions[point->Name()] = point;
    SceneObject* start = SceneController::AppFirst ? m_cameraPositions["ArrivalCameraPosition"].Get() : ChooseView();
    CameraManager::Instance().Init(start, GameCamera3D::Mode::Local);
}

// Home and the view of each facility that the player owns share the same weight. With two such
// facilities there are three views, each with 1000 of 3000, a chance of one third.
SceneObject* MainController::ChooseView() {
    constexpr int32_t Weight = 1000;
    LotteryLogic::Weights<SceneObject*> views{{Home(), Weight}};
    if (UserData::IsInit())
        for (const FacilitiesData& each : UserData::UserFacilities->GetAll()) {
            // Passes over what has no table row, doesn't stand in this scene or has no view of its
            // own. The spelling of the view's name has to match the scene's.
            const SceneObject* facility = each.Data ? Owner()->Find(each.Data->Type) : nullptr;
            if (SceneObject* view = facility ? facility->FindChild("PerfactView") : nullptr)
                views.emplace_back(view, Weight);
        }
    SceneObject* chosen = nullptr;
    LotteryLogic::Choice(views, chosen);
    return chosen;
}

void MainController::GlideHome() {
    if (const SceneObject* home = Home()) CameraManager::Instance().m_worldCamera->OnGliding(*home, ArrivalSeconds);
}

Routine MainController::OnAttendance() { return OpenDueCalendars(); }

Routine MainController::ShowPromotion(PlatformKit::Page page) {
    // Shared with the callback, which may be called after this routine and its locals are gone.
    // Once true it stays true, even if a later event doesn't report a closing.
    const auto isClosed = std::make_shared<bool>(false);
    PlatformKit::Instance().ShowPage(page, [isClosed](const PlatformKit::PageEvent& event) {
        if (event.mustQuit) SceneController::QuitApplication();
        *isClosed |= event.isClosed;
    });
    co_await Until([isClosed] { return *isClosed; });
}

// Fades the bubbles out while offline and back in afterwards.
void MainController::OnChangeOfflineStatusEvent(bool offline) {
    auto* bubbles = WorldSpaceCanvas() ? WorldSpaceCanvas()->Get<OpacityGroup>() : nullptr;
    if (!bubbles) return;
    // Going offline blocks them at once. Coming back at an opacity of 0.4, they stay blocked until
    // the fade has ended and onEnd allows touching; at full opacity they react immediately.
    bubbles->SetInteractable(!offline && bubbles->Opacity() == 1);  // nobody can mean what they don't see yet
    // An earlier fade may still be running, and two of them would pull the opacity in different
    // directions.
    Tweens::Kill(bubbles);
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(
        bubbles, offline ? 0.0f : 1.0f, OfflineManager::FadeSeconds,
        {.onEnd = [bubbles, offline] { bubbles->SetInteractable(!offline); }});
}

// Queues a request as a step and holds the steps behind it until the answer is there.
void MainController::AskServer(std::string name, WebTask (*ask)(), float progress) {
    // Empty until the step begins and puts the running request into it. Both closures share it by
    // pointer, as they live longer than this call.
    const auto task = std::make_shared<WebTask>();
    const auto isOver = [task, progress] {
        if (!task->IsOver()) return false;
        // There is a gauge only on the first start.
        if (SceneController::AppFirst) LoadingIndicator::Instance().OnProgress(progress);
        return true;
    };
    RegisterScheduler(
        std::make_shared<AppSchedulerUnitCondition>([task, ask] { *task = ask(); }, isOver, 0.0f, std::move(name)));
}

// The doors.

MainController* MainController::Instance() {
    // The static outlives the scene. Once the controller is gone the reference is empty, and the
    // next call searches the current scene.
    static Ref<MainController> instance;
    if (!instance) instance = Scenes::FindFirst<MainController>();
    return instance.Get();
}

void MainController::SortingWorldSpaceUIElement() {
    if (SceneObject* canvas = WorldSpaceCanvas()) WorldWidget::Sort(*canvas);
}

std::vector<SceneObject*> MainController::Houses() const {
    std::vector<SceneObject*> houses;
    // An entry can outlast its facility, so empty references are left out.
    for (const auto& [id, facility] : m_facilities)
        if (facility) houses.push_back(facility->Owner());
    return houses;
}

// Null for an unknown id as well as for a facility that no longer exists, so callers have to test
// the result.
FacilitiesBase* MainController::GetFacilities(int32_t id) const {
    const auto found = m_facilities.find(id);
    return found == m_facilities.end() ? nullptr : found->second.Get();
}

bool MainController::HasHouse(int32_t facilitiesID) const {
    const FacilitiesBase* facility = GetFacilities(facilitiesID);
    return facility && facility->HasHouse();
}

void MainController::RebuildFacilities() {
    for (const auto& [id, facility] : m_facilities) facility->Create();
}

// The bubbles are switched as a whole through their canvas. Every way into a close look that
// passes false here needs a later call with true, which OnResetCamera makes.
void MainController::SetSurroundings(bool shown) {
    if (SceneObject* canvas = WorldSpaceCanvas()) canvas->SetActive(shown);
    UIManager& screens = UIManager::Instance();
    if (shown) {
        screens.ShowUI<UIHeader>();
        // The footer belongs to a signed-in player and stays away without user data.
        if (UserData::IsInit()) screens.ShowUI<UIFooter>();
    } else {
        ButtonScale::ForgetAllCallbacks();  // what was tapped a moment before would open in the other mode
        screens.Hide<UIHeader>();
        screens.Hide<UIFooter>();
    }
}

// Shows each below the cover: what is drawn for the first time takes a while, and later a finger waits for it.
Routine MainController::PrepareMoods() {
    std::vector<int32_t> moods;
    for (const DSMood& mood : TableDataManager::TableOf<DSMood>()) moods.push_back(mood.Key());
    // The chosen mood is shown a second time at the end, so that it is the one that remains when
    // the cover lifts.
    moods.push_back(UserData::SelectedMoodID);
    for (const int32_t id : moods) {
        Do("a mood", [&] {
            SetMood(id);
            Air::Settle();
        });
        // Draws at least one frame before asking, because only drawing shows which shaders a mood
        // needs.
        do co_await EndOfFrame{};
        while (!Shader::IsComplete());
    }
    // Ends the waiting step in InitScheduler.
    m_hasSeenMoods = true;
}

void MainController::SetMood(int32_t id) {
    // The effect bears the id of its mood as its name, which is how the current one is recognised.
    // Asking for it again costs nothing and doesn't restart the change.
    if (m_mood && m_mood->Name() == std::to_string(id)) return;
    if (m_mood) m_mood->DestroyNow();
    // Answers false when the id has no row or its effect couldn't be made; m_mood is then empty.
    const auto show = [this](int32_t wanted) {
        const auto* row = TableDataManager::GetData<DSMood>(wanted);
        m_mood = row ? ResourceManager::SpawnEffect(row->AOS, 0, Owner()) : nullptr;
        if (m_mood) m_mood->SetName(std::to_string(wanted));
        Air::TurnWithin(MoodSeconds);
        return m_mood != nullptr;
    };
    const int32_t fallback = GameSetting::Int("DefaultMoodID");
    // If the fallback itself was wanted and has failed, a second try would fail in the same way.
    if (show(id) || id == fallback) return;
    show(fallback);
    // The selection follows what was shown instead, so the next SetMood with it asks for the
    // fallback directly.
    UserData::SelectedMoodID = fallback;
}

// How the player gets a close look at something, and back. Each way takes the camera and opens a screen, which calls
// OnResetCamera when it closes.

void MainController::OnResetCamera() {
    ResidentBubbles::EndSpeech(*this);
    // No target and distances of 0 mean that the camera is released.
    CameraManager::Instance().m_worldCamera->OnFocusing(nullptr, 0, 0);
    UIManager::Instance().Hide<UICharacterFocusing>();
    SetSurroundings(true);
    UIManager::Instance().Hide<class UICameraQuest>();
}

// Closes what lies over the island, from the front to the back, and tells whether the view is free
// afterwards. It is true at once if nothing was open, and false if a guide, a lock or an unwilling
// screen stands in the way.
bool MainController::FreesView() {
    constexpr int MostSteps = 5;  // a list in front, one in the screen, and the screen itself
    using enum UIManager::eCanvasType;
    UIManager& screens = UIManager::Instance();
    const auto openOn = [&screens](UIManager::eCanvasType canvas) {  // from the topmost
        // A list of its own, because a screen that gives way may change the children of the
        // canvas.
        std::vector<UIBase*> open;
        for (const SceneObject* each : screens.GetCanvasTransform(canvas)->Children())
            if (auto* screen = each->Get<UIBase>();
                screen && screen->IsShow() && !screen->IsClosing() && screen->IsSheet())
                open.insert(open.begin(), screen);
        return open;
    };
    // A sheet among the popups covers the view even when the screens are in no other mode.
    const auto isAway = [&] { return screens.IsInAnotherMode() || !openOn(Popup).empty(); };
    // What somebody still has to answer for locks the screen.
    const auto mayLeave = [&] { return isAway() && !screens.IsGuiding() && !screens.IsScreenLock(); };
    const auto goBack = [&](UIManager::eCanvasType canvas) {
        // Stops at the first screen that gives way, so that each step takes back one thing and
        // then looks again at what is open.
        return std::ranges::any_of(openOn(canvas), [](UIBase* each) { return each->GivesWay(); });
    };
    auto* editor = screens.GetUI<UITextEditorPopup>();
    // The editor is asked first: if it holds on to its text, nothing behind it is closed either.
    if (mayLeave() && editor && !editor->GivesWay()) return false;
    // A popup over a main screen takes two steps, one for each. The limit ends the loop if a
    // screen says that it gives way but stays open.
    for (int step = 0; step < MostSteps && mayLeave(); ++step)
        if (!goBack(Popup) && !goBack(Main)) break;
    return !isAway();
}

// From here on the doors only pass the call on. A new condition for a close look belongs where the
// call leads, so that it also holds for those who go there directly.
void MainController::OnFocusIn(SceneObject* targetPoint, const glm::vec2& arms) {
    UICamera::LookAt(*targetPoint, arms);
}
bool MainController::OnFocusIn(CharacterModel& target) { return CloseLook::At(target); }
bool MainController::OnFocusIn(CharacterModel& target, UICloseLook::Mode mode) { return CloseLook::At(target, mode); }
void MainController::OnFocusIn(ChildModel& target, const glm::vec2& arms) { CloseLook::At(target, arms); }
void MainController::OnFocusIn(NpcBaseModel& target) { CloseLook::At(target); }
void MainController::OnFocusIn(SpecialBaseModel& target, bool camera) { CloseLook::At(target, camera); }
void MainController::OnFocusIn(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID) {
    CloseLook::At(traveller, pivot, camera, travelerID);
}
void MainController::OnFocusIn(WorkerBase& target, UICloseLook::Mode mode) {
    UIFacilitiesWorkerFocusing::Open(target, mode);
}
void MainController::OnFocusIn(Statue& target) { UIStatueController::Open(target); }
CharacterModel* MainController::RecommendedCharacterFocusing() const { return CloseLook::RecommendedResident(); }

void MainController::OnGrowthChild(ChildData& child, bool ignoreTime) { GrowingUp::Begin(child, ignoreTime); }
void MainController::OnGrowthChild(const ChildData& child) { GrowingUp::Begin(child); }

void MainController::OnWhaleDecorating() { UIWhaleDecorating::Open(); }
void MainController::OnFoodCraftFocusIn() { UIWhaleFoodCraft::Open(); }
void MainController::OnRotationShopFocusIn() {
    if (auto* store = GetFacilities<Store>()) store->OpenCounter();
}

void MainController::OnLandMarkExpansion() {
    UIManager::Instance().Hide<class UIFacilitiesUpgradePopup>();
    // Without a landmark only the popup is hidden.
    if (m_landMark) m_landMark->OnLevelUp();
}
