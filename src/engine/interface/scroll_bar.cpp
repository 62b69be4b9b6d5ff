/*
 * Keeps a handle in step with a scroll view, both ways. Each late frame reads value and share from
 * the view and sets the handle's anchors; a drag writes back through SetValue, which changes only
 * the bar's own axis of the view.
 */
#include "engine/interface/scroll_bar.h"

#include "engine/interface/rect.h"
#include "engine/interface/scroll_view.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(ScrollBar);

void ScrollBar::OnCreate() {
    if (!m_view) m_view = Owner()->GetInParents<ScrollView>();
    if (!m_handle)
        if (const SceneObject* handle = Owner()->Find("Handle")) m_handle = handle->Get<Rect>();
}

void ScrollBar::SetValue(float value) {
    m_value = std::clamp(value, 0.0f, 1.0f);
    if (!m_view) return;
    glm::vec2 position = m_view->NormalizedPosition();
    position[m_horizontal ? 0 : 1] = m_value;
    m_view->SetNormalizedPosition(position);
}

void ScrollBar::OnLateFrame() {
    const int axis = m_horizontal ? 0 : 1;
    if (m_view) {
        m_value = std::clamp(m_view->NormalizedPosition()[axis], 0.0f, 1.0f);
        m_share = m_view->VisibleShare()[axis];
    }
    if (!m_handle) return;
    const Rect* bar = Get<Rect>();
    const float length = bar ? std::max(1.0f, bar->Size()[axis]) : 1;
    constexpr float LeastHandle = 60;
    // On a bar of 300 a share of 0.1 is raised to 60 / 300 = 0.2. At value 0.5 the handle then
    // covers 0.4 to 0.6.
    const float shown = std::clamp(m_share, std::min(1.0f, LeastHandle / length), 1.0f);
    glm::vec2 from(0);
    glm::vec2 to(1);
    from[axis] = (1 - shown) * m_value;
    to[axis] = from[axis] + shown;
    m_handle->SetAnchors(from, to);
    m_handle->Owner()->SetActive(m_share < 0.999f);
}

void ScrollBar::OnDrag(const PointerEvent& event) {
    const Rect* bar = Get<Rect>();
    if (!bar || m_share >= 1) return;
    const int axis = m_horizontal ? 0 : 1;
    const float length = bar->Size()[axis] * (1 - m_share) * Owner()->WorldScale()[axis];
    // Counted from the value at the start of the drag, not added up from frame to frame.
    SetValue(m_grip + (event.position - event.start)[axis] / std::max(1.0f, length));
}
