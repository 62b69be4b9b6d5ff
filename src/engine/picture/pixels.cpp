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
    stbi_uc* data =
        stbi_load_from_memory(file.data(), static_cast<int>(file.size()), &pixels.size.x, &pixels.size.y, &channels, 4);
    if (!data) return std::nullopt;
    pixels.colours.resize(static_cast<size_t>(pixels.size.x) * pixels.size.y);
    std::memcpy(pixels.colours.data(), data, pixels.colours.size() * 4);
    stbi_image_free(data);
    return pixels;
}

std::vector<uint8_t> Pixels::EncodePng() const {
    std::vector<uint8_t> file;
    const auto append = [](void* context, void* data, int size) {
        const auto* bytes = static_cast<const uint8_t*>(data);
        auto& out = *static_cast<std::vector<uint8_t>*>(context);
        out.insert(out.end(), bytes, bytes + size);
    };
    stbi_write_png_to_func(append, &file, size.x, size.y, 4, colours.data(), size.x * 4);
    return file;
}

bool Pixels::SavePng(const std::filesystem::path& file) const {
    const std::vector<uint8_t> bytes = EncodePng();
    std::ofstream out(file, std::ios::binary);
    out.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return !bytes.empty() && out.flush().good();
}
