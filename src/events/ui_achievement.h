#pragma once

#include "engine/interface/recycling_list.h"
#include "ui/ui_base.h"

class AchievementsData;

// What the player does all day long adds up here, and pays.
class UIAchievement : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    void Fill(RecyclingList::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);

    Ref<RecyclingList> m_loopListView;
    std::vector<int32_t> m_datas;  // the achievements, in the order of the tables
};
