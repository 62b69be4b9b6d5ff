#pragma once

#include "workers/worker_show.h"

// How somebody comes to work in a new facility: a dandelion seed brings them. The template "Model/Other/WorkerCreate":
//
//     auto* show = CreateFrom("Model/Other/WorkerCreate", facility)->Get<WorkerCreate>();
//     co_await show->Intro(workerID);
class WorkerCreate : public WorkerShow {
public:
    Routine Intro(int32_t workerID);  // destroys the show at its end

    FIELDS_AFTER(WorkerShow, m_dandelion)

private:
    Ref<ClipPlayer> m_dandelion;
};
