/*
 * Binds the generic working facility to its worker type, adding nothing.
 */
#pragma once

#include "facilities/working_facility.h"
#include "workers/quarry_worker.h"

class Quarry : public WorkingFacility<QuarryWorker> {};
