#pragma once

#include "engine/component.h"

// Turns its object's front to whoever looks: a letter reads the same from every side.
class FacesCamera : public Component {
public:
    void OnLateFrame() override;
};
