#pragma once

#include "engine/interface/pointer.h"
#include "ui/swipe.h"
#include "ui/ui_base.h"

struct DSGuide;
class UIDotIndicator;
class UITutorialGuideSlot;

// The pages of a guide, to turn over by a button or a swipe.
class UITutorialGuidePopup : public UIBase, public DragHandler, public Swipe {
public:
    struct UIArgument : Argument {
        std::string m_guideGroup;          // in the table Guide
        std::function<void()> m_callback;  // when it closes
    };
    static UIArgument Sample();
    static void Open(std::string guideGroup, std::function<void()> onClose = {});

    void OnCreate() override;
    void Show() override;
    void Hide() override;
    bool AndroidFunc_GoBack() override;  // from any page
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    void OnNext() { Select(m_index + 1); }
    void Select(int index);  // the nearest that there is
    FIELDS_AFTER(UIBase, m_minDistanceForSwipe)

private:
    void Set(const DSGuide& page);

    std::vector<const DSGuide*> m_guide;
    std::function<void()> m_callback;
    int m_index = 0;  // stays for the next group
    std::vector<Ref<UIDotIndicator>> m_dots;
    std::vector<Ref<UITutorialGuideSlot>> m_slots;
};
