#pragma once

#include "engine/clip_player.h"
#include "workers/worker_base.h"

// Dives to the far end of his pool, pumps fresh water into it, and swims back; over ways that are laid out for him,
// since there is no ground to find under water.
class AquariumWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    // To the water, through it, and out to the pump. He turns at the second point of each leg: where he comes to a way
    // from the other side, its first ones have to lie close together.
    std::vector<glm::vec3> m_waypoint1, m_waypoint2, m_waypoint3;
    Ref<ClipPlayer> m_pump;

private:
    enum class Way : uint8_t { There, Back };
    // For so many seconds. In the water he stirs it up, which is seen so long.
    Routine Follow(std::vector<glm::vec3> waypoint, Way way, float duration, float swimSeconds = 0);
    Routine Pump();
    void GoHome();
};
