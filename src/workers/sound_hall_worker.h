#pragma once

#include "workers/worker_base.h"

class SoundHallSpot;

// Composes on the stage until an audience has come, and conducts for it.
class SoundHallWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    Ref<SceneObject> m_effectPoint;  // where the notes rise
    Ref<SoundHallSpot> m_spot;
    bool m_ready = false;  // the spot asks for a concert; over when it is false again
    Ref<SceneObject> m_stage;
    Ref<SceneObject> m_stand;  // for the music

private:
    Routine FaceTheStand();
    Routine Compose();
    Routine Perform();
};
