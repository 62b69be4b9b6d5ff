#include "engine/picture/device.h"

#include <gtest/gtest.h>

TEST(DeviceTest, AWindowKeepsItsShapeAndFitsOnTheDesktop) {
    EXPECT_EQ(Device::FitWindow({540, 960}, {1920, 1040}), glm::ivec2(540, 960));
    EXPECT_EQ(Device::FitWindow({540, 960}, {1366, 768}), glm::ivec2(409, 728));
    EXPECT_EQ(Device::FitWindow({540, 960}, {270, 2000}), glm::ivec2(270, 480));
}
