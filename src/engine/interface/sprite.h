#pragma once

#include "engine/interface/atlas.h"
#include "engine/picture/pixels.h"

// A picture of the interface: the resource of any PNG, "Sprites/Heart". It is drawn from the atlas, halved as often as
// its size on the screen asks for.
struct Sprite {
    Pixels pixels;
    uint32_t number = 0;  // its name in the atlas

    explicit Sprite(Pixels pixels);
    glm::vec2 Size() const { return pixels.size; }

    // For drawing it at that share of its size (in pixels of the screen).
    const Atlas::Entry& At(float scale) const;
};
