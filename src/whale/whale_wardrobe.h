#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

class UIComponent;

// What all lists of the whale's colours and things have in common.
namespace WhaleWardrobe {
// The groups of things to set upon it, as the tables call them.
constexpr const char *CommonParts = "common", *TextParts = "text";

// All that the game shows, whether the player has it or not, in the order of the tables.
std::vector<int32_t> Colors();
std::vector<int32_t> Parts(std::string_view group);
std::vector<int32_t> Owned(std::vector<int32_t> items);  // those of them that the player has

// The dots ColorNew_Noti, CommonPartsNew_Noti and TextPartsNew_Noti on those of the tabs that are there: something new
// waits behind them (style whaleTabs).
void MarkNew(UIComponent& screen);
// What the magic school does for it, in MysticAbilityInfoText.
void TellOfPowers(UIComponent& screen);
}  // namespace WhaleWardrobe
