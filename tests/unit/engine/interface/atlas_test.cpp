#include "engine/interface/atlas.h"

#include <gtest/gtest.h>

#include "engine/interface/sprite.h"
#include "engine/resources.h"

// One that never fitted would have every canvas drawn anew in each frame.
TEST(Atlas, HoldsASpriteThatIsLargerThanAPage) {
    constexpr glm::ivec2 Size{3 * Atlas::PageSize, 2};
    const Pixels banner{Size, std::vector<glm::u8vec4>(static_cast<size_t>(Size.x) * Size.y)};
    const std::vector<uint8_t> png = banner.EncodePng();
    Resources::SetSource('~', [&png](const auto&, const auto&) {
        return Resources::Content{"Banner.png", [&png] { return std::string(png.begin(), png.end()); }};
    });
    EXPECT_TRUE(Resources::Load<Sprite>("~Banner")->At(1).page);
    Resources::SetSource('~', {});
    const uint32_t version = Atlas::Version();
    Atlas::MakeRoom();
    EXPECT_EQ(Atlas::Version(), version);
}
