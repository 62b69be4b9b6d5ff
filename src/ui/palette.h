#pragma once

#include <cstdint>

#include <glm/glm.hpp>

// The colours of assets/styles/interface.txt that code has to know, written as there, so that a search finds them all.
namespace Palette {
constexpr glm::vec4 Colour(uint32_t rgb) { return glm::vec4(rgb >> 16, rgb >> 8 & 0xff, rgb & 0xff, 0xff) / 255.0f; }
constexpr glm::vec4 Gold = Colour(0xffcf66), GoldenRim = Colour(0xf5b23e), Teal = Colour(0x62c0c7),
                    Red = Colour(0xd1453c), PaleRed = Colour(0xf3cfc6), OnRed = Colour(0xffffff),
                    OnPaleRed = Colour(0x7d3a30);
}  // namespace Palette
