#pragma once

#include <glm/glm.hpp>

// A half line. The direction has length 1.
struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0, 0, 1};
    glm::vec3 At(float distance) const { return origin + direction * distance; }
};
