#pragma once

#include "engine/interface/recycling_list.h"
#include "ui/ui_base.h"

// What the pass of the season brings, and its price.
class UISeasonPassPurchasePopup : public UIBase {
public:
    static ArgumentPtr Sample();
    static void Open();  // if the store can sell it
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    FIELDS_AFTER(UIBase, m_eventID, m_loopListView)

private:
    void OnPurchase();
    SceneObject* OnGetItemByIndex(int index);

    int32_t m_eventID = 0;
    std::vector<std::pair<std::string, std::string>> m_datas;  // pictures and what they mean
    Ref<RecyclingList> m_loopListView;
};
