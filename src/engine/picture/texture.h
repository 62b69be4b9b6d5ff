#pragma once

#include <cstdint>
#include <cstdlib>
#include <memory>
#include <span>

#include <glm/glm.hpp>

struct Pixels;

// A picture that the graphics card can draw with. It can be made and changed without a device: pixels wait in memory
// and are handed over when it is first drawn. Its first row is the top one, at texture coordinate v = 0.
class Texture {
public:
    enum class Format { Colour, Opacity };  // four bytes a pixel, or one (glyphs)

    explicit Texture(const Pixels& pixels);
    // Empty: all bytes 0.
    Texture(glm::ivec2 size, Format format);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    const glm::ivec2& Size() const { return m_size; }

    // Changes a rectangle, rows from its top down, without gaps.
    void Update(glm::ivec2 corner, glm::ivec2 size, std::span<const uint8_t> bytes);
    // The same for so many pixels of one row, which the caller writes.
    uint8_t* Row(glm::ivec2 first, int count);

    // Makes it the picture of a texture unit, for the Shader in use. Needs an open Device.
    void Bind(int unit = 0) const;
    // The device's name for it. Needs an open Device.
    uint32_t Handle() const;

private:
    int BytesPerPixel() const { return m_format == Format::Colour ? 4 : 1; }

    glm::ivec2 m_size;
    Format m_format;
    struct Free {
        void operator()(uint8_t* bytes) const { std::free(bytes); }
    };
    // All of it, since glyphs are added again and again. A large empty one costs nothing until it is written to.
    std::unique_ptr<uint8_t[], Free> m_bytes;
    mutable int m_staleTop = 0;  // the rows that the device hasn't seen yet
    mutable int m_staleBottom = 0;
    mutable uint32_t m_handle = 0;
};
