#pragma once

#include "engine/interface/part.h"

// Something to see, tinted, that stops touches unless told otherwise.
class Graphic : public InterfacePart {
public:
    const glm::vec4& Color() const { return m_color; }
    void SetColor(const glm::vec4& color) { m_color = color; }
    float Opacity() const { return m_color.a; }
    void SetOpacity(float opacity) { m_color.a = opacity; }

    void SetStopsTouch(bool stops) { m_touch = stops; }

    bool TakesTouch(glm::vec2 at, const Area& own) const override { return m_touch && own.Contains(at); }
    // What is vivid keeps its colours on a button that waits: padlocks, badges.
    void Enter(Brush::Context& context, const Area&) const override { context.muted &= !m_vivid; }
    FIELDS(m_color, m_touch, m_vivid)

protected:
    glm::vec4 m_color{1};
    bool m_touch = true;
    bool m_vivid = false;
};
