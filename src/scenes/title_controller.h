#pragma once

#include "core/app_controller.h"

// The title: the way into the game, and where every restart returns to.
class TitleController : public AppController {
protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;
};
