/*
 * Takes the size that the dot has at creation as the unit for Select, and hands its index to the
 * callback at a tap.
 */
#include "ui/ui_dot_indicator.h"

#include "engine/interface/rect.h"

REGISTER_COMPONENT(UIDotIndicator);

void UIDotIndicator::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIDotIndicator::OnSelect>("Btn_Select");
    m_rt = Get<Rect>();
    m_sizeDelta = m_rt->Size();
}

void UIDotIndicator::Set(int index, std::function<void(int)> callback) {
    m_index = index;
    m_callback = std::move(callback);
}

void UIDotIndicator::OnSelect() {
    if (m_callback) m_callback(m_index);
}

void UIDotIndicator::Select(int index) {
    const bool isCurrent = index == m_index;
    // Always from the first size: 20 by 20 becomes 40 by 20, and goes back when another is
    // current.
    const glm::vec2 size = m_sizeDelta * glm::vec2(isCurrent ? 2 : 1, 1);
    const Ref dot = GetImage("Dot");
    m_rt->SetSize(size);
    dot->Need<Rect>().SetSize(size);
    dot->SetColor(isCurrent ? m_activeColor : m_defaultColor);
}
