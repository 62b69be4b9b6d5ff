#pragma once

#include "common/big_int.h"
#include "common/tables/item_rows.h"
#include "engine/interface/recycling_grid.h"
#include "ui/ui_base.h"

// A present for whoever has spent money. Until then it is tied up.
class UIShopBonusFirstPurchase : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_productID = 0;
        std::vector<std::pair<int32_t, BigInt>> m_items;  // what is in it, and how many
    };
    static UIArgument PresentOf(int32_t productID);
    static UIArgument Sample() { return PresentOf(109001); }

    void OnCreate() override;
    void OnShow() override;
    SceneObject* OnGetItemByIndex(int index);
    void OnPurchase();
    FIELDS_AFTER(UIBase, m_loopListView)

private:
    Ref<RecyclingGrid> m_loopListView;
    std::vector<std::pair<int32_t, BigInt>> m_datas;
    const DSProducts* m_product = nullptr;
};
