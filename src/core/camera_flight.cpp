#include "core/camera_flight.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/clear_view.h"
#include "core/layers.h"
#include "engine/ease.h"
#include "engine/world/physics.h"

namespace {
constexpr glm::vec3 Up{0, 1, 0};

// How high it is of all that it rises: soon, since houses may stand close at both ends.
float RiseAt(float share) {
    const float aside = 2 * share - 1, square = aside * aside;
    return 1 - square * square * square;
}

// And how far back, so as not to look straight down from there. There may be walls behind it at both ends.
float BackAt(float share) {
    const float middle = 4 * share * (1 - share);
    return middle * middle;
}

// How much of the picture from there walls, roofs and trees fill, close before the eye.
float Covered(const Orbit& orbit) {
    constexpr float Close = 8, Before = 0.7f;  // what it looks at
    const glm::vec3 eye = orbit.Eye(), way = orbit.middle - eye;
    const glm::quat view = glm::quatLookAtLH(glm::normalize(way), Up);
    const float reach = std::min(Before * glm::length(way), Close);
    int all = 0, covered = 0;
    for (const float aside : {-0.18f, 0.0f, 0.18f})
        for (const float above : {-0.3f, -0.1f, 0.1f, 0.3f}) {
            const Ray ray{eye, view * glm::normalize(glm::vec3(aside, above, 1))};
            ++all, covered += DistanceOfWall(ray, reach).has_value();
        }
    return static_cast<float>(covered) / static_cast<float>(all);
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
    const float distance = ground ? ground->distance : Near;
    return {eye, eye + ahead * DistanceOfWall({eye, ahead}, distance).value_or(distance)};
}

// As low as it can while nothing fills the picture on the way.
CameraFlight::CameraFlight(const Orbit& from, const Orbit& to) : m_from(from) {
    constexpr float EachMetre = 0.003f;  // is as bad as that much in the way
    float best = 0, least = std::numeric_limits<float>::infinity();
    for (const float rise : {0.0f, 1.0f, 2.0f, 3.5f, 5.0f, 7.0f, 10.0f, 14.0f}) {
        m_rise = rise;
        const float price = EachMetre * rise;
        if (price >= least) break;
        const float bad = price + MeasureCover(to, least - price);
        if (bad < least) least = bad, best = rise;
    }
    m_rise = best;
}

float CameraFlight::MeasureCover(const Orbit& to, float enough) const {
    constexpr int Steps = 16, Landing = 13;  // whoever it comes to is seen by then through what is before them
    float sum = 0;
    glm::vec3 eye = m_from.Eye();
    for (int step = 1; step < Steps && sum < enough; ++step) {
        const Orbit now = At(Eased(Ease::InOutSine, static_cast<float>(step) / Steps), to);
        const glm::vec3 before = std::exchange(eye, now.Eye()), way = eye - before;
        const float length = glm::length(way);
        const bool entersAHouse = length > 0 && DistanceOfWall({before, way / length}, length);
        const float covered = entersAHouse ? 1 : Covered(now);
        sum += covered * covered * (step < Landing ? 1 : 0.5f);
    }
    return sum;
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
