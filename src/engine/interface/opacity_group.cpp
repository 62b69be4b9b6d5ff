/*
 * Registers the component, whose whole behaviour is inline in its header.
 */
#include "engine/interface/opacity_group.h"

REGISTER_COMPONENT(OpacityGroup);
