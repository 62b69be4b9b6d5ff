/*
 * Gives each run a carrier object of its own with a scheduler on it. Destroying the carrier after
 * a run without failure is what empties the static Ref and so ends IsLoading.
 */
#include "core/app_scheduler_controller.h"

#include "engine/scene_object.h"

void AppSchedulerController::Load(AppSchedulerUnits units, std::function<void()> onComplete,
                                  AppScheduler::OnStateChange onStateChange,
                                  AppScheduler::OnStateComplete onStateComplete) {
    SceneObject* carrier = SceneObject::Create("AppSchedulerController");
    carrier->KeepAcrossScenes();
    auto* controller = carrier->Add<AppSchedulerController>();
    // Set before Start, which already begins the first step, so that IsLoading is true for that
    // step too.
    s_appSchedulerController = controller;
    controller->m_scheduler.SetMember(std::move(units));
    // The carrier goes first, so that onComplete may start the next run.
    controller->m_scheduler.Start(*controller, std::move(onStateChange), std::move(onStateComplete),
                                  [carrier, onComplete = std::move(onComplete)](const AppSchedulerUnitBase* failed) {
                                      if (!failed) carrier->DestroyNow();
                                      if (onComplete) onComplete();
                                  });
}
