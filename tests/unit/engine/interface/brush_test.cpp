/*
 * Draws rounded shapes twice, once upright and once turned by next to nothing, and compares the
 * blended colours point by point. Upright shapes are cut into several quads, turned ones are not,
 * so the second drawing serves as the model for the first.
 */
#include <gtest/gtest.h>

#include "../../ui/contrast.h"

namespace {
std::vector<Contrast::Quad> Draw(const RoundedLook& look, float turn) {
    DrawList list;
    Brush brush(list, 1);
    // A tiny rotation about the origin; its cosine is taken as 1.
    brush.context.placement = {{1, turn}, {-turn, 1}, {0, 0}};
    brush.Rounded({{100, 100}, {500, 400}}, look);
    list.Close();
    return Contrast::QuadsOf(list);
}

glm::vec4 ColourAt(const std::vector<Contrast::Quad>& quads, glm::vec2 point) {
    glm::vec4 all(0);
    for (const Contrast::Quad& quad : quads) {
        const glm::vec4 colour = quad.At(point);
        // Blends in drawing order with premultiplied colour, so overlapping pieces or a gap
        // between them change the result.
        all = glm::vec4(glm::vec3(colour) * colour.a, colour.a) + all * (1 - colour.a);
    }
    return all;
}

// What is turned, however little, is drawn in one piece.
TEST(Brush, DrawsLargeShapesInPiecesThatLookLikeOne) {
    const glm::vec4 sand(0.9f, 0.8f, 0.6f, 0.9f), dark(0.2f, 0.1f, 0.3f, 0.5f);
    const std::pair<const char*, RoundedLook> looks[] = {
        {"plain", {.top = sand, .bottom = sand}},
        {"a gradient", {.top = dark, .bottom = sand, .radius = 40}},
        {"a border", {.top = sand, .bottom = sand, .radius = 30, .border = 12, .borderColor = dark}},
        {"a shadow", {.top = sand, .bottom = sand, .radius = 30, .shadow = 25, .shadowColor = dark}},
        {"a hole", {.top = dark, .radius = 60, .shadow = 40, .hole = true}},
    };
    for (const auto& [name, look] : looks) {
        const auto pieces = Draw(look, 0);
        // At 500 units this moves a point by 0.00005, far too little to see, but it isn't zero and
        // so selects drawing in one piece.
        const auto whole = Draw(look, 1e-7f);
        EXPECT_GT(pieces.size(), whole.size()) << name;
        // Starts 40 outside the shape and ends 40 beyond it, which takes in the widest shadow. The
        // odd fraction keeps the points off edges that lie on whole numbers.
        for (float y = 60.3f; y < 440; y += 3)
            for (float x = 60.3f; x < 540; x += 3) {
                const glm::vec4 apart = glm::abs(ColourAt(pieces, {x, y}) - ColourAt(whole, {x, y}));
                ASSERT_LT(std::max({apart.r, apart.g, apart.b, apart.a}), 0.01f) << name << " at " << x << ", " << y;
            }
    }
}
}  // namespace
