#pragma once

#include "workers/aquarium_worker.h"
#include "workers/working_facility.h"

class Aquarium : public WorkingFacility<AquariumWorker> {
public:
    void Play() override;
    // Has a resident show what a skin with a pattern is.
    void StartSpecialSkinGuide();

    Ref<ClipPlayer> m_pump;

    FIELDS_AFTER(FacilitiesBase, m_pump)
};
