#pragma once

#include "engine/interface/scroll_view.h"
#include "ui/swipe.h"

// A scroll view that hands a drag across its direction to a partner, which need not lie around it. Which of them
// scrolls is decided once a drag, as soon as its direction is clear.
class DoubleScrollRect : public ScrollView, public Swipe {
public:
    void SetOnEndDrag(std::function<void(const PointerEvent&)> onEndDrag) { m_onEndDrag = std::move(onEndDrag); }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    FIELDS_AFTER(ScrollView, m_verticalScroll, m_horizontalScroll, m_minDistanceForSwipe)

protected:
    DragHandler* Across() const override;

private:
    Ref<ScrollView> m_verticalScroll;
    Ref<ScrollView> m_horizontalScroll;
    std::function<void(const PointerEvent&)> m_onEndDrag;
};
