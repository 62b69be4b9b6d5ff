#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>

#include "engine/interface/atlas.h"

// The typefaces of the game: one round face for what it covers, and behind it others for every script of today and for
// emoji. They are found by name among the fonts beside the game and those of the system. Lines run from left to right:
// only a single word of Hebrew or Arabic comes out as it should.
namespace Fonts {
// The language of the game ("ko", "ja", "zh-hans", "th", …): Chinese characters take its shapes, and lines break by its
// rules. English at first.
void SetLanguage(std::string language);
const std::string& Language();

// All lengths are in ems, the pen moving right from 0, y up from the base line.
struct Glyph {
    uint16_t face = 0;
    uint32_t id = 0;
    uint32_t byte = 0;  // of the text, where its character begins
    float pen = 0;      // where the pen stands
    float advance = 0;
    glm::vec2 offset{0};
};

struct Run {
    std::vector<Glyph> glyphs;
    std::vector<uint32_t> breaks;  // bytes at which a line may begin, in order
    float width = 0;
};
// Shapes a text without line ends; the runs of recent texts are remembered. `bold` holds a weight for each byte, or one
// for all. A text in another language than the game's names it.
std::shared_ptr<const Run> Shape(std::string_view text, std::string_view bold, std::string_view language = {});

// How far the main face reaches above and below the base line, and how far apart lines stand.
inline constexpr float Ascent = 0.80f;
inline constexpr float Descent = 0.22f;
inline constexpr float LineHeight = 1.25f;

// The picture of a glyph at so many pixels an em.
const Atlas::Entry& Picture(const Glyph& glyph, int pixels);
// How many of that picture's pixels an em has: colour glyphs come in a few sizes only, and keep their own colours.
float PixelsPerEm(const Glyph& glyph, int pixels);
bool IsColour(const Glyph& glyph);
}  // namespace Fonts
