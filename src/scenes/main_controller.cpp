#include "scenes/main_controller.h"

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/i_update.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "economy/buff_manager.h"
#include "economy/facilities_logic.h"
#include "economy/quest_manager.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/world.h"
#include "net/notices.h"
#include "net/server_sync_time.h"
#include "net/web_request_api.h"
#include "player/achievements_container.h"
#include "player/food_quest.h"
#include "player/guide_field.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_data.h"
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
    if (!UserData::IsInit()) return;

    Notices::RefreshNotice();
    if (UserData::UserQuest->HasExpired()) AskServer("Quests", &WebRequestAPI::RefreshQuest, 0.7f);
    if (UserData::UserAchievements->HasExpired()) AskServer("Achievements", &WebRequestAPI::RefreshAchievements, 0.8f);
}

void MainController::AskServer(std::string name, WebTask (*ask)(), float progress) {
    const auto task = std::make_shared<WebTask>();
    RegisterScheduler(std::make_shared<AppSchedulerUnitCondition>([task, ask] { *task = ask(); },
                                                                  [task, progress] {
                                                                      if (!task->IsOver()) return false;
                                                                      if (SceneController::AppFirst)
                                                                          LoadingIndicator::Instance().OnProgress(
                                                                              progress);
                                                                      return true;
                                                                  },
                                                                  0.0f, std::move(name)));
}

void MainController::OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    if (camera.m_mode == GameCamera3D::Mode::Focus || camera.m_mode == GameCamera3D::Mode::Fixed) return;
    camera.OnFocusing(targetPoint, cameraArms.x, cameraArms.y, targetPoint);
}

void MainController::OnSchedulerFinished() {
    // The world answers taps as soon as both stand.
    UIManager& screens = UIManager::Instance();
    OfflineManager::Instance();
    CreateFrom("UI/Header/Currencies", screens.GetCanvasTransform(eCanvasType::Main));
    StartRoutine(OnMainSceneStart());
}

Routine MainController::OnMainSceneStart() {
    if (UserData::IsInit()) {
        ShowEnvironment();
        BuffManager::Instance().Refresh();
    }
    StartRoutine(OnUpdate());
    if (SceneController::AppFirst) co_await LoadingIndicator::Instance().ShowTitleSceneLoadIndicator(false);
    SceneController::AppFirst = false;
    if (!UserData::IsInit()) co_return;  // the scene alone, without a player
    const auto isServerDone = [] { return !WebRequestManager::Instance().Proceeding(); };
    co_await Until(isServerDone);
    WebRequestAPI::RefreshServices({});
    co_await Until(isServerDone);
    QuestManager::Instance().Refresh();
    ServerSyncTime::Instance().ResetHealthCheckTimer();
}

Routine MainController::OnUpdate() {
    while (true) {
        World::Try(this, "a tick of the world", [this] { Tick(); });
        co_await Seconds{UpdateStep};
    }
}

void MainController::Tick() {
    if (std::exchange(m_refeshUpdater, false)) {
        const std::vector<IUpdate*> found = Scenes::Active().FindAll<IUpdate>(true);
        m_updates.assign(found.begin(), found.end());
    }
    if (UserData::IsInit()) RotateEnvironment();
    for (size_t i = 0; i < m_updates.size(); ++i)
        if (m_updates[i]) m_updates[i]->OnUpdate(UpdateStep);
    if (!UserData::IsInit()) return;

    FacilitiesLogic::CollectFinishedCycles();
    FoodQuest& foodQuests = *UserData::UserQuest->m_foodQuests;
    if (GameUtil::CheckBitField(UserData::CompletedGuideField, static_cast<int32_t>(GuideField::Feeding)))
        for (int32_t slot = 0; slot < FoodQuest::MaxSlotSize; ++slot)
            if (foodQuests.m_nextUpdateTime < Now()) foodQuests.AddQuest(slot);
    if (UserData::RefreshCapability) UserData::BuildCapability();
}

// New players begin with the first one, others with any; each has its ten minutes.
void MainController::ShowEnvironment() {
    if (m_environmentFXList.empty()) return;
    const auto count = static_cast<int32_t>(m_environmentFXList.size());
    if (UserData::NextUpdateEnvironmentDate == DateTime::Min()) {
        const DateTime now = Now();
        const bool isNewPlayer = now <= UserData::RegDate.AddMinutes(GameDefine::RefreshEnvironmentMins);
        UserData::CurrentEnvironment = isNewPlayer ? 0 : Random::Between(0, count);
        UserData::NextUpdateEnvironmentDate = now.AddMinutes(GameDefine::RefreshEnvironmentMins);
    }
    m_environment = ResourceManager::SpawnEffect(m_environmentFXList[UserData::CurrentEnvironment % count], 0, Owner());
}

void MainController::RotateEnvironment() {
    const DateTime now = Now();
    if (now < UserData::NextUpdateEnvironmentDate || m_environmentFXList.empty()) return;
    UserData::CurrentEnvironment =
        (UserData::CurrentEnvironment + 1) % static_cast<int32_t>(m_environmentFXList.size());
    UserData::NextUpdateEnvironmentDate = now.AddMinutes(GameDefine::RefreshEnvironmentMins);
    if (m_environment) m_environment->DestroyNow();
    ShowEnvironment();
}
