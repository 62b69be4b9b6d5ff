#include "../engine/world_test.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/picture/camera.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "engine/world/physics.h"
#include "scenes/main_controller.h"

namespace {
using testing::Lt;

// The main scene as it is authored.
class Island : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        Scenes::Load("Main");
        Frames(3);
    }
};

TEST_F(Island, TheCameraCanStandAtEachOfItsPoints) {
    const auto& points = MainController::Instance()->m_cameraPositions;
    for (const char* name :
         {"InitCameraPosition", "LevelUpPoint-1", "LevelUpPoint-2", "LevelUpPoint-3", "NavHatcheryCameraPosition",
          "NavNurseryCameraPosition", "NavStoreCameraPosition", "NavPhotosynthesisSquareCameraPosition",
          "NavGroupphotosynthesisCameraPosition", "NavFountainshowCameraPosition", "FoodStuffGuideCameraPosition",
          "GroupPhotosynthesisGuideCameraPosition", "PlayGiftGuideCameraPosition"})
        EXPECT_TRUE(points.contains(name)) << name;

    std::vector<SceneObject*> places;
    for (const auto& [name, point] : points) places.push_back(point.Get());
    Scenes::Find("Island")->ForEachInTree([&](SceneObject& object) {
        if (object.Name() == "PerfactView") places.push_back(&object);
    });
    CameraManager& cameras = CameraManager::Instance();
    for (SceneObject* place : places) {
        cameras.Init(place, GameCamera3D::Mode::Local);
        Frames(5);
        EXPECT_EQ(cameras.m_mainCamera->Owner()->Position(), place->Position()) << place->Path();
        EXPECT_TRUE(Physics::Raycast({place->Position(), {0, -1, 0}}, 100, 1 << Layers::CameraSurface))
            << place->Path();
    }
}

TEST_F(Island, EveryFacilityHasItsPlaceAndAWayToIt) {
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    const glm::vec3 start = Scenes::Find("Lane_01")->Position();
    for (const DSFacilities& row : TableDataManager::Instance().m_tableFacilities) {
        SceneObject* facility = Scenes::Find(row.Type);
        ASSERT_TRUE(facility) << row.Type;
        const SceneObject* worker = facility->Find("WorkerPoint");
        if (!worker) continue;
        NavigationPath path;
        ASSERT_TRUE(Navigation::FindPath(start, worker->Position(), path));
        EXPECT_THAT(glm::distance(path.corners.back(), worker->Position()), Lt(2.5f)) << row.Type;
        EXPECT_EQ(path.status, NavigationPath::Status::Complete) << row.Type;
    }
}

TEST_F(Island, ItsLightStaysBehind) {
    const SceneObject* light = CameraManager::Instance().m_mainCamera->Owner()->Find("Main");
    EXPECT_TRUE(light->IsActive());
    Scenes::Replace("Title");
    Frames(2);
    EXPECT_FALSE(light->IsActive());
}
}  // namespace
