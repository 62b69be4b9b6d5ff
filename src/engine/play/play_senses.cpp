#include "engine/play/play_senses.h"

#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/play/touch_target.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"

namespace {
// When it isn't, the outermost one that is switched off tells why: itself or one above it.
bool IsSwitchedOn(const SceneObject& object, std::string& why) {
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
    static constexpr glm::vec3 shares[] = {{0.5f, 0.5f, 0.5f}, {0.5f, 0.8f, 0.5f}, {0.5f, 0.2f, 0.5f},
                                           {0.2f, 0.5f, 0.5f}, {0.8f, 0.5f, 0.5f}, {0.5f, 0.5f, 0.2f},
                                           {0.5f, 0.5f, 0.8f}};
    const glm::vec2 size = Device::Size();
    why = "it is off the screen";
    for (const glm::vec3& share : shares) {
        const glm::vec3 at = camera->WorldToScreen(glm::mix(around.low, around.high, share));
        if (at.z <= 0 || at.x < 0 || at.y < 0 || at.x >= size.x || at.y >= size.y) continue;
        const SceneObject* touched = TouchTarget::At(at);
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

bool PlaySenses::IsShown(SceneObject& object, std::string& why) {
    if (!IsSwitchedOn(object, why)) return false;
    if (!object.Get<Rect>() || Interface::IsShown(object)) return true;
    why = "it is there, but nothing of it can be seen";
    return false;
}

std::string PlaySenses::Describe(SceneObject& object) {
    std::string line = object.Name();
    if (const std::string text = Interface::TextOf(&object); !text.empty()) line += " \"" + text + "\"";
    if (!object.IsActiveSelf()) return line + " (off)";
    std::string why;
    const auto place = object.Get<Collider>() || object.Get<Rect>() ? PlaceToTouch(object, why) : std::nullopt;
    // A control that covers its neighbours takes the touches of its own parts: only what answers to a tap is marked.
    if (place && (!object.Get<Rect>() || Interface::ObjectAt(*place) == &object)) line += " *";
    return line;
}
