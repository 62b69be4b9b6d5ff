/*
 * Registers the tutorial's header as a screen and adds no behaviour.
 */
#include "hud/ui_tutorial_header.h"

#include "ui/screen_samples.h"

REGISTER_SCREEN(UITutorialHeader);
