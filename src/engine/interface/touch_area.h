#pragma once

#include "engine/interface/part.h"

// Stops touches without being seen.
class TouchArea : public InterfacePart {
public:
    bool TakesTouch(glm::vec2 at, const Area& own) const override { return own.Contains(at); }
    LOOKS_FOLLOW_FIELDS()
    FIELDS()
};
