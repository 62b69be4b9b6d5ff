#pragma once

#include <functional>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/world/navigation.h"

// Walks its object over the ground to where it is sent, and finds a new way when the ground is rebuilt under it.
class Agent : public Component {
public:
    float Speed = 1.5f;             // metres a second
    float TurnSpeed = 360;          // degrees a second
    float StoppingDistance = 0.1f;  // from the goal
    FIELDS(Speed, TurnSpeed, StoppingDistance)

    std::function<void()> Arrived;  // at the end of its way, also of a partial one

    // Answers how far a way leads there; with an Invalid one it stays.
    NavigationPath::Status WalkTo(const glm::vec3& goal);
    void Stop();
    // Puts it on the ground nearest to a point, at rest. False without ground.
    bool Warp(const glm::vec3& point);

    bool IsWalking() const { return m_next < m_path.corners.size(); }
    const NavigationPath& Path() const { return m_path; }
    float RemainingDistance() const;

    void OnFrame() override;

private:
    void Turn(const glm::vec3& direction, float seconds);

    NavigationPath m_path;
    size_t m_next = 0;  // corner it walks to
    glm::vec3 m_goal{0};
    uint32_t m_groundVersion = 0;
};
