#pragma once

#include "engine/interface/scroll_view.h"

// A scroll view that hands a drag across its direction to a partner, which need not lie around it.
class DoubleScrollRect : public ScrollView {
public:
    void SetOnEndDrag(std::function<void(const PointerEvent&)> onEndDrag) { m_onEndDrag = std::move(onEndDrag); }

    void OnEndDrag(const PointerEvent& event) override;
    FIELDS_AFTER(ScrollView, m_verticalScroll, m_horizontalScroll)

protected:
    DragHandler* Across() const override;

private:
    Ref<ScrollView> m_verticalScroll;
    Ref<ScrollView> m_horizontalScroll;
    std::function<void(const PointerEvent&)> m_onEndDrag;
};
