#pragma once

#include "common/account/guide_field.h"
#include "residents_ui/ui_character_focusing.h"

// A guide that goes on in the screen of a resident. It waits until no other one plays, and until the player is free to
// look at somebody who has time. From then on the player counts as having been through it.
void StartResidentGuide(GuideField field, std::string name, void (UICharacterFocusing::*goOn)());
