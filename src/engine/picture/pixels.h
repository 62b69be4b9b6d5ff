#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

#include <glm/glm.hpp>

// A picture in memory: 8-bit red, green, blue and opacity (not multiplied in), the top row first.
struct Pixels {
    glm::ivec2 size{0};
    std::vector<glm::u8vec4> colours;

    // Reads a PNG or JPEG; none when the bytes are neither.
    static std::optional<Pixels> Decode(std::span<const uint8_t> file);
    // How large such a picture is, which takes no time.
    static std::optional<glm::ivec2> SizeOf(std::span<const uint8_t> file);
    std::vector<uint8_t> EncodePng() const;
    std::vector<uint8_t> EncodeJpeg() const;  // without opacity
    bool SavePng(const std::filesystem::path& file) const;

    // Half as large.
    Pixels Halved() const;

    glm::u8vec4 At(int x, int y) const { return colours[static_cast<size_t>(y) * size.x + x]; }
};
