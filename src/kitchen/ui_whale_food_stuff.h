#pragma once

#include "kitchen/food_pile.h"
#include "ui/ui_base.h"

class RecyclingGrid;

// The pile: what lies there, how much more has room, and what the birds bring.
class UIWhaleFoodStuff : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void SetTutorialFoodStuff();  // points at the first stack

    FIELDS_AFTER(UIBase, m_loopGridView)

private:
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);
    void OnFoodCraft();
    void OnFoodStuffSell();
    void OnTutorial();

    Ref<RecyclingGrid> m_loopGridView;
    std::vector<FoodPile::Stack> m_datas;
    bool m_warns = false;  // of grades that never come, until the next delivery
};
