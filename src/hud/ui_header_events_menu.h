#pragma once

#include "ui/ui_component.h"

class CountdownTimer;
class NewsMark;
class OpacityGroup;

// All that is there for some days only, calendars and live events, behind one button, which wears the icon of what ends
// first. Their row unfolds beside it until the player has chosen, or taps elsewhere, and makes way for what a guide
// shows meanwhile. A single one takes the button's place.
class UIHeaderEventsMenu : public UIComponent {
public:
    void Unfold(float seconds);  // for so long, unless the player folds it before

    void OnCreate() override;
    void OnLateFrame() override;
    FIELDS_AFTER(UIComponent, m_row)

private:
    struct Entry {
        Ref<CountdownTimer> timer;
        Ref<NewsMark> mark;
        Ref<Image> icon;
    };
    bool Fold();  // false: it was folded
    bool IsTappedBeside() const;
    void ShowRow(bool shown);

    Ref<OpacityGroup> m_row;
    std::vector<Entry> m_entries;
    float m_secondsLeft = 0;  // until it folds by itself
    bool m_isRowShown = false;
};
