#pragma once

#include "workers/worker_base.h"

class GrowingPlants;

// Goes from bed to bed, plants and waters, and runs after a butterfly in between.
class GardenWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void OnCreate() override;

    Ref<SceneObject> m_butterfly;
    Ref<SceneObject> m_effectPoint;  // where the water comes out
    std::vector<Ref<GrowingPlants>> m_growingPlants;

private:
    Routine Chase();
    Routine Tend(Ref<GrowingPlants> bed);
    Routine GoTo(glm::vec3 place);
    Routine MayRest();
};
