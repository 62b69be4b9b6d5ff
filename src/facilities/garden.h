#pragma once

#include "facilities/facilities_base.h"

// The botanical garden.
class Garden : public FacilitiesBase {};
