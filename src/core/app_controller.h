#pragma once

#include "core/app_scheduler_unit.h"
#include "engine/reflect.h"
#include "engine/world.h"

// The head of a scene; each scene has one. Its steps run in their order before the scene counts as ready:
//
//     void TitleController::InitScheduler() {
//         AppController::InitScheduler();
//         RegisterScheduler("SoundManager Init", [] { SoundManager::Instance().Init(); });
//     }
//     void TitleController::OnSchedulerFinished() { UIManager::Instance().ShowUI<UITitle>(); }
class AppController : public Component {
public:
    void RegisterScheduler(std::shared_ptr<AppSchedulerUnitBase> unit) { m_units.push_back(std::move(unit)); }
    void RegisterScheduler(std::string name, std::function<void()> action) {
        RegisterScheduler(std::make_shared<AppSchedulerUnit>(std::move(action), 0.0f, std::move(name)));
    }

    // What floats over things of the world stands here. Null in a scene that has no such canvas.
    SceneObject* WorldSpaceCanvas() const { return m_worldSpaceCanvas.Get(); }

    void OnCreate() override;
    void OnStart() override;

    FIELDS(m_worldSpaceCanvas)

protected:
    // Registers the steps, after a call of the base.
    virtual void InitScheduler() { m_units.clear(); }
    // The scene is ready: it begins here.
    virtual void OnSchedulerFinished() {}

    // One duty of the scene. What it throws is logged under its name, and those after it still have their turn.
    template<class F>
        requires std::is_invocable_v<F>
    void Do(const char* duty, F&& act) {
        World::Try(this, duty, std::forward<F>(act));
    }
    // The same for one that takes time:  co_await Do("attendance", OnAttendance());
    Routine Do(const char* duty, Routine act) { return World::Try(this, duty, std::move(act)); }

private:
    Ref<SceneObject> m_worldSpaceCanvas;
    AppSchedulerUnits m_units;
};
