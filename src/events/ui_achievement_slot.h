#pragma once

#include "ui/ui_component.h"

// An achievement: how far it is, and what its level pays.
class UIAchievementSlot : public UIComponent {
public:
    void SetDoingAchievement(int32_t key);

private:
    // Of the achievement that was tapped: the row may show another one by now.
    void OnComplete(int32_t key);
};
