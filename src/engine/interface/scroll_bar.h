#pragma once

#include "engine/interface/part.h"
#include "engine/interface/scroll_view.h"

// Shows and moves what part of a scroll view is seen: its child "Handle" covers that part of the bar. Without a view it
// takes the one around it. It hides its handle while there is nothing to scroll.
class ScrollBar : public InterfacePart, public DragHandler {
public:
    // 0 to 1, from the left or from the bottom.
    float Value() const { return m_value; }
    void SetValue(float value);

    void OnCreate() override;
    void OnLateFrame() override;
    void OnBeginDrag(const PointerEvent&) override { m_grip = m_value; }
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override {}
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_view, m_handle, m_horizontal, m_value)

private:
    Ref<ScrollView> m_view;
    Ref<Rect> m_handle;
    bool m_horizontal = false;
    float m_value = 0;
    float m_share = 1;
    float m_grip = 0;
};
