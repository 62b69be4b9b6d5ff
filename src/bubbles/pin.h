#pragma once

#include <span>

#include "engine/interface/world_anchor.h"

// The round part of a bubble, which floats among many others. The PinBoard of its canvas sees to it that they stand
// side by side, and that from afar only those show that matter. On a canvas without one each stands where it belongs.
class Pin : public Component {
public:
    // Off while another one stands for it.
    void SetShown(bool shown) { m_isShown = shown; }
    void SetSize(float size) { m_size = size; }
    // Goes on from where the other one is, and glides to its own place.
    void ComeFrom(const Pin& other);

    // Those that are switched on.
    static std::span<Pin* const> All();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    FIELDS(m_radius, m_height, m_range, m_stays)

protected:
    const WorldAnchor* Anchor() const { return m_anchor.Get(); }

private:
    friend class PinBoard;

    float m_radius = 64;   // in units of the canvas, as it looks from nearby
    float m_height = 90;   // of its middle, above the place that the bubble points to
    float m_range = 0;     // from farther away it isn't shown; 0: it always is
    bool m_stays = false;  // the others make room for it

    Ref<WorldAnchor> m_anchor;
    bool m_isShown = true;
    float m_size = 1;
    bool m_isNew = true;  // it needn't fade
    bool m_isNear = false;
    glm::vec2 m_target{0};  // the place that the bubble points to, in pixels
    glm::vec2 m_aside{0};   // where there is room for it, from there, and in its own radii
};
