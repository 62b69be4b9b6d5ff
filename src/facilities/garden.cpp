/*
 * Registers Garden as a component; its behaviour comes from WorkingFacility.
 */
#include "facilities/garden.h"

#include "engine/scene_object.h"

REGISTER_COMPONENT(Garden);
