#include "ui/outside_screen.h"

#include "engine/input.h"

void OutsideScreen::OnCreate() {
    UIComponent::OnCreate();
    Owner()->KeepAcrossScenes();
}

// Before OnLateFrame, where the game's screens ask for the key.
void OutsideScreen::OnFrame() {
    if (Input::TakeBack()) OnCancel();
}
