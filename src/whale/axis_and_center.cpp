/*
 * Registers the component, whose data stands entirely in its header.
 */
#include "whale/axis_and_center.h"

#include "engine/component_type.h"

REGISTER_COMPONENT(AxisAndCenter);
