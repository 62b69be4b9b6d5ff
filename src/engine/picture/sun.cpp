/*
 * Signs suns on and off a roll, whose last entry Current answers.
 */
#include "engine/picture/sun.h"

#include "engine/component_type.h"

#include "engine/picture/roll.h"

REGISTER_COMPONENT(Sun);

namespace {
Roll<Sun> s_roll;
}

void Sun::OnEnable() { s_roll.SignOn(this); }
void Sun::OnDisable() { s_roll.SignOff(this); }
Sun* Sun::Current() { return s_roll.Last(); }
