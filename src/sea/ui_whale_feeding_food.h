#pragma once

#include "engine/interface/recycling_view.h"
#include "ui/ui_base.h"

class RecyclingGrid;
class UIWhaleFoodQuestSlot;

// The dishes that the player has for the whale, and those that it would like.
class UIWhaleFeedingFood : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when it closes
    };
    // It makes room for a dish or the kitchen, and comes back with what has changed.
    static void StepAside();
    static void ComeBack();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;
    void OnLateFrame() override;

    FIELDS_AFTER(UIBase, m_loopGridView, m_sheet)

private:
    void Fill(RecyclingView::Scroll scroll);
    void SetFoodQuest();
    SceneObject* OnGetItemByIndex(int index);
    void OnFeeding(int32_t foodID);

    std::vector<int32_t> m_datas;
    Ref<RecyclingGrid> m_loopGridView;
    Ref<Rect> m_sheet;
    float m_raised = 0;  // the share of the picture that the sheet had when the whale rose above it
    std::vector<Ref<UIWhaleFoodQuestSlot>> m_questSlots;
    std::function<void()> m_callback;
};
