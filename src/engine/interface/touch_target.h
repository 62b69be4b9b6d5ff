#pragma once

#include <glm/glm.hpp>

class SceneObject;

// What a finger meets at a place of the picture: the gestures ask here, and so do plays.
namespace TouchTarget {
// The nearest thing of the world with a collider, seen by the main camera, or null.
SceneObject* InWorld(glm::vec2 place);
// A control if there is one, else a thing of the world.
SceneObject* At(glm::vec2 place);
}  // namespace TouchTarget
