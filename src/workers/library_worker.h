#pragma once

#include "workers/worker_base.h"

// Sits and reads, and now and then takes a book to its place. Two clips of hers have the whole way.
class LibraryWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    // What she does on her way: those clips call for it by number.
    void OnWay(int32_t state);
    void OnCreate() override;
};
