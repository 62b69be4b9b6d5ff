/*
 * Draws and shortens the two timers of a harvest, which the caller owns and passes by reference.
 * DrawHarvestTimers sets both anew, while RenewHarvestTimers draws only those that have run out.
 * It then applies the character's setting and the player's modifiers.
 */
#include "player/harvest_timers.h"

#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/random.h"
#include "player/capability_container.h"

namespace {
using CapabilityType = CapabilityData::CapabilityType;

float DrawCycle() {
    return Random::Between(GameSetting::Float("CharacterProductionCycleMin"),
                           GameSetting::Float("CharacterProductionCycleMax"));
}
float DrawAutoAcquire() {
    return Random::Between(GameSetting::Float("CharacterProductionAutoAcquireMin"),
                           GameSetting::Float("CharacterProductionAutoAcquireMax"));
}

// The percentage comes first, then the ratio of each modifier that takes effect, all multiplied:
// 100 seconds less 20 percent are 80, and a ratio of 0.9 makes them 72. At 100 percent nothing is
// left to multiply, so it returns early.
float Shorten(float seconds, int32_t percent, CapabilityType type) {
    seconds *= 1 - static_cast<float>(percent) / 100;
    if (seconds <= 0) return seconds;
    for (const CapabilityData* capability : UserData::UserCapability->GetCapability(
             CapabilityData::CapabilityGroup::Character, CapabilityData::CoverageType::All, type))
        if (CapabilityData::HitInfo info; capability->Calculator(info)) seconds *= info.m_ratio;
    return seconds;
}
}  // namespace

void DrawHarvestTimers(float& productionCycle, float& autoAcquire) {
    productionCycle = DrawCycle();
    autoAcquire = DrawAutoAcquire();
}

void RenewHarvestTimers(float& productionCycle, float& autoAcquire, const DSCharacter_Setting* setting) {
    if (productionCycle <= 0) productionCycle = DrawCycle();
    if (autoAcquire <= 0) autoAcquire = DrawAutoAcquire();
    // Without a setting the percentage is 0, and only the modifiers shorten the time.
    productionCycle = Shorten(productionCycle, setting ? setting->DecreasePproductionCycle : 0,
                              CapabilityType::Decrease_Production_Cycle);
    // Keeps strong reductions from bringing the cycle down to nothing: with a limit of 5, a result
    // of 3 becomes 5. The other timer has no such floor.
    productionCycle = std::max(productionCycle, GameSetting::Float("CharacterProductionCycleMinLimit"));
    autoAcquire = Shorten(autoAcquire, setting ? setting->DecreaseProductionAutoAcquire : 0,
                          CapabilityType::Decrease_Production_Auto_Acquire);
}
