/*
 * A working facility whose Play also switches on mysticability.
 */
#pragma once

#include "facilities/working_facility.h"
#include "workers/magic_school_worker.h"

class MagicSchool : public WorkingFacility<MagicSchoolWorker> {
public:
    void Play() override;
};
