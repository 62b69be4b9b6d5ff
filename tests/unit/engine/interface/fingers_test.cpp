/*
 * Taps two buttons with two fingers in the same frames and checks that they are handled one after
 * the other. What the first click changes, here a cover that appears over everything, already
 * holds for the second finger.
 */
#include "engine/interface/button.h"
#include "interface_stage.h"

namespace {
class FingersTest : public InterfaceStage {
protected:
    Button& AddButton(const char* at) { return *Add(at, at, {200, 200}).Owner()->Add<Button>(); }
    // Both in the same frames.
    static void TapBoth(const Rect& one, const Rect& other) {
        // Both places are taken before the first touch, so nothing that a click moves or covers
        // can change where the fingers go.
        const glm::vec2 here = *Interface::PlaceOf(*one.Owner()), there = *Interface::PlaceOf(*other.Owner());
        for (const auto phase : {Input::Touch::Phase::Began, Input::Touch::Phase::Ended}) {
            Input::FeedTouch(1, phase, here);
            Input::FeedTouch(2, phase, there);
            Frame();
        }
    }
};

TEST_F(FingersTest, OfTwoTheSecondFindsWhatTheFirstHasLeft) {
    std::string taps;
    Button &left = AddButton("left"), &right = AddButton("right");
    // Added after the buttons, so it lies above them once it is switched on.
    Rect& cover = Add("Cover", "fill", {0, 0});
    cover.Owner()->SetActive(false);
    right.AddListener([&] { taps += "right "; });
    TapBoth(left.Need<Rect>(), right.Need<Rect>());
    EXPECT_EQ(taps, "right ") << "there is nothing between them yet";
    left.AddListener([&] {
        taps += "left ";
        cover.Owner()->SetActive(true);
    });
    TapBoth(left.Need<Rect>(), right.Need<Rect>());
    // Just one "right " from the first round: now the left click came first and covered the other
    // button.
    EXPECT_EQ(taps, "right left ");
}
}  // namespace
