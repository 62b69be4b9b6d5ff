/*
 * Moves an object along the corners of a path found by Navigation. WalkTo fills the path and sets
 * the next corner; OnFrame spends each frame's distance on the corners, puts the object on the
 * ground and turns it. The agent counts as walking while the next corner's index lies within the
 * path, so stopping and arriving both work by changing these two.
 */
#include "engine/world/agent.h"

#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(Agent);

NavigationPath::Status Agent::WalkTo(const glm::vec3& goal) {
    m_goal = goal;
    m_groundVersion = Navigation::Version();
    // A found path is walked from corner 1 on, passing over corner 0.
    m_next = Navigation::FindPath(Owner()->Position(), goal, m_path) ? 1 : 0;
    return m_path.status;
}

void Agent::Stop() {
    m_path = {};
    m_next = 0;
}

bool Agent::Warp(const glm::vec3& point) {
    const auto ground = Navigation::Nearest(point);
    if (!ground) return false;
    Stop();
    Owner()->SetPosition(*ground);
    return true;
}

float Agent::RemainingDistance() const {
    if (!IsWalking()) return 0;
    float distance = glm::distance(Owner()->Position(), m_path.corners[m_next]);
    for (size_t i = m_next + 1; i < m_path.corners.size(); ++i)
        distance += glm::distance(m_path.corners[i - 1], m_path.corners[i]);
    return distance;
}

void Agent::Turn(const glm::vec3& direction, float seconds) {
    if (direction.x == 0 && direction.z == 0) return;
    const glm::vec3 forward = Owner()->Forward();
    const float wanted = std::atan2(direction.x, direction.z), now = std::atan2(forward.x, forward.z);
    const float most = glm::radians(m_turnSpeed) * seconds;
    // remainder picks the shorter way round: from 170 to -170 degrees is a turn of 20, not -340.
    // The clamp then limits it to this frame's share, 6 degrees at 360 a second and 1/60 s.
    const float turn = std::clamp(std::remainder(wanted - now, glm::two_pi<float>()), -most, most);
    Owner()->SetRotation(glm::angleAxis(now + turn, glm::vec3(0, 1, 0)));
}

void Agent::OnFrame() {
    if (!IsWalking()) return;
    if (m_groundVersion != Navigation::Version() && WalkTo(m_goal) == NavigationPath::Status::Invalid) return;

    const glm::vec3 start = Owner()->Position();
    glm::vec3 place = start;
    const float rest = RemainingDistance() - m_stoppingDistance;
    float step = std::min(m_speed * Time::Delta(), std::max(0.0f, rest));
    const bool arrives = step >= rest;
    while (IsWalking()) {
        const glm::vec3 way = m_path.corners[m_next] - place;
        const float length = glm::length(way);
        // A corner no farther than the step is used up and the rest goes to the next one. Since
        // length is greater than step here, the division never meets a zero length.
        if (length > step) {
            place += way * (step / length);
            break;
        }
        step -= length;
        place = m_path.corners[m_next++];
    }
    // Corners are joined by straight lines; the ground between them is not.
    if (const auto ground = Navigation::Nearest(place)) place.y = ground->y;
    Turn(place - start, Time::Delta());
    Owner()->SetPosition(place);
    if (!arrives) return;
    // The walk is ended before the callback runs, so a WalkTo made inside it stays in force. The
    // callback is copied because it may replace m_arrived while it runs.
    m_next = m_path.corners.size();
    const auto arrived = m_arrived;  // it may send the walker on
    if (arrived) arrived();
}
