#pragma once

#include "workers/worker_show.h"

// A worker has learned something. The template "Model/Other/WorkerLevelUp". The show stays until it is destroyed, or
// goes by itself with m_autoDestroy. Whoever may stop waiting for it has the show run its routine itself:
//
//     co_await show->StartRoutine(show->LevelUp(workerID));
class WorkerLevelUp : public WorkerShow {
public:
    Routine LevelUp(int32_t workerID);

    bool m_autoDestroy = false;
};
