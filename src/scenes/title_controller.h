#pragma once

#include "core/app_controller.h"
#include "engine/reflect.h"

class ClipPlayer;

// The title: the way into the game, and where every restart returns to.
class TitleController : public AppController {
public:
    // The end of what there is to see.
    bool HasWhalePassed() const;

    FIELDS_AFTER(AppController, m_passing)

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    Ref<ClipPlayer> m_passing;
};
