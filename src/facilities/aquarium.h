#pragma once

#include "facilities/facilities_base.h"

class Aquarium : public FacilitiesBase {
public:
    void Play() override;
    // Has a resident show what a skin with a pattern is.
    void StartSpecialSkinGuide();
};
