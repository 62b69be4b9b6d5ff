#pragma once

#include "engine/interface/carousel.h"
#include "ui/ui_base.h"

struct DSItem_Saleprice;
struct DSMood;

// All moods of the island in a row. The one in the middle is in the air at once; who owns it keeps it.
class UIMood : public UIBase {
public:
    void MoveToIndex(int index);

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;
    FIELDS_AFTER(UIBase, m_view)

private:
    SceneObject* OnUpdateLoopList(int index);
    void UpdateSlot(int index);
    void ShowPrice();
    static bool IsPayable(const DSItem_Saleprice& row);
    void OnPurchase(const DSItem_Saleprice& row);

    Ref<Carousel> m_view;
    std::vector<const DSMood*> m_datas;  // the chosen one first
    int32_t m_selectedMoodID = 0;        // the one in the middle
};
