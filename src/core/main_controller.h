#pragma once

#include "core/app_controller.h"

class IUpdate;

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

protected:
    void OnSchedulerFinished() override;

private:
    Routine OnMainSceneStart();
    Routine OnUpdate();

    bool m_refeshUpdater = true;
    std::vector<Ref<IUpdate>> m_updates;
};
