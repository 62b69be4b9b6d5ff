#pragma once

#include <span>

#include <glm/glm.hpp>

#include "engine/picture/particle_system.h"

// Draws particles on the graphics card: small pictures that face the viewer, many in one call.
namespace ParticlePainter {
struct Sprite {
    glm::vec4 place;  // and size
    glm::vec4 colour;
    float turn;
};
// With the shader in use.
void Draw(std::span<const Sprite> sprites);

// Those of one shape flat over the picture, in its pixels and in the colours of their template.
void DrawOverPicture(ParticleSystem::Shape shape, std::span<const Sprite> sprites);
}  // namespace ParticlePainter
