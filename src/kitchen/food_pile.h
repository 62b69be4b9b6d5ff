#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/interface/recycling_view.h"
#include "engine/routine.h"

class RecyclingGrid;
class SceneObject;

// The foodstuff before the restaurant: all that the player has of it, in stacks. Nothing is brought to a full pile, but
// what comes is never cut to the room that is left.
class FoodPile {
public:
    struct Stack {
        int32_t itemID = 0, count = 0;
        int32_t before = 0;  // others of the same foodstuff
        bool operator==(const Stack&) const = default;
    };
    static std::vector<Stack> Stacks();  // in the order of the inventory
    static std::vector<Stack> Shown();   // those that have room
    static int32_t Size();               // how many of them there is room for at the whale's level
    static int32_t Free();               // may fall below 0
    static float Fill();
    // So much play time, and no less of the clock by which deliveries are due: it is read in frames of uneven length.
    static Routine Wait(float seconds);
    // A shelf with all places, as high as these need.
    static void ShowPlaces(RecyclingGrid& shelf, RecyclingView::Scroll scroll);

    static constexpr std::string_view Grades[]{"Normal", "Rare", "Special"};
    static bool IsOfGrade(int32_t itemID, std::string_view grade);
    // The rim "Blur_…" of its grade, where the widget has it.
    static void ShowGrade(SceneObject& widget, int32_t itemID);
};
