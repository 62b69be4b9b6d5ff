#include "ui/double_scroll_rect.h"

#include "engine/scene_object.h"

REGISTER_COMPONENT(DoubleScrollRect);

DragHandler* DoubleScrollRect::Across() const {
    ScrollView* partner = IsHorizontal() ? m_verticalScroll.Get() : m_horizontalScroll.Get();
    return partner ? partner : ScrollView::Across();
}

void DoubleScrollRect::OnEndDrag(const PointerEvent& event) {
    ScrollView::OnEndDrag(event);
    if (m_onEndDrag) m_onEndDrag(event);
}
