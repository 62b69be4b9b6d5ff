#include "../interface/interface_stage.h"

#include "engine/interface/button.h"
#include "engine/play/play_hand.h"

namespace {
class PlayHandTest : public InterfaceStage {
protected:
    Button& AddButton(const char* at) { return *Add("Go", at, {200, 200}).Owner()->Add<Button>(); }
    PlayHand hand{[] { Frame(); }};
};

TEST_F(PlayHandTest, TapsTheFirstOfSeveralThatAFingerReaches) {
    std::string taps;
    AddButton("left").AddListener([&] { taps += "left "; });
    Rect& cover = Add("Cover", "left", {300, 300});
    AddButton("right").AddListener([&] { taps += "right "; });
    EXPECT_TRUE(hand.Do("tap Go").held);
    EXPECT_FALSE(hand.Do("tap Go#1").held) << "that one is covered";
    cover.Owner()->SetActive(false);
    EXPECT_TRUE(hand.Do("tap Go").held);
    EXPECT_EQ(taps, "right left ");
}
}  // namespace
