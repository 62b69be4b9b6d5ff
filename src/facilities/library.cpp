/*
 * Registers the library as a component, with no behaviour of its own.
 */
#include "facilities/library.h"

#include "engine/scene_object.h"

REGISTER_COMPONENT(Library);
