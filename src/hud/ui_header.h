#pragma once

#include "ui/ui_base.h"

class UIBuffComponent;
class UICostDirector;
class UIHeaderFoldingMenu;

// What always stands around the island: the counters along the upper edge, below them what one does (left) and what
// comes in (right), and for the thumb the way back to the first view and the shop.
class UIHeader : public UIBase {
public:
    void SetNoti();
    // The child image of that name, for those who point at it.
    SceneObject* GetTarget(std::string_view name) const;
    // Lifts the two lower buttons by so much over their usual place, for a panel of the footer; 0 lets them down again.
    void MakeRoom(float height);
    // Leads to the whale's wishes as soon as one has come true.
    void StartQuestGuide();

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

    Ref<UICostDirector> m_costDirector;
    Ref<UIBuffComponent> m_buffComponent;
    Ref<UIHeaderFoldingMenu> m_foldingMenu;

private:
    void OnCameraReset();
    void OnMood();
    void OnShop();
    Routine OnUpdate();

    RoutineHandle m_update;
};
