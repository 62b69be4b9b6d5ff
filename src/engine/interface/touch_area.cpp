/*
 * Registers the component that takes each touch within its area.
 */
#include "engine/interface/touch_area.h"

REGISTER_COMPONENT(TouchArea);
