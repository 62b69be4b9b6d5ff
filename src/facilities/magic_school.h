#pragma once

#include "workers/magic_school_worker.h"
#include "workers/working_facility.h"

class MagicSchool : public WorkingFacility<MagicSchoolWorker> {
public:
    void Play() override;
};
