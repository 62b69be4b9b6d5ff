#pragma once

#include <functional>

#include "engine/component.h"
#include "engine/interface/pointer.h"
#include "engine/reflect.h"
#include "ui/swipe.h"

// Reports a swipe along its direction, once a drag: 1 to the left or down, -1 to the right or up.
class UISwipeDetector : public Component, public DragHandler, public Swipe {
public:
    UISwipeDetector();
    void SetCallback(std::function<void(int)> callback) { m_detectSwipeCallback = std::move(callback); }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override { m_swipe = Direction::None; }
    FIELDS(m_dectector, m_minDistanceForSwipe)

private:
    std::function<void(int)> m_detectSwipeCallback;
    Direction m_dectector = Direction::Vertical;
};
