#include "ui/ui_swipe_detector.h"

#include "engine/component_type.h"
#include "engine/picture/device.h"

REGISTER_COMPONENT(UISwipeDetector);

void UISwipeDetector::OnBeginDrag(const PointerEvent& event) {
    m_from = event.position;
    m_swipe = Direction::None;
}

void UISwipeDetector::OnDrag(const PointerEvent& event) {
    if (m_swipe != Direction::None) return;
    const glm::vec2 way = event.position - m_from;
    const glm::vec2 distance = glm::abs(way);
    if (std::max(distance.x, distance.y) <= static_cast<float>(Device::Size().x) * 0.01f) return;
    m_swipe = distance.y > distance.x ? Direction::Vertical : Direction::Horizontal;
    if (m_swipe != m_dectector || !m_detectSwipeCallback) return;
    m_detectSwipeCallback((m_swipe == Direction::Vertical ? way.y : way.x) < 0 ? 1 : -1);
}
