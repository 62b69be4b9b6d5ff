#pragma once

#include "engine/interface/graphic.h"
#include "engine/picture/texture.h"
#include "engine/resources.h"

// Any texture as it is: a photo, or what a camera sees. It isn't kept alive by this.
class RawImage : public Graphic {
public:
    void SetTexture(const Texture* texture) { m_texture = texture; }

    void Draw(Brush& brush, const Area& own) const override;
    glm::vec2 ContentSize(float width) const override;
    LOOKS_FOLLOW_FIELDS()
    FIELDS_AFTER(Graphic, m_texture, m_part, m_radius, m_covers)

private:
    const Texture* m_texture = nullptr;
    glm::vec4 m_part{0, 0, 1, 1};  // that shows: lower left corner and size
    float m_radius = 0;
    bool m_covers = false;  // keeps its shape, and loses what sticks out on two sides
};
