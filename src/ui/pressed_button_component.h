#pragma once

#include <functional>

#include "engine/component.h"
#include "engine/interface/pointer.h"

class Button;
class ButtonScale;
class UIButtonSFX;

// Repeats what a button does for as long as a finger stays on it. The ordinary tap still comes at the end.
class PressedButtonComponent : public Component, public PressHandler {
public:
    void SetPressedCallback(std::function<void()> callback) { m_pressedCallback = std::move(callback); }
    void OnPressed();   // one repetition
    void OnFinished();  // no more of them

    void OnCreate() override;
    void OnDisable() override { OnFinished(); }
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override { OnFinished(); }

private:
    std::function<void()> m_pressedCallback;
    Ref<ButtonScale> m_scaler;
    Ref<UIButtonSFX> m_sfx;
    Ref<Button> m_button;
};
