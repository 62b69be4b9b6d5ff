#pragma once

#include "facilities/facilities_base.h"

// Has no place on the island yet.
class RelaxingRoom : public FacilitiesBase {};
