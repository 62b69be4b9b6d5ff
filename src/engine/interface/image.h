#pragma once

#include "engine/interface/graphic.h"
#include "engine/interface/sprite.h"
#include "engine/resources.h"

// A sprite, whole, in nine slices that keep its rim, or filled in part.
class Image : public Graphic {
public:
    enum class Fill : uint8_t { None, Right, Left, Up, Down, Clockwise, CounterClockwise };

    const Sprite* ItsSprite() const { return m_sprite; }
    void SetSprite(const Sprite* sprite) { m_sprite = sprite; }
    virtual void SetSpriteColor(const glm::vec4& color) { SetColor(color); }

    // How much of it shows, from 0 to 1, growing the way that SetFillMethod says (to the right when nothing was said).
    float FillAmount() const { return m_fill; }
    void SetFillAmount(float share);

    void Draw(Brush& brush, const Area& own) const override;
    glm::vec2 ContentSize(float width) const override;
    bool HasContent() const override { return m_sprite != nullptr; }
    LOOKS_FOLLOW_FIELDS()
    FIELDS_AFTER(Graphic, m_sprite, m_slices, m_sliceScale, m_fill, m_fillMethod, m_keepShape, m_covers, m_radius)

protected:
    // The part of a rectangle that is filled, of those that keep their rim: gauges.
    Area Filled(const Area& own) const;
    void DrawSprite(Brush& brush, const Area& own) const;

    const Sprite* m_sprite = nullptr;
    glm::vec4 m_slices{0};  // left, top, right, bottom in pixels of the sprite: what stays in nine slices
    float m_sliceScale = 1;
    float m_fill = 1;
    Fill m_fillMethod = Fill::None;
    bool m_keepShape = true;  // fits into its rectangle undistorted
    bool m_covers = false;    // fills its rectangle undistorted; what is too much is cut off
    float m_radius = 0;       // rounds the corners off
};
