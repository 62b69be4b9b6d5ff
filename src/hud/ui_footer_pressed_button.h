#pragma once

#include "engine/component.h"
#include "engine/interface/pointer.h"

// Whether a finger rests on a button: from a quarter of a second after it came until it goes.
class UIFooterPressedButton : public Component, public PressHandler {
public:
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override { Release(); }
    void OnEnable() override { Release(); }
    void OnDisable() override { Release(); }

    bool m_buttonPressed = false;

private:
    void OnPressed() { m_buttonPressed = true; }
    void Release();
};
