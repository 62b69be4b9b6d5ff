/*
 * Finds out whether a finger can reach an object, and at which pixel, by asking the same touch
 * lookup that decides what a place on the screen belongs to. Each question first makes sure that
 * the object and all above it are switched on. Then the ways part: an object with a Rect is left
 * to the interface, any other is sought through its collider and the main camera. Describe puts
 * the answers into one line of a tree.
 */
#include "engine/play/play_senses.h"

#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/interface/touch_target.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/play/object_search.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"

namespace {
// When it isn't, the outermost one that is switched off tells why: itself or one above it.
bool IsSwitchedOn(const SceneObject& object, std::string& why) {
    // Walks on to the root even after a find, so that the last one kept is the outermost:
    // switching on one further in wouldn't bring the object back.
    const SceneObject* off = nullptr;
    for (const SceneObject* each = &object; each; each = each->Parent())
        if (!each->IsActiveSelf()) off = each;
    if (off) why = off == &object ? "it is switched off" : off->Path() + " is switched off";
    return !off;
}

std::optional<glm::vec2> PlaceInWorld(SceneObject& object, std::string& why) {
    const Camera* camera = Camera::Main();
    const auto* collider = object.GetInChildren<Collider>();
    if (!camera || !collider) {
        why = camera ? "it has no collider for a finger to touch" : "there is no camera to see it";
        return std::nullopt;
    }
    // Its middle first; then, when something covers that, other places of what shows of it.
    const Bounds around = collider->Around();
    // Shares of the box around the collider, from its low to its high corner: in a box from 0 to 2
    // in height, 0.8 lies at 1.6. The middle is followed by above and below, then both sides, then
    // both depths.
    static constexpr glm::vec3 shares[] = {{0.5f, 0.5f, 0.5f}, {0.5f, 0.8f, 0.5f}, {0.5f, 0.2f, 0.5f},
                                           {0.2f, 0.5f, 0.5f}, {0.8f, 0.5f, 0.5f}, {0.5f, 0.5f, 0.2f},
                                           {0.5f, 0.5f, 0.8f}};
    const glm::vec2 size = Device::Size();
    // Stays the reason when all the places are skipped below. Otherwise the last place on the
    // screen that failed gives it.
    why = "it is off the screen";
    for (const glm::vec3& share : shares) {
        const glm::vec3 at = camera->WorldToScreen(glm::mix(around.low, around.high, share));
        // A depth of zero or less is behind the camera, where x and y would mean nothing.
        if (at.z <= 0 || at.x < 0 || at.y < 0 || at.x >= size.x || at.y >= size.y) continue;
        const SceneObject* touched = TouchTarget::At(at);
        // A hit on a part below the object counts as a hit on it.
        if (touched && touched->IsBelow(&object)) return glm::vec2(at);
        why = touched ? touched->Path() + " is in front of it" : "a finger goes past it";
    }
    return std::nullopt;
}
}  // namespace

std::optional<glm::vec2> PlaySenses::PlaceToTouch(SceneObject& object, std::string& why) {
    if (!IsSwitchedOn(object, why)) return std::nullopt;
    if (!object.Get<Rect>()) return PlaceInWorld(object, why);
    if (!Interface::IsReachable(&object, &why)) return std::nullopt;
    return Interface::PlaceOf(object);
}

// Tries eight directions, 45 degrees apart, beginning along +z, and takes the first that works.
std::optional<glm::vec2> PlaySenses::PlaceBeside(SceneObject& object, std::string& why) {
    constexpr float Step = 1, Rise = 0.5f;
    constexpr int Directions = 8;
    if (!IsSwitchedOn(object, why)) return std::nullopt;
    why = "there is no ground beside it that a finger reaches";
    const Camera* camera = Camera::Main();
    for (int i = 0; camera && i < Directions; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / Directions;
        const glm::vec3 above = object.Position() + glm::vec3(std::sin(angle) * Step, Rise, std::cos(angle) * Step);
        // The ray starts half a unit above the object's position and is one unit long, so it finds
        // ground up to half a unit higher or lower.
        const auto ground = Physics::Raycast({above, {0, -1, 0}}, 2 * Rise);
        if (!ground || ground->collider->Owner()->IsBelow(&object)) continue;
        const glm::vec3 place = camera->WorldToScreen(ground->point);
        // The ground itself must be what a touch there meets, otherwise the finger would land on
        // something in front of it.
        if (place.z > 0 && TouchTarget::At(place) == ground->collider->Owner()) return glm::vec2(place);
    }
    return std::nullopt;
}

bool PlaySenses::IsShown(SceneObject& object, std::string& why) {
    if (!IsSwitchedOn(object, why)) return false;
    // For a thing of the world being switched on is enough; whether the camera has it in view
    // isn't asked.
    if (!object.Get<Rect>() || Interface::IsShown(object)) return true;
    why = "it is there, but nothing of it can be seen";
    return false;
}

std::string PlaySenses::Describe(SceneObject& object) {
    std::string line = object.Name();
    if (const std::string name = s_nameForPlay ? s_nameForPlay(object) : ""; !name.empty()) line += " = " + name;
    if (const std::string text = Interface::TextOf(&object); !text.empty()) line += " \"" + text + "\"";
    if (!object.IsActiveSelf()) return line + " (off)";
    std::string why;
    // Asks for a collider on the object itself, so a mere parent of things with colliders gets no
    // star.
    const auto place = object.Get<Collider>() || object.Get<Rect>() ? PlaceToTouch(object, why) : std::nullopt;
    // A control that covers its neighbours takes the touches of its own parts: only what answers to a tap is marked.
    if (place && (!object.Get<Rect>() || Interface::ObjectAt(*place) == &object)) line += " *";
    return line;
}
