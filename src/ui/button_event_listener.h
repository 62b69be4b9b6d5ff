#pragma once

#include "engine/interface/pointer.h"
#include "engine/reflect.h"
#include "ui/click_action.h"

class Button;
class ButtonScale;
class UIBase;
class UIButtonSFX;

// Turns the taps on a button into the actions of its widget, after its press animation. The second tap of a quick
// double tap is swallowed, also by a button that has come under the finger since the first. Every widget gives one to
// each of its buttons.
class ButtonEventListener : public Component, public ClickHandler {
public:
    // One with a name that is there already is not added, whoever owns it.
    void AddAction(ClickAction action);
    // The one of that name and owner.
    void RemoveAction(const ClickAction& action);
    void RemoveAction() { m_actions.clear(); }
    bool HasActions() const { return !m_actions.empty(); }
    bool IsExist(std::string_view name) const;
    // What a tap does, at once: for the back key.
    void Press();
    // For so long it takes no tap: whoever taps there means what it said before.
    void Rest(float seconds);
    double Came() const { return m_came; }
    // The screen with the button whose actions are being done; none when something happens by itself.
    static const UIBase* Answers();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerClick(const PointerEvent& event) override;
    FIELDS(onClick)

private:
    bool TakesTaps() const;
    static void Run(const std::vector<ClickAction>& actions, const UIBase* screen);

    bool onClick = true;
    double m_clickTime = -1;  // Time::Running() of the last tap, swallowed or not
    int m_clickCount = 1;
    double m_came = 0;      // Time::Running()
    int64_t m_wentIn = -1;  // the frame in which it was switched off last
    std::vector<ClickAction> m_actions;
    Ref<Button> m_button;
    Ref<UIButtonSFX> m_sfx;
    Ref<ButtonScale> m_buttonScale;
};
