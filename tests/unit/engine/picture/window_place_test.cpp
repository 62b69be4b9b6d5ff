#include "engine/picture/window_place.h"

#include <gtest/gtest.h>

TEST(WindowPlaceTest, AWindowKeepsItsShapeAndFitsOnTheDesktop) {
    EXPECT_EQ(WindowPlace::Fit({540, 960}, {1920, 1040}), glm::ivec2(540, 960));
    EXPECT_EQ(WindowPlace::Fit({540, 960}, {1366, 768}), glm::ivec2(409, 728));
    EXPECT_EQ(WindowPlace::Fit({540, 960}, {270, 2000}), glm::ivec2(270, 480));
}
