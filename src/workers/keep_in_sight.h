#pragma once

#include <optional>

#include <glm/vec3.hpp>

class CharacterModel;
class SceneObject;

// Has the camera come to somebody from the side that shows them best: their face, and nothing before them. It comes
// around when that changes for a while; what is left in between isn't drawn (ClearView). Whoever turns to the camera is
// looked at from that way, or beside it. Answers the side from which it comes.
glm::vec3 KeepInSight(const SceneObject& body, const SceneObject& target, std::optional<glm::vec3> turnsTo = {});

// Has somebody stand where there is room for others at their side, and the camera before them where nothing hides the
// group: here if it can be, else a few steps away. Both are there at once.
void MakeRoomForGroup(CharacterModel& host, float cameraDistance);
