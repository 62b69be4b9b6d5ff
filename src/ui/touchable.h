#pragma once

#include "engine/interface/graphic.h"

// A place of a screen that takes touches and shows nothing.
class Touchable : public Graphic {
public:
    LOOKS_FOLLOW_FIELDS()
    FIELDS_AFTER(Graphic)
};
