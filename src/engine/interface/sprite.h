#pragma once

#include <memory>

#include "engine/interface/atlas.h"
#include "engine/picture/pixels.h"

// A picture of the interface: the resource of any PNG, "Sprites/Heart". It is drawn from the atlas, halved as often as
// its size on the screen asks for.
class Sprite {
public:
    class File;
    explicit Sprite(std::shared_ptr<File> file);
    glm::vec2 Size() const;
    // Decoding takes longer than the rest of a screen, so other threads do it. This waits for them.
    const Pixels& Colours() const;

    // For drawing it at that share of its size (in pixels of the screen).
    const Atlas::Entry& At(float scale) const;

private:
    std::shared_ptr<File> m_file;
    uint32_t m_number = 0;  // its name in the atlas
};
