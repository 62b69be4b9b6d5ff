/*
 * Turns PNG and JPEG bytes into pixels and back by way of the stb libraries, which are compiled
 * into this source as static functions. Their file access is switched off, so all of it passes
 * through memory, and SavePng writes the encoded bytes itself. Halved makes a smaller picture
 * without letting the colour of transparent pixels show.
 */
#include "engine/picture/pixels.h"

#include <fstream>

#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STB_IMAGE_WRITE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STBI_WRITE_NO_STDIO
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#pragma clang diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

std::optional<Pixels> Pixels::Decode(std::span<const uint8_t> file) {
    Pixels pixels;
    int channels = 0;
    // The last argument asks for four channels whatever the file has; without opacity in the file
    // it becomes 255. That is why four bytes a pixel can be copied below, before stb's own memory
    // is given back.
    stbi_uc* data =
        stbi_load_from_memory(file.data(), static_cast<int>(file.size()), &pixels.size.x, &pixels.size.y, &channels, 4);
    if (!data) return std::nullopt;
    pixels.colours.resize(static_cast<size_t>(pixels.size.x) * pixels.size.y);
    std::memcpy(pixels.colours.data(), data, pixels.colours.size() * 4);
    stbi_image_free(data);
    return pixels;
}

std::optional<glm::ivec2> Pixels::SizeOf(std::span<const uint8_t> file) {
    glm::ivec2 size;
    int channels = 0;
    // Reads the header only, so a damaged file may have a size here and still fail in Decode.
    const bool isPicture =
        stbi_info_from_memory(file.data(), static_cast<int>(file.size()), &size.x, &size.y, &channels);
    return isPicture ? std::optional(size) : std::nullopt;
}

// The encoders may call this many times with a piece each; file is the vector passed to them as
// context.
static void Append(void* file, void* data, int size) {
    const auto* bytes = static_cast<const uint8_t*>(data);
    auto& out = *static_cast<std::vector<uint8_t>*>(file);
    out.insert(out.end(), bytes, bytes + size);
}

std::vector<uint8_t> Pixels::EncodePng() const {
    std::vector<uint8_t> file;
    // The last argument is the bytes from one row to the next. If encoding fails, the vector stays
    // empty, which SavePng reports as a failure.
    stbi_write_png_to_func(Append, &file, size.x, size.y, 4, colours.data(), size.x * 4);
    return file;
}

std::vector<uint8_t> Pixels::EncodeJpeg() const {
    constexpr int Quality = 92;
    std::vector<uint8_t> file;
    stbi_write_jpg_to_func(Append, &file, size.x, size.y, 4, colours.data(), Quality);
    return file;
}

bool Pixels::SavePng(const std::filesystem::path& file) const {
    const std::vector<uint8_t> bytes = EncodePng();
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    // Flushing first brings out errors, such as a full disk, that the stream's buffer would still
    // hide.
    return !bytes.empty() && out.flush().good();
}

Pixels Pixels::Halved() const {
    // Rounds up, so 5 by 3 becomes 3 by 2 and a side of 1 stays 1.
    Pixels half{(size + 1) / 2, {}};
    half.colours.reserve(static_cast<size_t>(half.size.x) * half.size.y);
    for (int y = 0; y < half.size.y; ++y)
        for (int x = 0; x < half.size.x; ++x) {
            glm::vec4 sum(0);  // a colour counts as much as it is opaque
            for (const glm::ivec2 at : {glm::ivec2(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
                // At an odd edge the last row or column counts twice instead of reading past the
                // end.
                const glm::ivec2 p = glm::min(glm::ivec2(x, y) * 2 + at, size - 1);
                const glm::vec4 c(At(p.x, p.y));
                sum += glm::vec4(glm::vec3(c) * c.a, c.a);
            }
            // One opaque red pixel among three clear ones stays full red with an opacity of 255 /
            // 4, rounded to 64. Four clear ones would divide by zero, so they become black. The
            // 0.5 below rounds, as the conversion to bytes cuts off.
            const glm::vec3 colour = sum.a > 0 ? glm::vec3(sum) / sum.a : glm::vec3(0);
            half.colours.emplace_back(glm::vec4(colour, sum.a / 4) + 0.5f);
        }
    return half;
}
