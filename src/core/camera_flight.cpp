#include "core/camera_flight.h"

#include "core/layers.h"
#include "engine/world/physics.h"

namespace {
constexpr glm::vec3 Up{0, 1, 0};

// How high it is of all that it rises: soon, since houses may stand close at both ends.
float RiseAt(float share) {
    const float aside = 2 * share - 1;
    return 1 - aside * aside * aside * aside;
}

// And how far back, so as not to look straight down from there. There may be walls behind it at both ends.
float BackAt(float share) {
    const float middle = 4 * share * (1 - share);
    return middle * middle;
}

// How much higher the eye has to be to pass over what is below it and close before it, by that share of the room that
// a long flight takes.
float MissingHeight(const Orbit& orbit, float room) {
    constexpr float Highest = 100, Clearance = 5, Close = 3;
    constexpr int Things = 1 << Layers::Houses | 1 << Layers::Obstacles;
    const glm::vec3 eye = orbit.Eye(), ahead = orbit.Ahead();
    float missing = 0;
    for (const glm::vec3& place : {eye, eye + ahead * (Close * room)})
        if (const auto top = Physics::Raycast({place + Up * Highest, -Up}, Highest + Clearance, Things))
            missing = std::max(missing, top->point.y + Clearance * room - eye.y);
    return missing;
}
}  // namespace

Orbit::Orbit(const glm::vec3& eye, const glm::vec3& middle)
    : middle(middle), heading(std::atan2(middle.x - eye.x, middle.z - eye.z)),
      distance(glm::distance(glm::vec2(eye.x, eye.z), glm::vec2(middle.x, middle.z))), height(eye.y - middle.y) {}

glm::vec3 Orbit::Ahead() const { return {std::sin(heading), 0, std::cos(heading)}; }

glm::vec3 Orbit::Eye() const { return middle - Ahead() * distance + Up * height; }

Orbit Orbit::Of(const glm::vec3& eye, const glm::quat& view) {
    constexpr float Near = 8;  // whoever stands at the edge, with the sea behind them
    constexpr float Farthest = 1000;
    const glm::vec3 ahead = view * glm::vec3(0, 0, 1);
    const auto ground = Physics::Raycast({eye, ahead}, Farthest, 1 << Layers::Ground);
    return {eye, eye + ahead * (ground ? ground->distance : Near)};
}

CameraFlight::CameraFlight(const Orbit& from, const Orbit& to) : m_from(from) {
    constexpr int Steps = 12;
    constexpr float Long = 8;  // nobody climbs high over a house to go a few metres past it
    const float length = std::min(glm::distance(from.Eye(), to.Eye()) / Long, 1.0f);
    float rise = 0;
    for (int step = 1; step < Steps; ++step) {
        const float share = static_cast<float>(step) / Steps;
        rise = std::max(rise, MissingHeight(At(share, to), length) / RiseAt(share));
    }
    m_rise = rise;
}

Orbit CameraFlight::At(float share, const Orbit& to) const {
    // It rises early and sinks late.
    const float height = to.height > m_from.height ? share * (2 - share) : share * share;
    const float turn = std::remainder(to.heading - m_from.heading, glm::two_pi<float>());
    Orbit now;
    now.middle = glm::mix(m_from.middle, to.middle, share);
    now.heading = m_from.heading + turn * share;
    now.distance = glm::mix(m_from.distance, to.distance, share) + m_rise * BackAt(share);
    now.height = glm::mix(m_from.height, to.height, height) + m_rise * RiseAt(share);
    return now;
}
