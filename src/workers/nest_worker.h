#pragma once

#include "workers/worker_base.h"

class ClipPlayer;

// Strolls about before the nest, or turns to the player who looks, and now and then climbs to the feeder. Start is the
// foot of the ladder and looks to where they wait, End its top and looks at the feeder. How they climb is up to the
// clips of each.
class NestWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;
    glm::vec3 RestingPlace() const override;

    float m_length = 3;           // from the ladder to where they wait
    float m_duration = 3;         // seconds to get there, and of each pause
    float m_ladderUpAndDown = 7;  // seconds of a climb
    Ref<ClipPlayer> m_birds;      // who come when there is food
    Ref<SceneObject> m_start, m_end;

    FIELDS_AFTER(WorkerBase, m_length)

private:
    Routine GoTo(glm::vec3 place, float seconds);
    Routine Stroll();
    Routine Feed();
    Routine Climb(CharacterAnimationState state, glm::vec3 to);

    glm::vec3 m_foot{0}, m_waitingPlace{0};
};
