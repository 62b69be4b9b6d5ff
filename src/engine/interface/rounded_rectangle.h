#pragma once

#include "engine/interface/image.h"

// An image that needs no sprite and is crisp at every size: panels, buttons, gauges, the hole in a cover. Its colour is
// the fill; bottomColor makes it a gradient; edge is the thickness that shows below; shadow blurs; glow shines around
// it. A sprite, if it has one, lies on it. Filled in part, it is a gauge on its track.
class RoundedRectangle : public Image {
public:
    float Radius() const { return m_radius; }
    void SetRadius(float radius) { m_radius = radius; }
    static constexpr float UsualGlow = 10;
    float Glow() const { return m_glow; }
    void SetGlow(float width) { m_glow = width; }
    float Shadow() const { return m_shadow; }
    void SetSpriteColor(const glm::vec4& color) override { m_spriteColor = color; }

    void Draw(Brush& brush, const Area& own) const override;
    bool TakesTouch(glm::vec2 at, const Area& own) const override;
    LOOKS_FOLLOW_FIELDS()
    FIELDS_AFTER(Image, m_bottomColor, m_trackColor, m_corners, m_border, m_borderColor, m_edge, m_edgeColor, m_shadow,
                 m_shadowOffset, m_shadowColor, m_glow, m_heldGlow, m_glowColor, m_hole, m_inset, m_spriteColor)

private:
    glm::vec4 m_bottomColor{0};  // without opacity: the same as the colour
    glm::vec4 m_trackColor{0};   // of what isn't filled
    Corners m_corners = Corners::All;
    float m_border = 0;
    glm::vec4 m_borderColor{0};
    float m_edge = 0;
    glm::vec4 m_edgeColor{0};
    float m_shadow = 0;
    glm::vec2 m_shadowOffset{0};
    glm::vec4 m_shadowColor{0};
    float m_glow = 0;
    float m_heldGlow = 0;  // of a button under a finger
    glm::vec4 m_glowColor{1, 0.863f, 0.447f, 1};
    // Covers the whole canvas but the rectangle, which lets touches through. The rim blurs over the length of `shadow`.
    bool m_hole = false;
    float m_inset = 0;  // between its rim and the sprite
    glm::vec4 m_spriteColor{1};
};
