/*
 * Draws a sprite into a rectangle in one of several ways, chosen by the fields. Slices come first:
 * they stretch the sprite over the filled part of the rectangle and ignore shape, covering and
 * radius. Otherwise the sprite is fitted or made to cover, and a covering one ignores the fill.
 * What remains is cut by the fill method, in shares of the fitted area.
 */
#include "engine/interface/image.h"

#include "engine/interface/rect.h"
#include "engine/interface/sprite.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Image);

void Image::SetFillAmount(float share) {
    m_fill = share > 0 ? std::min(share, 1.0f) : 0;  // also what is no number
    if (m_fillMethod == Fill::None) m_fillMethod = Fill::Right;
}

glm::vec2 Image::ContentSize(float) const { return m_sprite ? m_sprite->Size() : glm::vec2(-1); }

// Shrinks the rectangle instead of cutting the picture, so a gauge keeps its rim at both ends.
// From x 100 to 300 with a share of 0.25, Right ends at 150 and Left begins at 250. The round
// methods leave it whole.
Area Image::Filled(const Area& own) const {
    const float share = std::clamp(m_fill, 0.0f, 1.0f);
    Area area = own;
    if (m_fillMethod == Fill::Right) area.max.x = glm::mix(own.min.x, own.max.x, share);
    if (m_fillMethod == Fill::Left) area.min.x = glm::mix(own.max.x, own.min.x, share);
    if (m_fillMethod == Fill::Up) area.max.y = glm::mix(own.min.y, own.max.y, share);
    if (m_fillMethod == Fill::Down) area.min.y = glm::mix(own.max.y, own.min.y, share);
    return area;
}

void Image::Draw(Brush& brush, const Area& own) const {
    if (m_sprite) DrawSprite(brush, own);
}

void Image::DrawSprite(Brush& brush, const Area& own) const {
    if (own.IsEmpty()) return;
    if (m_slices != glm::vec4(0)) {
        if (const Area filled = Filled(own); !filled.IsEmpty())
            brush.NineSlice(filled, *m_sprite, m_slices, m_color, m_sliceScale);
        return;
    }
    const glm::vec2 ratio = own.Size() / glm::max(m_sprite->Size(), glm::vec2(1));
    Area area = own;
    if (m_keepShape || m_covers) {
        // A sprite of 100 by 50 in a square of 200 has the ratios 2 and 4: fitted it becomes 200
        // by 100, covering 400 by 200.
        const float scale = m_covers ? std::max(ratio.x, ratio.y) : std::min(ratio.x, ratio.y);
        const glm::vec2 half = m_sprite->Size() * scale * 0.5f;
        area = {own.Centre() - half, own.Centre() + half};
    }
    if (m_covers) {
        // The area is now larger than the rectangle. With 400 by 200 over 200 by 200, the part
        // runs from 0.25 to 0.75 across and is whole in height.
        const glm::vec2 half = own.Size() / area.Size() * 0.5f;
        brush.DrawPart(area, *m_sprite, {0.5f - half, 0.5f + half}, m_color);
        return;
    }
    const float share = std::clamp(m_fill, 0.0f, 1.0f);
    switch (m_fillMethod) {
    case Fill::None:
        brush.Draw(area, *m_sprite, m_color, m_radius);
        break;
    case Fill::Right:
        brush.DrawPart(area, *m_sprite, {{0, 0}, {share, 1}}, m_color);
        break;
    case Fill::Left:
        brush.DrawPart(area, *m_sprite, {{1 - share, 0}, {1, 1}}, m_color);
        break;
    case Fill::Up:
        brush.DrawPart(area, *m_sprite, {{0, 0}, {1, share}}, m_color);
        break;
    case Fill::Down:
        brush.DrawPart(area, *m_sprite, {{0, 1 - share}, {1, 1}}, m_color);
        break;
    // Both begin at the top.
    case Fill::Clockwise:
        // The sector has to end at the top, so its start moves back as the share grows: a share of
        // 0.25 starts at 0.
        brush.DrawSector(area, *m_sprite, 0.25f - share, share, m_color);
        break;
    case Fill::CounterClockwise:
        brush.DrawSector(area, *m_sprite, 0.25f, share, m_color);
        break;
    }
}
