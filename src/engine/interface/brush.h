#pragma once

#include <array>
#include <cstdint>

#include "engine/interface/area.h"

class DrawList;
class Texture;
class TextLayout;
class Sprite;

enum class Corners : uint8_t { All, Top, Bottom, Left, Right, None };

// A rounded rectangle with all that makes it look touchable. Lengths are units of the canvas; a colour without opacity
// leaves its part out.
struct RoundedLook {
    glm::vec4 top{1};
    glm::vec4 bottom{1};
    float radius = 0;
    Corners corners = Corners::All;
    float border = 0;  // drawn inside
    glm::vec4 borderColor{0};
    float edge = 0;  // the thickness that shows below
    glm::vec4 edgeColor{0};
    float shadow = 0;  // how far it blurs, or the rim of a hole
    glm::vec2 shadowOffset{0};
    glm::vec4 shadowColor{0};
    float glow = 0;  // a bright rim around it, and a wider halo
    glm::vec4 glowColor{0};
    bool hole = false;  // covers everything around the rectangle but itself
};

// What graphics are drawn with. It knows where the present object lies, how opaque it is and what may be seen of it.
class Brush {
public:
    Brush(DrawList& list, float pixelsPerUnit) : m_list(list), m_pixelsPerUnit(pixelsPerUnit) {}

    struct Context {
        Placement placement{1};
        Area clip = Area::Everywhere();
        float opacity = 1;
        float sunk = 0;            // how far a finger presses it down, 0 to 1
        bool muted = false;        // pale as sand: belongs to a button that waits, or cannot be used now
        bool interactable = true;  // controls answer touches
        bool stopsTouch = true;    // touches do not pass through
        bool operator==(const Context&) const = default;
    };
    Context context;

    void Rounded(const Area& area, const RoundedLook& look);
    // A part of a texture (v runs down), with rounded corners if asked for.
    void Picture(const Area& area, const Texture* texture, glm::vec2 from, glm::vec2 to, const glm::vec4& colour,
                 float radius = 0);
    void Draw(const Area& area, const Sprite& sprite, const glm::vec4& colour, float radius = 0);
    // The border (left, top, right, bottom, in pixels of the sprite) keeps its width times the scale.
    void NineSlice(const Area& area, const Sprite& sprite, const glm::vec4& border, const glm::vec4& colour,
                   float scale);
    // Only the part of the sprite from (0, 0), its lower left, to (1, 1) that is given.
    void DrawPart(const Area& area, const Sprite& sprite, const Area& part, const glm::vec4& colour);
    // The circle sector of the sprite that a clock's hand passes from `start` (turns, 0 is right) over `share` turns.
    void DrawSector(const Area& area, const Sprite& sprite, float start, float share, const glm::vec4& colour);
    // Lines are set between left (0) and right (1) of the width.
    void Text(glm::vec2 topLeft, float width, float align, const TextLayout& layout, const glm::vec4& colour);

private:
    // What of a quad is seen: distances to the outline of a rounded rectangle from ring.x - ring.y to ring.x + ring.y
    // (inside they are below 0). By default all of it. Wide is beyond any distance, yet small enough for exact sums.
    static constexpr float Wide = 10000;
    struct Coverage {
        glm::vec2 centre{0};
        glm::vec2 half{Wide / 2};
        float radius = 0;
        float softness = 1;
        glm::vec2 ring{-Wide, Wide};
        bool isWhole = true;
        bool IsFilled() const { return ring.x - ring.y <= -Wide; }  // also far inside
    };
    // What lies so far inside that it is covered all over, or not at all.
    static Area EvenPart(const Coverage& coverage);
    static constexpr float LeastEvenPart = 8000;  // pixels; for less it isn't worth four quads more
    void Quad(const Texture* texture, const std::array<glm::vec2, 4>& corners, const std::array<glm::vec2, 4>& uvs,
              const glm::vec4& top, const glm::vec4& bottom, const Coverage& coverage);
    void Shape(const Area& quad, const Coverage& coverage, const glm::vec4& top, const glm::vec4& bottom);
    // The same without what lies in a hollow that something else covers.
    void ShapeAround(const Area& quad, const Area& hollow, const Coverage& coverage, const glm::vec4& colour);
    // What a rounded rectangle is made of. It is `area`, and `round` goes on beyond it where corners are square.
    static Coverage Cover(const Area& shape, const RoundedLook& look, float radius, float softness);
    void GlowAround(const Area& area, const Area& round, const RoundedLook& look, float edge);
    void ShadowOf(const Area& area, const Area& round, const RoundedLook& look);
    void EdgeBelow(const Area& area, const Area& round, const RoundedLook& look, float edge);
    glm::u8vec4 Colour(const glm::vec4& colour) const;
    float Pixel() const;  // in units of the present object

    DrawList& m_list;
    float m_pixelsPerUnit;
};
