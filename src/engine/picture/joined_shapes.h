#pragma once

#include <cstdint>

#include "engine/component.h"

// Draws the shapes of its object's children as one for as long as they rest. For houses of several parts that can be
// switched on and off and moved by clips: without a graphics card, each shape less spares up to a tenth of a
// millisecond.
class JoinedShapes : public Component {
public:
    void OnLateFrame() override;
    void OnDisable() override;

private:
    void Join();
    void Separate();

    uint64_t m_shown = 0;  // which children, a bit for each
    int m_frames = 0;      // that they have rested
};
