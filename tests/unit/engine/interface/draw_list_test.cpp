/*
 * Checks how drawn quads are gathered into few parts by texture without changing what lies on top,
 * and the search for overlaps that this calls for. A quad may join an earlier part of its texture
 * as long as nothing drawn in between touches it. The overlap search is compared with a plain walk
 * through all areas.
 */
#include "engine/interface/draw_list.h"

#include <random>

#include <gtest/gtest.h>

namespace {
const auto* const Shapes = static_cast<const Texture*>(nullptr);
const auto* const Letters = reinterpret_cast<const Texture*>(16);  // only told apart

void Draw(DrawList& list, const Texture* texture, glm::vec2 corner, glm::vec2 size) {
    std::array<DrawVertex, 4> corners{};
    const glm::vec2 places[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    for (size_t i = 0; i < 4; ++i) corners[i].position = corner + places[i] * size;
    list.Add(texture, corners, Area::Everywhere());
}

TEST(DrawList, DrawsRowsOfShapesAndLettersInTwoParts) {
    DrawList list;
    // The second round shows that Clear leaves nothing behind that would split the parts.
    for (int round = 0; round < 2; ++round) {
        list.Clear();
        for (int row = 0; row < 600; ++row) {
            // Rows are 29 high at a distance of 30, so no row touches the letters of the one
            // before. All 600 shapes can therefore be drawn first and all 3000 letters after them.
            Draw(list, Shapes, {0, row * 30}, {500, 29});
            for (int letter = 0; letter < 5; ++letter) Draw(list, Letters, {letter * 20, row * 30 + 5}, {18, 20});
        }
        list.Close();
        EXPECT_EQ(list.Parts().size(), 2u);
    }
    list.Clear();
    for (int row = 0; row < 600; ++row) Draw(list, Letters, {0, row * 30}, {18, 20});
    // Lies on the letter of row 300, and the next letter lies on it, so the order letters, shape,
    // letters must stand.
    Draw(list, Shapes, {5, 300 * 30}, {5, 5});
    Draw(list, Letters, {5, 300 * 30}, {5, 5});
    list.Close();
    EXPECT_EQ(list.Parts().size(), 3u) << "each lies on the other";
}

TEST(AreaPile, FindsWhatIsTouchedAmongAnyNumber) {
    // A fixed seed gives the same areas in each run, so a failing count can be found again.
    std::mt19937 random(1);
    const auto draw = [&](float most) { return std::uniform_real_distribution<float>(0, most)(random); };
    const auto drawArea = [&](float most) {
        const glm::vec2 corner(draw(1000), draw(1000));
        return Area{corner, corner + glm::vec2(draw(most), draw(most))};
    };
    AreaPile pile;
    std::vector<Area> all;
    int touched = 0;
    for (int count = 0; count < 5000; ++count) {
        const Area asked = drawArea(20);
        const auto touches = [&](const Area& each) { return !each.Common(asked).IsEmpty(); };
        // Asked before the new area is added; the first question therefore meets an empty pile.
        const bool expected = std::ranges::any_of(all, touches);
        ASSERT_EQ(pile.Touches(asked), expected) << count;
        touched += expected;
        all.push_back(drawArea(20));
        pile.Add(all.back());
    }
    // Makes sure that both answers came up often enough for the comparison to mean something.
    EXPECT_GT(touched, 1000);
    EXPECT_LT(touched, 4900);
}
}  // namespace
