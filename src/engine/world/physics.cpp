/*
 * Answers ray casts and overlap questions about colliders, and sets which layers trigger each
 * other. ColliderIndex proposes entries by ray or box and by layer mask; the exact shape of each
 * then decides.
 */
#include "engine/world/physics.h"

#include "engine/world.h"
#include "engine/world/collider.h"
#include "engine/world/collider_index.h"

namespace {
int s_defaultLayers = Physics::AllLayers;

// Runs once at program start to register the reset, so a changed mask doesn't outlive the world.
[[maybe_unused]] const bool s_isReset = (World::AddReset([] { s_defaultLayers = Physics::AllLayers; }), true);

RayHit AsHit(const Ray& ray, Collider* collider, const Shape::Hit& hit) {
    return {collider, ray.At(hit.distance), hit.normal, hit.distance, hit.isInner};
}
}  // namespace

int Physics::DefaultLayers() { return s_defaultLayers; }
void Physics::SetDefaultLayers(int layers) { s_defaultLayers = layers; }

std::optional<RayHit> Physics::Raycast(const Ray& ray, float length, int layers) {
    std::optional<RayHit> nearest;
    ColliderIndex::Get().AlongRay(ray, length, layers, [&](const ColliderIndex::Entry& entry, float& limit) {
        const auto hit = entry.shape.Raycast(ray, limit);
        if (!hit) return;
        // Shortens the ray for the shapes still to come, so a later hit can't be farther away than
        // this one.
        limit = hit->distance;
        nearest = AsHit(ray, entry.collider, *hit);
    });
    return nearest;
}

// Leaves the limit alone, so nearer hits hide nothing, and sorts at the end.
std::vector<RayHit> Physics::RaycastAll(const Ray& ray, float length, int layers) {
    std::vector<RayHit> hits;
    ColliderIndex::Get().AlongRay(ray, length, layers, [&](const ColliderIndex::Entry& entry, float&) {
        if (const auto hit = entry.shape.Raycast(ray, length)) hits.push_back(AsHit(ray, entry.collider, *hit));
    });
    std::ranges::sort(hits, {}, &RayHit::distance);
    return hits;
}

// The box reaches farther than the ball: with radius 2 its corner is 3.46 away, hence the distance
// test. Once found is full, further colliders are ignored, even nearer ones.
size_t Physics::Overlap(const glm::vec3& center, float radius, std::span<Collider*> found, int layers) {
    size_t count = 0;
    ColliderIndex::Get().Inside({center - radius, center + radius}, layers, [&](const ColliderIndex::Entry& entry) {
        if (count < found.size() && glm::distance(entry.shape.Closest(center), center) <= radius)
            found[count++] = entry.collider;
    });
    return count;
}

std::vector<Collider*> Physics::Overlap(const glm::vec3& center, float radius, int layers) {
    std::vector<Collider*> found;
    ColliderIndex::Get().Inside({center - radius, center + radius}, layers, [&](const ColliderIndex::Entry& entry) {
        if (glm::distance(entry.shape.Closest(center), center) <= radius) found.push_back(entry.collider);
    });
    return found;
}

Collider* Physics::Closest(const glm::vec3& point, float distance, int layers) {
    Collider* closest = nullptr;
    ColliderIndex::Get().Inside({point - distance, point + distance}, layers, [&](const ColliderIndex::Entry& entry) {
        const float away = glm::distance(entry.shape.Closest(point), point);
        if (away > distance) return;
        // Shrinks the range for the rest. At equal distance the one visited last wins.
        distance = away;
        closest = entry.collider;
    });
    return closest;
}

// Sets both directions to keep the table symmetric: layers 3 and 5 set bit 5 in row 3 and bit 3 in
// row 5. Layers run from 0 to 31.
void Physics::SetTriggering(int layer, int otherLayer, bool on) {
    auto& triggering = ColliderIndex::Get().triggering;
    for (const auto& [a, b] : {std::pair{layer, otherLayer}, std::pair{otherLayer, layer}})
        triggering[a] = on ? triggering[a] | 1u << b : triggering[a] & ~(1u << b);
}

void Physics::NeverTriggers(int layer) {
    // Includes the layer itself.
    for (int other = 0; other < 32; ++other) SetTriggering(layer, other, false);
}

void Physics::Refresh() {
    ColliderIndex::Get().Expire();
    ColliderIndex::Get().Refresh();
}
