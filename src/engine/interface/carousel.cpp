/*
 * Makes Carousel known as a component; its settings stand in the header.
 */
#include "engine/interface/carousel.h"

REGISTER_COMPONENT(Carousel);
