/*
 * Finds what lies under a place of the picture, controls before things of the world. Both finders
 * are also handed to Gestures while the statics are set up.
 */
#include "engine/interface/touch_target.h"

#include "engine/interface/interface.h"
#include "engine/picture/camera.h"
#include "engine/world/collider.h"
#include "engine/world/gesture.h"
#include "engine/world/physics.h"

namespace {
[[maybe_unused]] const bool s_isKnown =
    (Gestures::SetControlFinder(&Interface::ObjectAt), Gestures::SetWorldFinder(&TouchTarget::InWorld), true);
}  // namespace

SceneObject* TouchTarget::InWorld(glm::vec2 place) {
    const Camera* camera = Camera::Main();
    if (!camera) return nullptr;
    // A hit that the camera leaves out doesn't hide the ones after it.
    for (const RayHit& hit : Physics::RaycastAll(camera->ScreenToRay(place)))
        if (!camera->LeavesOut(*hit.collider->Owner(), hit.point)) return hit.collider->Owner();
    return nullptr;
}

SceneObject* TouchTarget::At(glm::vec2 place) {
    SceneObject* control = Interface::ObjectAt(place);
    return control ? control : InWorld(place);
}
