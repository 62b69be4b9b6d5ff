#pragma once

#include "engine/interface/part.h"

// Stops touches without being seen; `reach` makes it larger than its rectangle, for small buttons under large fingers.
class TouchArea : public InterfacePart {
public:
    bool TakesTouch(glm::vec2 at, const Area& own) const override { return own.Grown(m_reach).Contains(at); }
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_reach)

private:
    float m_reach = 0;
};
