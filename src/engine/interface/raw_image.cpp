#include "engine/interface/raw_image.h"

#include "engine/picture/texture.h"

REGISTER_COMPONENT(RawImage);

void RawImage::Draw(Brush& brush, const Area& own) const {
    brush.Picture(own, m_texture, {m_part.x, 1 - m_part.y - m_part.w}, {m_part.x + m_part.z, 1 - m_part.y}, m_color,
                  m_radius);
}

glm::vec2 RawImage::ContentSize(float) const { return m_texture ? glm::vec2(m_texture->Size()) : glm::vec2(-1); }
