#pragma once

#include "core/app_controller.h"

// The first scene: loads what every other one needs.
class SplashController : public AppController {
protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;
};
