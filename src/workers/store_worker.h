#pragma once

#include "workers/worker_base.h"

// Walks along the goods, from the first child of Path to the last, and puts them right.
class StoreWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void StopAll();  // what they do by themselves, in the middle of a step
    void OnCreate() override;

private:
    Routine WalkTo(glm::vec3 point);

    std::vector<glm::vec3> m_path;
};
