#pragma once

#include <cstdint>

// The guides that a player has been through are bits of UserData::CompletedGuideField.
enum class GuideField : int32_t {
    Quest = 1 << 0,
    NickName = 1 << 1,
    Research = 1 << 2,
    CreateChild = 1 << 3,
    PlayGift = 1 << 4,
    GrowthUp = 1 << 5,
    AquaPet = 1 << 6,
    FoodStuff = 1 << 7,
    FoodCraft = 1 << 8,
    SpecialSkin = 1 << 9,
    Feeding = 1 << 10,
    Decorating = 1 << 11,
    PhotosynthesisSquare = 1 << 12,
    CharacterFocusing = 1 << 13,
    CharacterInventory = 1 << 14,
    WhaleLevelUp = 1 << 15,
    FootParts = 1 << 16,
    End,  // new ones stand before it
};
constexpr int32_t AllGuides = 2 * (static_cast<int32_t>(GuideField::End) - 1) - 1;
