#pragma once

#include "workers/library_worker.h"
#include "workers/working_facility.h"

class Library : public WorkingFacility<LibraryWorker> {};
