#pragma once

#include "common/account/guide_field.h"
#include "ui/ui_base.h"

class UIBuffComponent;
class WorldAnchor;

// Beside the whale at sea: who it is, and what can be done for it.
class UILandscape : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

    void SetTouchIndicator();  // shows the hint to touch the whale
    // Shows it whenever nobody has touched anything for a while.
    void StartCheckElapsedSeconds();
    void UnlockContent(GuideField field);

    FIELDS_AFTER(UIBase, m_cheek)

private:
    void Fill();
    Routine CheckElapsedSeconds();
    std::function<void()> ComeBack(bool bringsMessage);
    bool HideMessage();
    void OnMain();
    void OnWhaleInfo();
    void OnRestMode();
    void OnFeedingFood();
    void OnDecorating();
    void OnCamera();
    void StartFeedingGuide();

    Ref<UIBuffComponent> m_buffComponent;
    Ref<WorldAnchor> m_cheek;  // where the hint points
    RoutineHandle m_hint;
};
