/*
 * Only registers the type; what it does comes from Graphic.
 */
#include "ui/touchable.h"

REGISTER_COMPONENT(Touchable);
