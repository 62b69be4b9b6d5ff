#pragma once

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/world/gesture.h"

class Agent;
class ClipPlayer;

// Somebody who walks to wherever the ground is tapped.
class Stroller : public Component {
public:
    void OnStart() override;

    FIELDS(m_ground, m_agent, m_mark)

private:
    void WalkTo(glm::vec2 tapped);

    Ref<SceneObject> m_ground;  // what has to be tapped
    Ref<Agent> m_agent;
    Ref<SceneObject> m_mark;  // lies where he is going
    TapGesture m_tap;
};
