#pragma once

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

    FIELDS_AFTER(UIBase, m_loopGridView)

private:
    void Fill();
    void SetFoodQuest();
    SceneObject* OnGetItemByIndex(int index);
    void OnFeeding(int32_t foodID);

    std::vector<int32_t> m_datas;
    Ref<RecyclingGrid> m_loopGridView;
    std::vector<Ref<UIWhaleFoodQuestSlot>> m_questSlots;
    std::function<void()> m_callback;
};
