#pragma once

#include <vector>

#include "engine/interface/recycling_view.h"
#include "ui/ui_base.h"

class RecyclingGrid;

// The beach with the bottles that treasures have brought so far, and what they buy.
class UILooting : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    FIELDS_AFTER(UIBase, m_eventID, m_key, m_loopGridView)

private:
    void Fill(RecyclingView::Scroll scroll);
    void ShowBottles();
    void OnShop();
    SceneObject* OnGetItemByIndex(int index);

    int32_t m_eventID = 0;
    std::string m_key;  // of what is for sale, in the table Products_Display
    Ref<RecyclingGrid> m_loopGridView;
    std::vector<int32_t> m_datas;  // the products that can be had
};

// One of them.
class UILootingRewardSlot : public UIComponent {
public:
    void OnCreate() override;
    void Set(int32_t productID);

private:
    void OnAction();

    int32_t m_productID = 0;
};
