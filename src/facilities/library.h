/*
 * A working facility that differs only in its kind of worker.
 */
#pragma once

#include "facilities/working_facility.h"
#include "workers/library_worker.h"

class Library : public WorkingFacility<LibraryWorker> {};
