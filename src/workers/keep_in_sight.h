#pragma once

#include <optional>

#include <glm/vec3.hpp>

class CharacterModel;
class SceneObject;

// Has the camera come to somebody from that way, at the height of their eyes. Where a roof, a tree or somebody else
// would hide them, or nothing but ground is behind them, it comes from the nearest side that is free, or where they are
// hidden least, if need be from above. The same goes for where they are heading. Whoever doesn't turn to the camera has
// a back, too, which hides their face. Answers where it comes from.
glm::vec3 KeepInSight(const SceneObject& body, const SceneObject& target, const glm::vec3& way,
                      std::optional<glm::vec3> goal = {}, bool turnsToCamera = true);

// Has somebody stand where there is room for others at their side, and the camera before them where nothing hides the
// group: here if it can be, else a few steps away. Both are there at once.
void MakeRoomForGroup(CharacterModel& host, float cameraDistance);
