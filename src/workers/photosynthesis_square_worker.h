#pragma once

#include "workers/worker_base.h"

// Keeps the floor so clean that the light can be seen in it.
class PhotosynthesisSquareWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;
};
