#pragma once

#include "ui/ui_component.h"

struct DSItem;
struct DSMood;

// A card of UIMood.
class UIMoodSlot : public UIComponent {
public:
    void Set(const DSMood& data, bool isSelected, std::function<void()> onTap);
    // Its mood is in the air from now on, and chosen if the player owns it.
    const DSItem* Select();
    void Deselect();

    FIELDS_AFTER(UIComponent)

private:
    void Grow(float size);

    const DSMood* m_data = nullptr;
};
