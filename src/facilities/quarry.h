#pragma once

#include "workers/quarry_worker.h"
#include "workers/working_facility.h"

class Quarry : public WorkingFacility<QuarryWorker> {};
