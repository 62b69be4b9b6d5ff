/*
 * Registers a facility that adds nothing to its base class.
 */
#include "facilities/relaxing_room.h"

REGISTER_COMPONENT(RelaxingRoom);
