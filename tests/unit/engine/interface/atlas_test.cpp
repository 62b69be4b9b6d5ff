/*
 * Puts pictures into the atlas, one through a sprite resource and others directly, and checks
 * which page each gets. Small ones share a page; one that is too large gets a page of its own. A
 * changed version would mean that canvases have to be drawn anew.
 */
#include "engine/interface/atlas.h"

#include <gtest/gtest.h>

#include "engine/interface/sprite.h"
#include "engine/picture/texture.h"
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
    // Taken away again because the source refers to a local of this test.
    Resources::SetSource('~', {});
    const uint32_t version = Atlas::Version();
    Atlas::MakeRoom();
    EXPECT_EQ(Atlas::Version(), version);
}

TEST(Atlas, KeepsSmallPicturesTogetherAndGivesALargeOneAPageOfItsSize) {
    const auto put = [](uint32_t number, glm::ivec2 size) {
        // The picture is made in the caller's buffer and returned by reference, so it outlives the
        // lambda.
        return Atlas::Get(Atlas::KeyOf(1, number, 1), [size](glm::vec2&, Pixels& made) -> const Pixels& {
            made = {size, std::vector<glm::u8vec4>(static_cast<size_t>(size.x) * size.y)};
            return made;
        });
    };
    const Atlas::Entry small = put(1, {100, 100}), large = put(2, {1600, 800}), other = put(3, {100, 100});
    ASSERT_TRUE(small.page && large.page);
    EXPECT_EQ(small.page, other.page);
    // One pixel of rim on each side is added to 1600 by 800. The coordinates of the entry leave
    // the rim out, as the next check shows.
    EXPECT_EQ(large.page->Size(), glm::ivec2(1602, 802));
    EXPECT_EQ(glm::round((large.to - large.from) * glm::vec2(large.page->Size())), glm::vec2(1600, 800));
}
