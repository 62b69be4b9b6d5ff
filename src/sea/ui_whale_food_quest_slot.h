#pragma once

#include "player/food_quest.h"
#include "ui/ui_component.h"

// A thought of the whale: a dish that it would like.
class UIWhaleFoodQuestSlot : public UIComponent {
public:
    void Set(const FoodQuest::LocalData& quest);
};
