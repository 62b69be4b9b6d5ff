#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/interface/area.h"

class Texture;

// A corner of something drawn. Everything is a quad, perhaps textured, whose coverage is a rounded rectangle in its own
// space: sprites and glyphs simply lie far inside of theirs.
struct DrawVertex {
    glm::vec2 position;  // on the canvas
    glm::vec2 texture;   // 0 to 1, v down
    glm::u8vec4 colour;  // opacity not multiplied in
    glm::vec2 local;     // from the middle of the rounded rectangle
    glm::vec2 half;      // its half size
    float radius;        // of its corners
    float softness;      // width of its rim, from full to nothing
    glm::vec2 ring;      // it covers distances from ring.x - ring.y to ring.x + ring.y of its outline (inside < 0)
};

// Areas, with a box around each 16 that came one after another, around each 16 such boxes, and so on. What is drawn in
// a row lies close together, so hardly any have to be looked at.
class AreaPile {
public:
    void Clear();
    void Add(const Area& area);
    bool Touches(const Area& area) const;

private:
    static constexpr size_t Group = 16;
    bool Touches(const Area& area, size_t level, size_t place) const;

    std::vector<std::vector<Area>> m_levels;  // the areas themselves, the boxes around them, …; the last holds one
    size_t m_height = 0;                      // levels in use; the others are kept for their memory
};

// The triangles of a canvas, ready for the graphics card, kept as long as the canvas looks the same. What has the same
// texture (or none, which is faster), and a shape or none, is drawn in one call, unless something else lies between.
class DrawList {
public:
    struct Part {
        const Texture* texture;
        bool isShaped;
        uint32_t first;
        uint32_t count;
    };

    void Clear();
    // The four corners go round; what lies outside the clip is cut off. Without a shape it covers all of the quad.
    void Add(const Texture* texture, const std::array<DrawVertex, 4>& corners, const Area& clip, bool isShaped = false);
    // Puts the parts together when all is there.
    void Close();

    const std::vector<DrawVertex>& Vertices() const { return m_vertices; }
    const std::vector<uint32_t>& Indices() const { return m_indices; }
    const std::vector<Part>& Parts() const { return m_parts; }
    uint32_t Version() const { return m_version; }  // grows with each Clear
    // The largest plain part through which nothing below can be seen.
    const Area& Opaque() const { return m_opaque; }
    // What it costs to draw without a graphics card: about the area that plain parts would have for the same.
    float Work() const { return m_work; }

private:
    struct Layer {
        const Texture* texture = nullptr;
        bool isShaped = false;
        AreaPile quads;
        std::vector<uint32_t> indices;
    };
    Layer& LayerFor(const Texture* texture, bool isShaped, const Area& quad);

    std::vector<DrawVertex> m_vertices;
    std::vector<uint32_t> m_indices;
    std::vector<Part> m_parts;
    std::vector<Layer> m_layers;  // kept for their memory; m_layerCount are in use
    size_t m_layerCount = 0;
    uint32_t m_version = 0;
    Area m_opaque;
    float m_work = 0;
};
