#pragma once

#include <optional>
#include <string>

#include <glm/glm.hpp>

class SceneObject;

// What a player sees of an object and where a finger reaches it, whether it is a control or a thing of the world.
namespace PlaySenses {
// Pixels of the picture; none when a finger can't reach it, and why.
std::optional<glm::vec2> PlaceToTouch(SceneObject& object, std::string& why);
// On the ground a step away from somebody.
std::optional<glm::vec2> PlaceBeside(SceneObject& object, std::string& why);
bool IsShown(SceneObject& object, std::string& why);
// One line about it for a tree: its text, and whether it can be tapped.
std::string Describe(SceneObject& object);
}  // namespace PlaySenses
