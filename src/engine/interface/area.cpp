/*
 * Undoes placements and finds the bounds of placed areas.
 */
#include "engine/interface/area.h"

glm::vec2 Unapply(const Placement& m, glm::vec2 p) {
    const float determinant = m[0].x * m[1].y - m[0].y * m[1].x;
    // The axes are all but parallel and can't be undone. Twice Far lies outside even
    // Area::Everywhere().
    if (std::abs(determinant) < 1e-9f) return glm::vec2(Area::Far * 2);
    p -= m[2];
    return glm::vec2(p.x * m[1].y - p.y * m[1].x, p.y * m[0].x - p.x * m[0].y) / determinant;
}

Area Around(const Placement& m, const Area& area) {
    // All four corners, since a turned area may have its extremes at any of them.
    const glm::vec2 corners[] = {Apply(m, area.min), Apply(m, {area.max.x, area.min.y}), Apply(m, area.max),
                                 Apply(m, {area.min.x, area.max.y})};
    Area around{corners[0], corners[0]};
    for (const glm::vec2 corner : corners) {
        around.min = glm::min(around.min, corner);
        around.max = glm::max(around.max, corner);
    }
    return around;
}
