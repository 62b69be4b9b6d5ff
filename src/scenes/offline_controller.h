#pragma once

#include "core/app_controller.h"

// A quiet sea, for whoever has no connection: the way back leads to the title.
class OfflineController : public AppController {
protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;
};
