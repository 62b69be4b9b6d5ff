#pragma once

#include "common/big_int.h"
#include "engine/interface/recycling_grid.h"
#include "ui/ui_base.h"

// All second presents of a calendar on one heap, and their price.
class UIAttendanceFirstUserRewardPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_attendanceID = 0;
        std::vector<std::pair<int32_t, BigInt>> m_items;  // and how many of each
    };
    static UIArgument OfferOf(int32_t attendanceID);
    static UIArgument Sample() { return OfferOf(2); }

    void OnCreate() override;
    void OnShow() override;
    FIELDS_AFTER(UIBase, m_loopListView)

private:
    SceneObject* OnGetItemByIndex(int index);
    void OnPurchase();
    int32_t ProductID() const;

    Ref<RecyclingGrid> m_loopListView;
    std::vector<std::pair<int32_t, BigInt>> m_datas;
};
