#pragma once

#include <map>

#include "kitchen/food_pile.h"
#include "ui/ui_base.h"

class RecyclingGrid;

// Foodstuff for seashells: so much of each stack as the player likes.
class UIWhaleFoodStuffSell : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_loopGridView)

private:
    void Fill();
    SceneObject* OnGetItemByIndex(int index);
    void SetExchange(const FoodPile::Stack& stack, int32_t value);
    void ShowTotal(int64_t total);
    void OnSell();
    void OnSold(int32_t units);

    Ref<RecyclingGrid> m_loopGridView;
    std::vector<FoodPile::Stack> m_datas;
    // How much of each stack, by its foodstuff and how many others of it come before: its place changes.
    std::map<std::pair<int32_t, int32_t>, int32_t> m_exchageInfo;
    int64_t m_total = 0;  // seashells for it
};
