#pragma once

#include <functional>
#include <span>

#include "engine/ref.h"
#include "engine/tween.h"

class CharacterBaseModel;
class MonoScheduler;
class SceneObject;

namespace GameUtil {
// Sends somebody from waypoint to waypoint, as the steps of a sequence that the caller starts. Whoever
// gets another host on the way, or loses theirs, no longer follows it.
void SetTraveling(MonoScheduler& scheduler, CharacterBaseModel& character, std::span<const int32_t> navigation);
// Does so at once, and tells when it is over. The steps are a child of that parent, under the name of who walks:
// whoever destroys it calls them off, and nobody is told.
Ref<SceneObject> StartTraveling(SceneObject& parent, CharacterBaseModel& character, std::span<const int32_t> navigation,
                                std::function<void()> onEnd = {});
// Through water, always looking ahead.
Tween SwimAlong(SceneObject& body, std::span<const glm::vec3> way, float seconds);
}  // namespace GameUtil
