#pragma once

#include <functional>

#include "common/big_int.h"

// Modifiers follow from what the player owns, and what the whole island earns follows from them.
namespace UserData {
// A change of what the modifiers follow from (core/changes.h) asks for a rebuild; the scene's next tick does it,
// tells those who show them, and then runs what was asked to come after it. A request made in there waits for the
// rebuild after that.
extern bool RefreshCapability;
void AfterRefreshCapability(std::function<void()> action);
void KeepCapability();  // in each tick: also rebuilds them when somebody who helps has to leave
void BuildCapability();
extern bool AppliedMysticability;  // things that are owned together count

// Gold in a second and hearts in a harvest, with everything that changes them, and without what passes.
extern BigInt RegenPerGold, RegenPerHeart;
extern BigInt RegenPerGoldNotContainBuff, RegenPerHeartNotContainBuff;
extern BigInt RegenPerGoldNotContainBuffAndMysticability;
// The same, cut to what the player sees of them: rewards and requests count with these.
BigInt NormalizedRegenPerGold();
BigInt NormalizedRegenPerHeart();
BigInt NormalizedRegenPerGoldNotContainBuff();
BigInt NormalizedRegenPerHeartNotContainBuff();
// How much more of gold or hearts one more of a modifier would bring; 0 for one that brings none.
BigInt GetNextRegenPerCost(int32_t capabilityID, int32_t capabilityValue);
}  // namespace UserData
