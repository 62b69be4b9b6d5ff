#include "scenes/main_controller.h"

#include "actors/path_finder_manager.h"
#include "common/tables/game_setting.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "economy/buff_manager.h"
#include "economy/facilities_logic.h"
#include "economy/quest_manager.h"
#include "engine/scene.h"
#include "engine/world/navigation.h"
#include "hud/ui_footer.h"
#include "hud/ui_header.h"
#include "hud/world_widget.h"
#include "net/notices.h"
#include "net/server_sync_time.h"
#include "net/web_request_api.h"
#include "player/achievements_container.h"
#include "player/food_quest.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "scenes/environment_effect.h"
#include "ui/loading_indicator.h"
#include "ui/opens_later.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(MainController);

namespace {
constexpr float ArrivalSeconds = 2;  // from the view of the whole whale to that of the village
}

// The three lists. A new duty is an operation of the room of its subject, and one line here, at its place in the order.

// While the scene is still covered. What has to wait is a step: the start comes after all steps.
void MainController::InitScheduler() {
    AppController::InitScheduler();
    Do("the camera", [this] { PlaceCamera(); });
    if (!UserData::IsInit()) return;
    Do("notices", &Notices::RefreshNotice);
    Do("the mood", [this] { SetMood(UserData::SelectedMoodID); });
    Do("the environment", [] { EnvironmentEffect::Instance().Begin(); });
    Do("the ways", [] { PathFinderManager::Instance().Init(); });
    Do("expired quests", [this] {
        if (UserData::UserQuest->HasExpired()) AskServer("퀘스트 갱신", &WebRequestAPI::RefreshQuest, 0.7f);
    });
    Do("expired achievements", [this] {
        if (UserData::UserAchievements->HasExpired()) AskServer("업적 갱신", &WebRequestAPI::RefreshAchievements, 0.8f);
    });
}

// Once, when the scene stands.
Routine MainController::OnMainSceneStart() {
    const auto isServerDone = [] { return !WebRequestManager::Instance().Proceeding(); };
    if (UserData::IsInit()) Do("buffs", [] { BuffManager::Instance().Refresh(); });
    StartRoutine(OnUpdate());
    if (SceneController::AppFirst) {
        co_await Do("the title's cover", LoadingIndicator::Instance().ShowTitleSceneLoadIndicator(false));
        Do("the arrival", [this] {
            if (const Ref<SceneObject> home = m_cameraPositions["InitCameraPosition"])
                CameraManager::Instance().m_worldCamera->OnGliding(*home, ArrivalSeconds);
        });
    }
    SceneController::AppFirst = false;
    if (UserData::IsInit()) {
        co_await Until(isServerDone);
        Do("services", [] { WebRequestAPI::RefreshServices({}); });
        co_await Until(isServerDone);
        Do("quests", [] { QuestManager::Instance().Refresh(); });
        Do("the health check", [] { ServerSyncTime::Instance().ResetHealthCheckTimer(); });
    }
    m_loadCompleted = true;
}

// In each tick.
void MainController::Tick() {
    Do("the order of the bubbles", [this] { SortingWorldSpaceUIElement(); });
    if (!UserData::IsInit()) return m_updates.Advance(UpdateStep);
    Do("the environment", [] { EnvironmentEffect::Instance().Rotate(); });
    m_updates.Advance(UpdateStep);
    Do("production", &FacilitiesLogic::CollectFinishedCycles);
    Do("food quests", [] { UserData::UserQuest->m_foodQuests->Refill(); });
    Do("modifiers", [] {
        if (UserData::RefreshCapability) UserData::BuildCapability();
    });
}

Routine MainController::OnUpdate() {
    while (true) {
        Tick();
        co_await Seconds{UpdateStep};
    }
}

void MainController::OnSchedulerFinished() {
    // The world answers taps as soon as the screens stand.
    UIManager::Instance().ShowUI<UIHeader>();
    if (UserData::IsInit()) UIManager::Instance().ShowUI<UIFooter>();
    StartRoutine(OnMainSceneStart());
}

void MainController::PlaceCamera() {
    const SceneObject* points = Owner()->Find("CameraPositions");
    if (!points) return;
    for (SceneObject* point : points->Children()) m_cameraPositions[point->Name()] = point;
    const char* const start = SceneController::AppFirst ? "ArrivalCameraPosition" : "InitCameraPosition";
    CameraManager::Instance().Init(&*m_cameraPositions[start], GameCamera3D::Mode::Local);
}

void MainController::AskServer(std::string name, WebTask (*ask)(), float progress) {
    const auto task = std::make_shared<WebTask>();
    const auto isOver = [task, progress] {
        if (!task->IsOver()) return false;
        if (SceneController::AppFirst) LoadingIndicator::Instance().OnProgress(progress);
        return true;
    };
    RegisterScheduler(
        std::make_shared<AppSchedulerUnitCondition>([task, ask] { *task = ask(); }, isOver, 0.0f, std::move(name)));
}

// The doors.

MainController* MainController::Instance() {
    static Ref<MainController> instance;
    if (!instance) instance = Scenes::FindFirst<MainController>();
    return instance.Get();
}

void MainController::SortingWorldSpaceUIElement() {
    if (SceneObject* canvas = WorldSpaceCanvas()) WorldWidget::Sort(*canvas);
}

void MainController::BuildNavMesh() {
    if (auto* ground = GetInChildren<NavigationMesh>()) ground->Build();
}

void MainController::OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    if (camera.m_mode == GameCamera3D::Mode::Focus || camera.m_mode == GameCamera3D::Mode::Fixed) return;
    camera.OnFocusing(targetPoint, cameraArms.x, cameraArms.y, targetPoint);
}

void MainController::OnWhaleDecorating() { OpenScreen("UIWhaleDecorating"); }

void MainController::SetMood(int32_t id) {
    if (m_mood && m_mood->Name() == std::to_string(id)) return;
    if (m_mood) m_mood->DestroyNow();
    const auto show = [this](int32_t wanted) {
        const auto* row = TableDataManager::GetData<DSMood>(wanted);
        m_mood = row ? ResourceManager::SpawnEffect(row->AOS, 0, Owner()) : nullptr;
        if (m_mood) m_mood->SetName(std::to_string(wanted));
        return m_mood != nullptr;
    };
    const int32_t fallback = GameSetting::Int("DefaultMoodID");
    if (show(id) || id == fallback) return;
    show(fallback);
    UserData::SelectedMoodID = fallback;
}

Routine MainController::OnWaitForSceneLoadComplete(std::function<void()> callback) {
    co_await Until([this] { return m_loadCompleted; });
    if (callback) callback();
}
