#pragma once

#include "core/app_scheduler.h"

// Runs steps on an object of their own that outlives scene changes.
class AppSchedulerController : public Component {
public:
    // onComplete comes after the last step, and also after one that failed; then IsLoading stays true.
    static void Load(AppSchedulerUnits units, std::function<void()> onComplete,
                     AppScheduler::OnStateChange onStateChange = {},
                     AppScheduler::OnStateComplete onStateComplete = {});
    // Whether the latest run is under way.
    static bool IsLoading() { return static_cast<bool>(s_appSchedulerController); }

private:
    static inline Ref<AppSchedulerController> s_appSchedulerController;
    AppScheduler m_scheduler;
};
