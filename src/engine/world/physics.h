#pragma once

#include <limits>
#include <optional>
#include <span>
#include <vector>

#include "engine/world/ray.h"

class Collider;

struct RayHit {
    Collider* collider = nullptr;
    glm::vec3 point{0};
    glm::vec3 normal{0};  // of the surface, towards where the ray came from
    float distance = 0;
    bool isInner = false;  // of a mesh: its inner side was hit, of which nothing is drawn
};

// Questions about the colliders of the world. Layers are masks: 1 << layer of the object. Triggers are found like any
// other collider: layers decide. Triangles are hit from both sides; a ray that starts inside a box, sphere or capsule
// doesn't hit it.
//
// Poses are taken over at the first question in each phase of a frame; who moves things and asks again in the same
// breath calls Refresh in between.
namespace Physics {
inline constexpr int AllLayers = ~0;
inline constexpr float Unlimited = std::numeric_limits<float>::infinity();

// The layers of a question that names none, and those that a finger reaches. All at first.
int DefaultLayers();
void SetDefaultLayers(int layers);

std::optional<RayHit> Raycast(const Ray& ray, float length = Unlimited, int layers = DefaultLayers());
// Every collider on the way with its first hit, nearest first.
std::vector<RayHit> RaycastAll(const Ray& ray, float length = Unlimited, int layers = DefaultLayers());

// Colliders that touch a sphere: fills the buffer as far as it goes and answers how many there are in it.
size_t Overlap(const glm::vec3& center, float radius, std::span<Collider*> found, int layers = DefaultLayers());
std::vector<Collider*> Overlap(const glm::vec3& center, float radius, int layers = DefaultLayers());

// The collider nearest to a point within a distance, or null.
Collider* Closest(const glm::vec3& point, float distance, int layers = DefaultLayers());

// Whether colliders of two layers (the same one twice, too) trigger each other. All do at first.
void SetTriggering(int layer, int otherLayer, bool on);
void NeverTriggers(int layer);

void Refresh();
}  // namespace Physics
