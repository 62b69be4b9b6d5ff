#pragma once

#include "workers/garden_worker.h"
#include "workers/working_facility.h"

// The botanical garden. Its beds stand below the one who tends them.
class Garden : public WorkingFacility<GardenWorker> {};
