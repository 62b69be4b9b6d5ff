#pragma once

#include "facilities/working_facility.h"
#include "workers/aquarium_worker.h"

class Aquarium : public WorkingFacility<AquariumWorker> {
public:
    void Play() override;
    // Has a resident show what a skin with a pattern is.
    void StartSpecialSkinGuide();

    Ref<ClipPlayer> m_pump;

    FIELDS_AFTER(FacilitiesBase, m_pump)
};
