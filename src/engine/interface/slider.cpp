/*
 * Turns a finger's place along the track into a value and shows it. Follow hands the value to
 * SetValue, which rounds and limits it and, only on a change, moves the two parts and then tells
 * the listener.
 */
#include "engine/interface/slider.h"

#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Slider);

void Slider::OnCreate() {
    for (auto [part, name] : {std::pair(&m_fill, "Fill"), std::pair(&m_handle, "Handle")})
        if (SceneObject* child = *part ? nullptr : Owner()->Find(name)) *part = child->Get<Rect>();
    Show();
}

void Slider::SetValue(float value) {
    if (m_whole) value = std::round(value);
    // The ends may stand in either order: a least of 10 and a most of 0 still limit the value to 0
    // to 10.
    value = std::clamp(value, std::min(m_least, m_most), std::max(m_least, m_most));
    // A NaN comes through the clamp unchanged, so it is turned away here.
    if (value == m_value || std::isnan(value)) return;
    m_value = value;
    Show();
    if (m_onChanged) m_onChanged(value);
}

void Slider::Show() {
    const float share = Share();
    if (m_fill) m_fill->SetAnchors({0, 0}, {share, 1});
    if (m_handle) m_handle->SetAnchors({share, 0.5f}, {share, 0.5f});
}

void Slider::Follow(const PointerEvent& event) {
    const Rect* rect = Get<Rect>();
    if (!m_interactable || !rect) return;
    const Area own = rect->Local();
    const float share = (Interface::ToLocal(*Owner(), event.position).x - own.min.x) / std::max(1.0f, own.Size().x);
    SetValue(glm::mix(m_least, m_most, std::clamp(share, 0.0f, 1.0f)));
}

// A track is thin and a finger isn't.
bool Slider::TakesTouch(glm::vec2 at, const Area& own) const {
    constexpr float FingerHeight = 80;
    return own.Grown(std::max(0.0f, (FingerHeight - own.Size().y) / 2)).Contains(at);
}
