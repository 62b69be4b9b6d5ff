#pragma once

#include <cstdint>

#include <glm/glm.hpp>

// Something off the screen to draw on, with depth and stencil. Edges are smoothed when it has several samples.
class Surface {
public:
    enum class Kind {
        Colour,  // with depth
        Window,  // without, and in the order of bytes that windows have: software shows it at twice the speed
        Mask,    // one byte, without
        Depth,   // only that, for shadows to be read from
    };

    Surface() = default;
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    // Makes or remakes it when anything differs.
    void Prepare(glm::ivec2 size, Kind kind, int samples = 1);
    const glm::ivec2& Size() const { return m_size; }

    // Drawing goes here, over its whole area.
    void Begin() const;
    // Takes over the depths of another of the same size, and is drawn on from there.
    void BeginWith(const Surface& other) const;
    // What was drawn is ready to be read.
    void Finish() const;
    void Bind(int unit) const;
    void BindForReading() const;  // by glReadPixels
    // The order of bytes in which what is bound for that is read soonest: GL_BGRA_EXT or GL_RGBA.
    static uint32_t ReadingOrder();

private:
    void Release();

    glm::ivec2 m_size{0};
    Kind m_kind = Kind::Colour;
    int m_samples = 0;
    uint32_t m_texture = 0;
    uint32_t m_buffer = 0;  // draws into the texture
    uint32_t m_depth = 0;
    uint32_t m_sampledColour = 0;  // with several samples: drawn first, then resolved into the texture
    uint32_t m_sampledBuffer = 0;
};
