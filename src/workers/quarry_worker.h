#pragma once

#include "workers/worker_base.h"

// Goes to the first stone, and then back and forth between that and the second. The ways are the children of Ore1 and
// Ore2.
class QuarryWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

private:
    using Way = std::vector<glm::vec3>;
    Routine Walk(Way way);
    Routine Strike();

    Ref<SceneObject> m_pickaxe;
    std::map<std::string, Way> m_ore;
};
