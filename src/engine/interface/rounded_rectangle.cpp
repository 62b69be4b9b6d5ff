/*
 * Draws a rounded shape with its border, edge, shadow and glow in one call to the brush, and a
 * sprite on top. As a gauge it takes two: the track with all the decoration, then the filled part
 * without it. Every colour is faded by the opacity of m_color, so that alone fades the whole.
 */
#include "engine/interface/rounded_rectangle.h"

REGISTER_COMPONENT(RoundedRectangle);

void RoundedRectangle::Draw(Brush& brush, const Area& own) const {
    const auto faded = [&](glm::vec4 color) {
        color.a *= m_color.a;
        return color;
    };
    RoundedLook look{m_color,
                     m_bottomColor.a > 0 ? faded(m_bottomColor) : m_color,
                     m_radius,
                     m_corners,
                     m_border,
                     faded(m_borderColor),
                     m_edge,
                     faded(m_edgeColor),
                     m_shadow,
                     m_shadowOffset,
                     faded(m_shadowColor),
                     brush.context.muted ? 0 : std::max(m_glow, m_heldGlow * brush.context.sunk),
                     faded(m_glowColor),
                     m_hole};
    Area filled = own;
    if (m_fillMethod != Fill::None) {
        RoundedLook track = look;
        track.top = track.bottom = faded(m_trackColor);
        brush.Rounded(own, track);
        // The track has drawn these already; the filled part would show them twice.
        look.edge = look.shadow = look.border = look.glow = 0;
        look.edgeColor = look.shadowColor = look.borderColor = glm::vec4(0);
        // Never narrower than it is round.
        filled = Filled(own);
        // A gauge of 200 by 20 with radius 50 can only be rounded by 10, so a fill of 10 units is
        // widened to 20.
        const glm::vec2 least =
            glm::min(own.Size(), glm::vec2(2 * std::min(m_radius, std::min(own.Size().x, own.Size().y) / 2)));
        if (m_fillMethod == Fill::Right) filled.max.x = std::max(filled.max.x, own.min.x + least.x);
        if (m_fillMethod == Fill::Left) filled.min.x = std::min(filled.min.x, own.max.x - least.x);
        if (m_fillMethod == Fill::Up) filled.max.y = std::max(filled.max.y, own.min.y + least.y);
        if (m_fillMethod == Fill::Down) filled.min.y = std::min(filled.min.y, own.max.y - least.y);
    }
    // The least size above doesn't look at m_fill, so without this test an empty gauge would still
    // show a round end.
    if (m_fill > 0) brush.Rounded(filled, look);
    if (m_sprite) {
        const glm::vec2 size = own.Size() - 2 * m_inset;
        const glm::vec2 ratio = size / glm::max(m_sprite->Size(), glm::vec2(1));
        // The smaller ratio keeps the sprite's proportions: 20 by 20 in a space of 80 by 40
        // becomes 40 by 40.
        const glm::vec2 half = m_sprite->Size() * std::min(ratio.x, ratio.y) * 0.5f;
        if (half.x > 0) brush.Draw({own.Centre() - half, own.Centre() + half}, *m_sprite, faded(m_spriteColor));
    }
}

// A hole without size lets nothing through.
bool RoundedRectangle::TakesTouch(glm::vec2 at, const Area& own) const {
    return m_touch && (!own.IsEmpty() && own.Contains(at)) != m_hole;
}
