#pragma once

#include "ui/ui_component.h"

class Rect;

// News, the community, the album of residents and the mail, behind one button. Folded, it still shows what has
// something new.
class UIHeaderFoldingMenu : public UIComponent {
public:
    void OnToggle();
    // Quick: without the animation.
    void OnFolding(bool quick);
    void OnUnFolding(bool quick);
    void OnRefresh();
    void SetNoti();

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_unfoldObjs, m_foldSizeDelta, m_top, m_bottom, m_slotSize, m_slotCount)

private:
    void ShowFolded();
    void Resize(float height, bool quick, Ease ease, std::function<void()> onEnd);

    std::vector<Ref<SceneObject>> m_unfoldObjs;  // shown while it is open
    glm::vec2 m_foldSizeDelta{0};                // how large it is when it is folded and nothing is new
    float m_top = 0, m_bottom = 0;               // what an open one has beside its entries
    float m_slotSize = 0;
    Ref<Rect> m_rt;
    bool m_fold = false;
    bool m_hasCollectionReward = false;
    int32_t m_slotCount = 6;
};
