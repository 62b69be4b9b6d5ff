#pragma once

#include "engine/interface/rect.h"
#include "engine/interface/recycling_list.h"
#include "ui/ui_base.h"

// The whale's wishes: those that can come true now, the places that open for more as the whale grows, and what comes
// next; or that all have come true.
class UIQuest : public UIBase {
public:
    enum class SlotType { DoingQuestLabel, DoingQuestSlot, LockedQuestSlot, AllDone, NextQuestLabel, NextQuestSlot };
    struct SlotInfo {
        SlotType m_slotType;
        int32_t m_key = 0;  // the quest's; of a locked slot how many are before it, of the label how many come next
        bool operator==(const SlotInfo&) const = default;
    };

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

    static std::vector<SlotInfo> Rows();

    // Has the player take the present of a wish.
    void StartQuestGuide();

    FIELDS_AFTER(UIBase, m_loopListView, m_wishes)

private:
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);

    Ref<RecyclingList> m_loopListView;
    Ref<Rect> m_wishes;  // the ground of the rows of now
    std::vector<SlotInfo> m_datas;
};
