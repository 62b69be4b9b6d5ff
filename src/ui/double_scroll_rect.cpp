/*
 * Holds a drag back until its direction is clear, and only then passes it to the base scroll view.
 */
#include "ui/double_scroll_rect.h"

#include "engine/scene_object.h"

REGISTER_COMPONENT(DoubleScrollRect);

DragHandler* DoubleScrollRect::Across() const {
    ScrollView* partner = IsHorizontal() ? m_verticalScroll.Get() : m_horizontalScroll.Get();
    return partner ? partner : ScrollView::Across();
}

void DoubleScrollRect::OnBeginDrag(const PointerEvent& event) {
    m_fingerUpPosition = m_fingerDownPosition = event.position;
    m_swipe = Direction::None;
}

void DoubleScrollRect::OnDrag(const PointerEvent& event) {
    m_fingerDownPosition = event.position;
    const bool isOpen = m_swipe == Direction::None;
    DetectSwipe();
    if (m_swipe == Direction::None) return;
    // The base hears of the beginning only now, since OnBeginDrag kept it back.
    if (isOpen) ScrollView::OnBeginDrag(event);
    ScrollView::OnDrag(event);
}

void DoubleScrollRect::OnEndDrag(const PointerEvent& event) {
    // A drag that never got a direction was not begun in the base, so it isn't ended there.
    if (std::exchange(m_swipe, Direction::None) != Direction::None) ScrollView::OnEndDrag(event);
    if (m_onEndDrag) m_onEndDrag(event);
}
