#include "core/main_controller.h"

#include "core/camera_manager.h"
#include "core/i_update.h"
#include "core/scene_controller.h"
#include "data/user_data.h"
#include "economy/offline_manager.h"
#include "engine/scene.h"
#include "engine/world.h"
#include "net/server_sync_time.h"
#include "net/web_request_api.h"
#include "ui/loading_indicator.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(MainController);

MainController* MainController::Instance() {
    static Ref<MainController> instance;
    if (!instance) instance = Scenes::FindFirst<MainController>();
    return instance.Get();
}

void MainController::InitScheduler() {
    AppController::InitScheduler();
    const SceneObject* points = Owner()->Find("CameraPositions");
    if (!points) return;
    for (SceneObject* point : points->Children()) m_cameraPositions[point->Name()] = point;
    CameraManager::Instance().Init(m_cameraPositions["InitCameraPosition"].Get(), GameCamera3D::Mode::Local);
}

void MainController::OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    if (camera.m_mode == GameCamera3D::Mode::Focus || camera.m_mode == GameCamera3D::Mode::Fixed) return;
    camera.OnFocusing(targetPoint, cameraArms.x, cameraArms.y, targetPoint);
}

void MainController::OnSchedulerFinished() {
    // The world answers taps as soon as both stand.
    UIManager::Instance();
    OfflineManager::Instance();
    StartRoutine(OnMainSceneStart());
}

Routine MainController::OnMainSceneStart() {
    StartRoutine(OnUpdate());
    if (SceneController::AppFirst) co_await LoadingIndicator::Instance().ShowTitleSceneLoadIndicator(false);
    SceneController::AppFirst = false;
    if (!UserData::IsInit()) co_return;  // the scene alone, without a player
    co_await Until([] { return !WebRequestManager::Instance().Proceeding(); });
    WebRequestAPI::RefreshServices({});
    ServerSyncTime::Instance().ResetHealthCheckTimer();
}

Routine MainController::OnUpdate() {
    while (true) {
        World::Try(this, "a tick of the world", [this] {
            if (std::exchange(m_refeshUpdater, false)) {
                const std::vector<IUpdate*> found = Scenes::Active().FindAll<IUpdate>(true);
                m_updates.assign(found.begin(), found.end());
            }
            for (size_t i = 0; i < m_updates.size(); ++i)
                if (m_updates[i]) m_updates[i]->OnUpdate(UpdateStep);
        });
        co_await Seconds{UpdateStep};
    }
}
