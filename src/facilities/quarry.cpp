/*
 * Registers the component, whose whole behaviour comes from its base class.
 */
#include "facilities/quarry.h"

#include "engine/scene_object.h"

REGISTER_COMPONENT(Quarry);
