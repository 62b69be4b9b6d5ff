#pragma once

#include "workers/worker_base.h"

class CafeSpot;

// Waits at the counter until somebody sits down, fetches a cup, and serves it.
class CafeWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    std::vector<Ref<CafeSpot>> m_spots;  // the seats, the first one served first
    Ref<SceneObject> m_servingPoint;     // at the counter
    Ref<SceneObject> m_dish;             // the tray
    Ref<SceneObject> m_cup;              // on it

private:
    CafeSpot* WaitingGuest() const;
    glm::vec3 WayTo(const CafeSpot& guest) const;
    void ShowTray(bool isShown);
    Routine GoToCounter(CharacterAnimationState walk, float seconds);
    Routine Serve(Ref<CafeSpot> guest);
};
