/*
 * Uploads sprites into one shared buffer and draws a strip of four corners for each of them in a
 * single call. DrawOverPicture first sets a particle shader up for window pixels and then goes
 * through the same Draw, which relies on whatever shader is in use. The buffers are made at the
 * first Draw, so a graphics context has to be current by then.
 */
#include "engine/picture/particle_painter.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"
#include "engine/picture/painter_shaders.h"

namespace {
struct Buffers {
    uint32_t layout = 0;
    uint32_t sprites = 0;

    Buffers() {
        glGenVertexArrays(1, &layout);
        glGenBuffers(1, &sprites);
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, sprites);
        // Attributes 0 and 1 are four floats at bytes 0 and 16, attribute 2 is one float at byte
        // 32: this has to follow the order of Sprite's members. The divisor of 1 moves on once a
        // sprite, not once a corner.
        for (GLuint i = 0; i < 3; ++i) {
            glEnableVertexAttribArray(i);
            glVertexAttribPointer(i, i < 2 ? 4 : 1, GL_FLOAT, GL_FALSE, sizeof(ParticlePainter::Sprite),
                                  reinterpret_cast<const void*>(i * size_t{16}));
            glVertexAttribDivisor(i, 1);
        }
    }
};
}  // namespace

void ParticlePainter::Draw(std::span<const Sprite> sprites) {
    static const Buffers buffers;
    glBindBuffer(GL_ARRAY_BUFFER, buffers.sprites);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(sprites.size_bytes()), sprites.data(), GL_STREAM_DRAW);
    glBindVertexArray(buffers.layout);
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<GLsizei>(sprites.size()));
}

void ParticlePainter::DrawOverPicture(ParticleSystem::Shape shape, std::span<const Sprite> sprites) {
    const glm::vec2 size(Device::Size());
    glm::mat4 toClip(0);
    // Takes pixels 0 to size to -1 to 1: at a width of 800, x = 600 gives 600 * 2 / 800 - 1 = 0.5.
    toClip[0][0] = 2 / size.x;
    toClip[1][1] = 2 / size.y;
    toClip[3] = {-1, -1, 0, 1};
    Shader& shader = PainterShaders::Particles(static_cast<int>(shape));
    shader.Use();
    shader.Set("uToClip", toClip);
    shader.Set("uRight", glm::vec3(1, 0, 0));
    shader.Set("uUp", glm::vec3(0, 1, 0));
    shader.Set("uEye", glm::vec3(0, 0, -1e7f));
    shader.Set("uSunlight", glm::vec3(0));
    shader.Set("uSkylight", glm::vec3(0.88f));  // white stays white
    Draw(sprites);
}
