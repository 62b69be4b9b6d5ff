#include "engine/interface/touch_target.h"

#include "engine/interface/interface.h"
#include "engine/picture/camera.h"
#include "engine/world/collider.h"
#include "engine/world/gesture.h"
#include "engine/world/physics.h"

namespace {
[[maybe_unused]] const bool s_isKnown =
    (Gestures::SetControlFinder(&Interface::ObjectAt), Gestures::SetWorldFinder(&TouchTarget::InWorld), true);

// Whether the camera draws nothing of it there, since it stands before somebody (Camera::Clearing).
bool IsClearedAway(const Camera& camera, const Ray& ray, const RayHit& hit) {
    const Camera::Clearing& clearing = camera.ItsClearing();
    if (clearing.strength < 0.5f || clearing.LeavesWhole(*hit.collider->Owner())) return false;
    const float past = glm::dot(clearing.Middle() - ray.origin, ray.direction);  // them, as far as the finger goes
    return hit.distance < past - clearing.depth && clearing.Touches(ray.origin, ray.At(past), 0);
}
}  // namespace

SceneObject* TouchTarget::InWorld(glm::vec2 place) {
    const Camera* camera = Camera::Main();
    if (!camera) return nullptr;
    const Ray ray = camera->ScreenToRay(place);
    const std::vector<RayHit> hits = Physics::RaycastAll(ray);
    const auto seen = std::ranges::find_if(hits, [&](const RayHit& hit) { return !IsClearedAway(*camera, ray, hit); });
    return seen != hits.end() ? seen->collider->Owner() : nullptr;
}

SceneObject* TouchTarget::At(glm::vec2 place) {
    SceneObject* control = Interface::ObjectAt(place);
    return control ? control : InWorld(place);
}
