#pragma once

#include "engine/interface/part.h"

// The opacity of its object and all below it, and whether they take touches. Invisible things take none, though they
// still stop them from reaching what lies behind.
class OpacityGroup : public InterfacePart {
public:
    float Opacity() const { return m_opacity; }
    void SetOpacity(float opacity) { m_opacity = glm::clamp(opacity, 0.0f, 1.0f); }
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable) { m_interactable = interactable; }
    // Whether touches stop here at all.
    void SetStopsTouch(bool stops) { m_touch = stops; }
    // As if it weren't there, whatever animates the opacity meanwhile.
    void SetHidden(bool hidden) { m_hidden = hidden; }
    bool IsHidden() const { return m_hidden; }

    void Enter(Brush::Context& context, const Area&) const override {
        context.opacity *= glm::clamp(m_opacity, 0.0f, 1.0f);
        context.interactable &= m_interactable && m_opacity > 0;
        context.stopsTouch &= m_touch;
        if (m_hidden) context.opacity = 0, context.interactable = context.stopsTouch = false;
    }
    LOOKS_FOLLOW_FIELDS(m_hidden)
    FIELDS(m_opacity, m_interactable, m_touch)

private:
    float m_opacity = 1;
    bool m_interactable = true;
    bool m_touch = true;
    bool m_hidden = false;
};
