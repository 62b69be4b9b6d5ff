#pragma once

#include "ui/ui_component.h"

// What the magic school makes of a thing together with others of its kind, and how many of these the player has (style
// mysticAbility). It isn't there for what has no such power.
class UIMysticAbility : public UIComponent {
public:
    void OnCreate() override;
    void Set(int32_t itemID);
    void Refresh();  // the player may have another one by now

private:
    void Explain(bool shown);

    int32_t m_itemID = 0;
};
