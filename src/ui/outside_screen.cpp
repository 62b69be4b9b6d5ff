#include "ui/outside_screen.h"

#include "engine/input.h"

namespace {
Ref<OutsideScreen> s_last;
}

bool OutsideScreen::IsOpen() { return static_cast<bool>(s_last); }

void OutsideScreen::OnCreate() {
    UIComponent::OnCreate();
    s_last = this;
    Owner()->KeepAcrossScenes();
}

// Before OnLateFrame, where the game's screens ask for the key.
void OutsideScreen::OnFrame() {
    if (Input::TakeBack()) OnCancel();
}
