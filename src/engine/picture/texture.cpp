/*
 * Keeps a picture's pixels in memory and copies them to OpenGL only when its handle is asked for.
 * Row() widens one range of stale rows, Update() writes through Row(), and Handle() uploads that
 * range and empties it, so many changes between two draws cost one upload. Equal ends mean that
 * nothing waits.
 */
#include "engine/picture/texture.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"
#include "engine/picture/pixels.h"
#include "engine/resources.h"

[[maybe_unused]] static const bool s_loads = Resources::AddLoader<Texture>(
    {".png", ".jpg"},
    [](Resources::File& file) -> std::unique_ptr<Texture> {
        const auto pixels = Pixels::Decode({reinterpret_cast<const uint8_t*>(file.bytes.data()), file.bytes.size()});
        return pixels ? std::make_unique<Texture>(*pixels) : nullptr;
    },
    Resources::Thread::Any);

Texture::Texture(glm::ivec2 size, Format format)
    : m_size(size), m_format(format),
      m_bytes(static_cast<uint8_t*>(std::calloc(static_cast<size_t>(size.x) * size.y, BytesPerPixel()))),
      m_staleBottom(size.y) {
    if (!m_bytes) throw std::bad_alloc();
}

// This copy bypasses Row(), which works because the other constructor has already marked all rows
// stale. There must be no more than size.x * size.y colours.
Texture::Texture(const Pixels& pixels) : Texture(pixels.size, Format::Colour) {
    std::memcpy(m_bytes.get(), pixels.colours.data(), pixels.colours.size() * sizeof pixels.colours[0]);
}

Texture::~Texture() {
    if (m_handle && Device::IsOpen()) glDeleteTextures(1, &m_handle);
}

void Texture::Update(glm::ivec2 corner, glm::ivec2 size, std::span<const uint8_t> bytes) {
    const size_t row = static_cast<size_t>(size.x) * BytesPerPixel();
    // The first call of Row() checks the other three edges, so a rectangle that doesn't fit throws
    // before a byte is copied.
    if (corner.y + size.y > m_size.y || bytes.size() < row * size.y)
        throw std::out_of_range("Texture::Update reaches beyond the texture");
    for (int y = 0; y < size.y; ++y) std::memcpy(Row(corner + glm::ivec2(0, y), size.x), &bytes[y * row], row);
}

// The row counts as stale from this call on, so the caller has to finish writing before the next
// Handle() or Bind().
uint8_t* Texture::Row(glm::ivec2 first, int count) {
    if (first.x < 0 || first.y < 0 || first.x + count > m_size.x || first.y >= m_size.y)
        throw std::out_of_range("Texture::Row reaches beyond the texture");
    // An empty range is replaced, since widening it would start from row 0. Rows 5 and then 9 give
    // 5 to 10, and 6 to 8 are uploaded with them.
    const bool clean = m_staleTop == m_staleBottom;
    m_staleTop = clean ? first.y : std::min(m_staleTop, first.y);
    m_staleBottom = clean ? first.y + 1 : std::max(m_staleBottom, first.y + 1);
    return &m_bytes[(static_cast<size_t>(first.y) * m_size.x + first.x) * BytesPerPixel()];
}

void Texture::Bind(int unit) const {
    const uint32_t handle = Handle();
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, handle);
}

uint32_t Texture::Handle() const {
    if (m_handle && m_staleTop == m_staleBottom) return m_handle;
    const GLenum layout = m_format == Format::Colour ? GL_RGBA : GL_RED;
    // Rows lie without gaps. By default OpenGL would round each up to four bytes, and read an
    // Opacity texture 5 wide in steps of 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (!m_handle) {
        glGenTextures(1, &m_handle);
        glBindTexture(GL_TEXTURE_2D, m_handle);
        glTexStorage2D(GL_TEXTURE_2D, 1, m_format == Format::Colour ? GL_RGBA8 : GL_R8, m_size.x, m_size.y);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    glBindTexture(GL_TEXTURE_2D, m_handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, m_staleTop, m_size.x, m_staleBottom - m_staleTop, layout, GL_UNSIGNED_BYTE,
                    &m_bytes[static_cast<size_t>(m_staleTop) * m_size.x * BytesPerPixel()]);
    m_staleTop = m_staleBottom = 0;
    return m_handle;
}
