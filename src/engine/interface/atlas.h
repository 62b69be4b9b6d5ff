#pragma once

#include <cstdint>
#include <functional>

#include "engine/interface/area.h"

class Texture;
struct Pixels;

// The few textures that sprites and glyphs are drawn from, so that a screen takes few draw calls. Pictures are put in
// when they are first drawn. When all pages together would have more pixels than the limit, they are emptied, and every
// canvas is drawn anew with what it needs now.
namespace Atlas {
inline constexpr int PageSize = 2048;  // of the largest
inline constexpr int64_t PixelLimit = int64_t{3} * PageSize * PageSize;

struct Entry {
    const Texture* page = nullptr;  // null: nothing to draw (a space, or no room yet)
    glm::vec2 from{0};              // texture coordinates of the top left and bottom right corner
    glm::vec2 to{0};
    glm::vec2 size{0};    // pixels
    glm::vec2 offset{0};  // of a glyph: from the pen to its bottom left corner, pixels
};

// What make() answers, if it isn't there yet: a picture that exists, or one that it has put into `made`. Keys are made
// by KeyOf.
using Maker = std::function<const Pixels&(glm::vec2& offset, Pixels& made)>;
const Entry& Get(uint64_t key, const Maker& make);
inline uint64_t KeyOf(uint32_t family, uint32_t member, uint32_t size) {
    return static_cast<uint64_t>(family) << 44 | static_cast<uint64_t>(member) << 12 | size;
}

// True for a page of the atlas: its colours have their opacity multiplied in.
bool Owns(const Texture* texture);

// Grows when it was emptied: what was drawn from it before is worthless.
uint32_t Version();
// Empties it if something didn't fit since the last call, and answers whether it did.
bool MakeRoom();
void Clear();
}  // namespace Atlas
