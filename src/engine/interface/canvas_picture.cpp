/*
 * Keeps a finished canvas as a texture and shows it with a few rectangles. The constructor does
 * all the work: it draws off the screen, reads the pixels back, uploads them, and has Cover sort
 * them into empty, opaque and see-through areas. Show then needs only the texture and the corners
 * made there: opaque areas are copied without blending, the others blended, and empty ones cost
 * nothing. The work that Cover adds up lets the caller judge whether the picture pays.
 */
#include "engine/interface/canvas_picture.h"

#include <vector>

#include <epoxy/gl.h>

#include "engine/picture/device.h"
#include "engine/picture/shader.h"
#include "engine/picture/surface.h"

namespace {
// So plain that software draws it in bytes, row by row.
Shader& LayingOver() {
    static Shader shader(R"(
layout(location = 0) in vec2 aPlace;
out vec2 vPlace;
void main() {
    vPlace = aPlace;
    gl_Position = vec4(aPlace * 2.0 - 1.0, 0.0, 1.0);
}
)",
                         R"(
in vec2 vPlace;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = texture(uPicture, vPlace); }
)");
    return shader;
}
}  // namespace

CanvasPicture::CanvasPicture(const std::function<void()>& draw) {
    const glm::ivec2 size = Device::Size();
    // Both are kept: to get their memory from the system takes longer than the rest.
    static Surface& surface = *new Surface;
    // Never destroyed, so nothing of it or the surface is taken down at exit.
    static std::vector<uint32_t>& pixels = *new std::vector<uint32_t>;
    surface.Prepare(size, Surface::Kind::Window);
    surface.Begin();
    // What the canvas leaves untouched stays entirely 0, by which Cover knows an empty square.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    draw();

    // Whenever software shows what it has ever drawn on, it first waits for all that is being drawn. So this is copied.
    pixels.resize(static_cast<size_t>(size.x) * size.y);
    surface.BindForReading();
    // The same order serves for reading and uploading, so the bytes return as they came.
    const GLenum order = Surface::ReadingOrder();
    // A pixel has 4 bytes, so rows are multiples of 4 and lie without gaps, as Cover reckons with.
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, size.x, size.y, order, GL_UNSIGNED_BYTE, pixels.data());
    Device::BeginPicture();

    glGenTextures(1, &m_texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, m_texture);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(order), size.x, size.y, 0, order, GL_UNSIGNED_BYTE,
                 pixels.data());
    // One texel falls on one pixel, so nothing needs mixing. The default would also expect smaller
    // levels, which this texture lacks.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    Cover(pixels, size);
    LayingOver().Use();  // so that it is there, or missed, before the picture is shown
}

CanvasPicture::~CanvasPicture() {
    if (!Device::IsOpen()) return;
    glDeleteTextures(1, &m_texture);
    glDeleteVertexArrays(1, &m_layout);
    glDeleteBuffers(1, &m_buffer);
}

// Finds the squares in which there is something to see, and joins those of a row.
void CanvasPicture::Cover(std::span<const uint32_t> pixels, glm::ivec2 size) {
    constexpr int Square = 64;  // software divides a picture into the same
    enum class Look { Empty, SeenThrough, Opaque };
    // A bit survives in all if every pixel has it, and in any if one has. The top byte is the
    // opacity: 0xFF102030 and 0x80FFFFFF leave 0x80 there, which is not 255, so the square is seen
    // through. Squares at the right and upper edge are cut to the picture.
    const auto lookOf = [&](glm::ivec2 low) {
        const glm::ivec2 high = glm::min(low + Square, size);
        uint32_t all = ~0u, any = 0;
        for (int y = low.y; y < high.y; ++y)
            for (const uint32_t pixel : pixels.subspan(static_cast<size_t>(y) * size.x + low.x, high.x - low.x)) {
                all &= pixel;
                any |= pixel;
            }
        return any == 0 ? Look::Empty : all >> 24 == 255 ? Look::Opaque : Look::SeenThrough;
    };
    std::vector<glm::vec2> opaque, seenThrough;
    // Turns pixels into shares of the picture, from 0 to 1, which serve as place and texture
    // coordinate alike. Six corners make two triangles.
    const auto add = [&](Look look, glm::ivec2 from, glm::ivec2 to) {
        if (look == Look::Empty) return;
        const glm::vec2 low = glm::vec2(from) / glm::vec2(size), high = glm::vec2(to) / glm::vec2(size);
        std::vector<glm::vec2>& corners = look == Look::Opaque ? opaque : seenThrough;
        corners.insert(corners.end(), {low, {high.x, low.y}, high, low, high, {low.x, high.y}});
        // An opaque pixel counts half and a blended one double: 128 × 64 pixels cost 4096 or
        // 16384.
        m_work += static_cast<float>((to.x - from.x) * (to.y - from.y)) * (look == Look::Opaque ? 0.5f : 2.0f);
    };
    for (int y = 0; y < size.y; y += Square) {
        const int top = std::min(y + Square, size.y);
        Look look = Look::Empty;
        int begin = 0;
        for (int x = 0; x < size.x; x += Square) {
            const Look next = lookOf({x, y});
            // A run goes on while the look stays the same. In a row 256 wide with empty, opaque,
            // opaque and empty squares, the opaque run begins at 64 and is added at 192.
            if (next == look) continue;
            add(look, {begin, y}, {x, top});
            look = next;
            begin = x;
        }
        // The last run of a row meets no change that would add it.
        add(look, {begin, y}, {size.x, top});
    }
    // Counted before the others are appended, since Show splits the buffer here.
    m_opaqueCorners = static_cast<int>(opaque.size());
    opaque.insert(opaque.end(), seenThrough.begin(), seenThrough.end());
    m_corners = static_cast<int>(opaque.size());

    glGenVertexArrays(1, &m_layout);
    glGenBuffers(1, &m_buffer);
    glBindVertexArray(m_layout);
    glBindBuffer(GL_ARRAY_BUFFER, m_buffer);
    // The operand of sizeof is not evaluated, so this holds for an empty list too.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(opaque.size() * sizeof opaque[0]), opaque.data(),
                 GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, false, 0, nullptr);
    glEnableVertexAttribArray(0);
}

void CanvasPicture::Show() const {
    Shader& shader = LayingOver();
    shader.Use();
    shader.Set("uPicture", 0);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, m_texture);
    glBindVertexArray(m_layout);
    // Opaque pixels simply replace what is there, which spares reading it. Blending is on again
    // afterwards, whatever it was before.
    glDisable(GL_BLEND);
    glDrawArrays(GL_TRIANGLES, 0, m_opaqueCorners);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, m_opaqueCorners, m_corners - m_opaqueCorners);
}
