/*
 * Follows a drag and calls back as soon as it has a direction, if that is the wanted one.
 */
#include "ui/ui_swipe_detector.h"

#include "engine/component_type.h"
#include "engine/picture/device.h"

REGISTER_COMPONENT(UISwipeDetector);

UISwipeDetector::UISwipeDetector() { m_minDistanceForSwipe = static_cast<float>(Device::Size().x) * 0.01f; }

void UISwipeDetector::OnBeginDrag(const PointerEvent& event) {
    m_fingerUpPosition = m_fingerDownPosition = event.position;
    m_swipe = Direction::None;
}

void UISwipeDetector::OnDrag(const PointerEvent& event) {
    m_fingerDownPosition = event.position;
    // The first direction found settles the whole drag, even if it is the unwanted one.
    if (m_swipe != Direction::None) return;
    const glm::vec2 way = m_fingerDownPosition - m_fingerUpPosition;
    DetectSwipe();
    if (m_swipe == Direction::None || m_swipe != m_dectector || !m_detectSwipeCallback) return;
    // From x = 500 to 480, way.x is -20, which reports 1.
    m_detectSwipeCallback((m_swipe == Direction::Vertical ? way.y : way.x) < 0 ? 1 : -1);
}
