#pragma once

#include <map>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "core/app_controller.h"
#include "engine/reflect.h"

class IUpdate;
class WebTask;

// The head of the main scene, where the whale's world lives:
//
//     if (MainController* main = MainController::Instance()) main->Refresh();
class MainController : public AppController {
public:
    static constexpr float UpdateStep = 1 / 30.0f;

    // None outside the main scene.
    static MainController* Instance();

    // Has the next tick look anew for the scene's IUpdate objects.
    void Refresh() { m_refeshUpdater = true; }

    // Takes the camera to a thing of the world, between these distances from it.
    void OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms);

    // Where the camera can be put (CameraManager::Init), by name.
    std::map<std::string, Ref<SceneObject>, std::less<>> m_cameraPositions;

    FIELDS(m_environmentFXList)

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    // Adds a step that waits for the server, however it answers. Then the gauge of the way into the game stands there.
    void AskServer(std::string name, WebTask (*ask)(), float progress);
    Routine OnMainSceneStart();
    Routine OnUpdate();
    void Tick();
    void ShowEnvironment();
    void RotateEnvironment();

    std::vector<std::string> m_environmentFXList;  // what is in the air, in turns: templates of effects
    Ref<SceneObject> m_environment;                // what is there now
    bool m_refeshUpdater = true;
    std::vector<Ref<IUpdate>> m_updates;
};
