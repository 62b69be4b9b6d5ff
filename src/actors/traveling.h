#pragma once

#include <span>

class CharacterBaseModel;
class MonoScheduler;

namespace GameUtil {
// Sends somebody from waypoint to waypoint, as the steps of a sequence that the caller starts. Whoever
// gets another host on the way, or loses theirs, no longer follows it.
void SetTraveling(MonoScheduler& scheduler, CharacterBaseModel& character, std::span<const int32_t> navigation);
}  // namespace GameUtil
