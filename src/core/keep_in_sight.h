#pragma once

#include <optional>

#include <glm/vec3.hpp>

class SceneObject;

// Has the camera come to somebody from the side that shows them best: their face, and nothing before them. It comes
// around when that changes for a while; what is left in between isn't drawn (ClearView). Whoever turns to the camera is
// looked at from that way, or beside it. Answers the side from which it comes.
glm::vec3 KeepInSight(const SceneObject& body, const SceneObject& target, std::optional<glm::vec3> turnsTo = {});

// Has it stay on its side of them, whatever comes.
void StopKeepingInSight();
