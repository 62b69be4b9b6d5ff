/*
 * Keeps a texture together with the framebuffers and renderbuffers needed to draw into it. Prepare
 * comes first and builds them for a size, kind and number of samples. Drawing starts with Begin or
 * BeginWith, and Finish resolves several samples into the texture that Bind and BindForReading
 * give access to.
 */
#include "engine/picture/surface.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"

Surface::~Surface() { Release(); }

void Surface::Release() {
    if (Device::IsOpen()) {
        glDeleteTextures(1, &m_texture);
        glDeleteFramebuffers(1, &m_buffer);
        glDeleteFramebuffers(1, &m_sampledBuffer);
        glDeleteRenderbuffers(1, &m_depth);
        glDeleteRenderbuffers(1, &m_sampledColour);
    }
    // Zeroed even when the device is closed, so that Prepare sees no texture and builds anew. GL
    // ignores zeros when deleting.
    m_texture = m_buffer = m_depth = m_sampledColour = m_sampledBuffer = 0;
}

void Surface::Prepare(glm::ivec2 size, Kind kind, int samples) {
    // When nothing differs, the contents and GL's bindings stay as they are; remaking loses the
    // old contents and leaves other things bound.
    if (m_texture && size == m_size && kind == m_kind && samples == m_samples) return;
    Release();
    m_size = size;
    m_kind = kind;
    m_samples = samples;

    // In the order of Kind, which is the index. Window falls back on RGBA when the extension isn't
    // there.
    const GLenum formats[] = {GL_RGBA8, GL_RGBA8, GL_R8, GL_DEPTH_COMPONENT16};
    glGenTextures(1, &m_texture);
    glBindTexture(GL_TEXTURE_2D, m_texture);
    if (kind == Kind::Window && epoxy_has_gl_extension("GL_EXT_texture_format_BGRA8888"))
        glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, size.x, size.y, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
    else
        glTexStorage2D(GL_TEXTURE_2D, 1, formats[static_cast<int>(kind)], size.x, size.y);
    // By default GL expects smaller levels when it shrinks a texture, and there is just one here.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Reading then answers how a given depth compares with the stored one, as sampler2DShadow
    // needs.
    if (kind == Kind::Depth) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);

    glGenFramebuffers(1, &m_buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, m_buffer);
    const GLenum place = kind == Kind::Depth ? GL_DEPTH_ATTACHMENT : GL_COLOR_ATTACHMENT0;
    glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, m_texture, 0);
    if (kind == Kind::Depth) {
        const GLenum none = GL_NONE;
        glDrawBuffers(1, &none);
        glReadBuffer(GL_NONE);
    }
    if (kind != Kind::Colour) return;

    if (samples > 1) {
        glGenFramebuffers(1, &m_sampledBuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, m_sampledBuffer);
        glGenRenderbuffers(1, &m_sampledColour);
        glBindRenderbuffer(GL_RENDERBUFFER, m_sampledColour);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, m_sampledColour);
    }
    glGenRenderbuffers(1, &m_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, m_depth);
    // This goes to the framebuffer bound last: the sampled one if there is one, otherwise the
    // texture's. Its number of samples must match that of the colour, or the framebuffer is
    // incomplete.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH24_STENCIL8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_depth);
}

void Surface::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, m_sampledBuffer ? m_sampledBuffer : m_buffer);
    glViewport(0, 0, m_size.x, m_size.y);
}

void Surface::BindForReading() const { glBindFramebuffer(GL_READ_FRAMEBUFFER, m_buffer); }

// The answer depends on the framebuffer bound for reading, so BindForReading comes first.
uint32_t Surface::ReadingOrder() {
    GLint order = 0;
    glGetIntegerv(GL_IMPLEMENTATION_COLOR_READ_FORMAT, &order);
    return order == GL_BGRA_EXT ? GL_BGRA_EXT : GL_RGBA;
}

void Surface::BeginWith(const Surface& other) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, other.m_buffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_buffer);
    // GL copies depths only with GL_NEAREST and between equal formats.
    glBlitFramebuffer(0, 0, m_size.x, m_size.y, 0, 0, m_size.x, m_size.y, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
    Begin();
}

// With one sample the drawing is in the texture already. Otherwise only colour is resolved, and
// the bindings are left changed, so further drawing needs Begin and glReadPixels needs
// BindForReading.
void Surface::Finish() const {
    if (!m_sampledBuffer) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_sampledBuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_buffer);
    glBlitFramebuffer(0, 0, m_size.x, m_size.y, 0, 0, m_size.x, m_size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

// The unit stays active, so later texture calls apply to it.
void Surface::Bind(int unit) const {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, m_texture);
}
