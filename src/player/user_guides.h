#pragma once

#include <cstdint>

enum class GuideField : int32_t;

// What the game has shown the player so far.
namespace UserData {
extern bool CompetedTutorial;
extern int32_t CompletedGuideField;  // a bit for each guide
bool HasCompletedGuide(GuideField guide);
}  // namespace UserData
