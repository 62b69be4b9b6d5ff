#pragma once

#include "workers/worker_base.h"

// Fishes without a pause, and so that the fish in the bucket don't get bored either.
class FishingHoleWorker : public WorkerBase {
public:
    void OnUpdate();  // in each tick of the world
    void OnCreate() override;

    Ref<CharacterAnim> m_bucketFish;
};
