#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// A rotation as the four numbers x, y, z, w that animations reckon with, and back.
inline glm::vec4 PackRotation(const glm::quat& q) { return {q.x, q.y, q.z, q.w}; }
inline glm::quat UnpackRotation(const glm::vec4& v) { return {v.w, v.x, v.y, v.z}; }
