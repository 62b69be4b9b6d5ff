#pragma once

#include "ui/ui_base.h"

class UIWhaleFoodSlot;

// What a foodstuff is, and what can be cooked from it.
class UIWhaleFoodStuffTooltip : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_stuffID = 0;
        bool m_disableShortcut = false;  // to the kitchen
    };
    static UIArgument Sample();
    static void Open(int32_t stuffID, bool disableShortcut);

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void SetTutorial();  // points at the way to the kitchen

private:
    void Fill();
    void MoveSlots(std::string_view place);
    void OnFoodCraft();

    std::vector<Ref<UIWhaleFoodSlot>> m_slots;
};
