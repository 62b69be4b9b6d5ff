#pragma once

#include "facilities/working_facility.h"
#include "workers/garden_worker.h"

// The botanical garden. Its beds stand below the one who tends them.
class Garden : public WorkingFacility<GardenWorker> {};
