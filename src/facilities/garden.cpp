#include "facilities/garden.h"

REGISTER_COMPONENT(Garden);
