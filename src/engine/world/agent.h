#pragma once

#include <functional>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/world/navigation.h"

// Walks its object over the ground to where it is sent, and finds a new way when the ground is rebuilt under it.
class Agent : public Component {
public:
    void SetSpeed(float speed) { m_speed = speed; }
    // Called at the end of its way, also of a partial one.
    void SetArrived(std::function<void()> arrived) { m_arrived = std::move(arrived); }

    // Answers how far a way leads there; with an Invalid one it stays.
    NavigationPath::Status WalkTo(const glm::vec3& goal);
    void Stop();
    // Puts it on the ground nearest to a point, at rest. False without ground.
    bool Warp(const glm::vec3& point);

    bool IsWalking() const { return m_next < m_path.corners.size(); }
    const NavigationPath& Path() const { return m_path; }
    float RemainingDistance() const;

    void OnFrame() override;

    FIELDS(m_speed, m_turnSpeed, m_stoppingDistance)

private:
    void Turn(const glm::vec3& direction, float seconds);

    float m_speed = 1.5f;              // metres a second
    float m_turnSpeed = 360;           // degrees a second
    float m_stoppingDistance = 0.05f;  // from the goal
    std::function<void()> m_arrived;

    NavigationPath m_path;
    size_t m_next = 0;  // corner it walks to
    glm::vec3 m_goal{0};
    uint32_t m_groundVersion = 0;
};
