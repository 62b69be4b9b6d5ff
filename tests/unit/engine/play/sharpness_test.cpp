/*
 * Plays a machine whose frame time depends on the share of pixels that Sharpness chooses. Draw
 * closes the circle: the last share gives the length of the next frame, and After turns that
 * length into a new share. The members carry on from one Draw to the next, so a test can change
 * the load midway, and one that wants a fresh machine has to reset all three.
 */
#include "engine/play/sharpness.h"

#include <gtest/gtest.h>

namespace {
// A machine that needs so many milliseconds for a frame of all pixels, and some more for everything else.
class SharpnessTest : public testing::Test {
protected:
    float Draw(double seconds, double pixels, double rest) {
        for (double time = 0; time < seconds;) {
            // The share applies to both sides, so the cost goes with its square: 50 ms at 0.7 are
            // 24.5, with the rest 29.5, which fits into a thirtieth of a second.
            const double frame = (pixels * m_share * m_share + rest) / 1000;
            const float share = m_sharpness.After(frame);
            m_changes += share != m_share;
            m_share = share;
            // A quick frame still takes a thirtieth of a second, as if it waited for the screen.
            time += std::max(frame, 1 / 30.0);
        }
        return m_share;
    }

    Sharpness m_sharpness;
    float m_share = 1;
    int m_changes = 0;
};

TEST_F(SharpnessTest, FindsWhatAMachineCanDrawAndStaysThere) {
    const struct {
        double pixels, rest;
        float least, most;
    } cases[]{{20, 5, 1, 1}, {50, 5, 0.7f, 0.75f}, {90, 5, 0.5f, 0.6f}, {400, 50, 0.5f, 0.5f}};
    for (const auto& each : cases) {
        m_sharpness = {};
        m_share = 1;
        m_changes = 0;
        Draw(5, each.pixels, each.rest);
        EXPECT_LE(m_changes, 2);
        m_changes = 0;
        const float share = Draw(600, each.pixels, each.rest);
        EXPECT_GE(share, each.least) << each.pixels;
        EXPECT_LE(share, each.most) << each.pixels;
        EXPECT_EQ(m_changes, 0) << each.pixels;
    }
}

TEST_F(SharpnessTest, ComesBackWhenThereIsTimeAgain) {
    Draw(5, 90, 5);
    EXPECT_LT(m_share, 0.7f);
    EXPECT_LT(Draw(2, 15, 5), 0.7f) << "at once, it might have to go again";
    EXPECT_EQ(Draw(30, 15, 5), 1);
}

TEST_F(SharpnessTest, ASceneThatLoadsSaysNothing) {
    Draw(2, 20, 5);
    // A single frame of 3 seconds must not pass for a slow machine.
    m_sharpness.After(3);
    EXPECT_EQ(Draw(5, 20, 5), 1);
}

// Something else on the machine wants it for a few seconds, again and again.
TEST_F(SharpnessTest, LosesTheWishForAFinerPictureThatNeverLasts) {
    for (int i = 0; i < 60; ++i) {
        Draw(20, 20, 5);
        Draw(3, 50, 5);
    }
    m_changes = 0;
    for (int i = 0; i < 10; ++i) {
        Draw(20, 20, 5);
        Draw(3, 50, 5);
    }
    EXPECT_LE(m_changes, 2);
}
}  // namespace
