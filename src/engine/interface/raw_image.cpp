/*
 * Draws a part of a texture over the whole rectangle, trimmed evenly on two sides when it covers.
 */
#include "engine/interface/raw_image.h"

#include "engine/picture/texture.h"

REGISTER_COMPONENT(RawImage);

void RawImage::Draw(Brush& brush, const Area& own) const {
    glm::vec2 corner{m_part.x, m_part.y}, size{m_part.z, m_part.w};
    if (m_covers && m_texture && !own.IsEmpty()) {
        // A texture of 200 by 100 in a square gives shown = (0.5, 1), so corner.x moves by 0.25.
        const glm::vec2 scale = own.Size() / (glm::vec2(m_texture->Size()) * size);
        const glm::vec2 shown = size * scale / std::max(scale.x, scale.y);
        corner += (size - shown) * 0.5f;
        size = shown;
    }
    brush.Picture(own, m_texture, {corner.x, 1 - corner.y - size.y}, {corner.x + size.x, 1 - corner.y}, m_color,
                  m_radius);
}

glm::vec2 RawImage::ContentSize(float) const { return m_texture ? glm::vec2(m_texture->Size()) : glm::vec2(-1); }
