#pragma once

#include "engine/component.h"

// On what is mirrored in the glass of a bowl: it fades as the camera comes near, and leaves a close look free.
class GlassGleams : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    float m_opacity = 1;  // of its material
    float m_shown = 1;    // the share of it that one sees now
};
