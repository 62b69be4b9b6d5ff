/*
 * Turns pointer events into a sinking motion and calls to listeners, and passes the look of the
 * button on to what is drawn. Press and release each replace the running Sink routine, which moves
 * m_sunk between 0 and 1; Enter makes a scale and a pressed state of it.
 */
#include "engine/interface/button.h"

#include "engine/interface/rounded_rectangle.h"
#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(Button);

void Button::Click() {
    if (!m_interactable) return;
    const auto listeners = m_onClick;  // one of them may change the list
    for (const auto& each : listeners) each();
}

Routine Button::Sink(float to) {
    constexpr float Seconds = 0.07f;
    while (m_sunk != to) {
        const float step = Time::UnscaledDelta() / Seconds;
        // Stopping exactly at the target lets the loop end.
        m_sunk = to > m_sunk ? std::min(to, m_sunk + step) : std::max(to, m_sunk - step);
        co_await NextFrame{};
    }
}

void Button::OnPointerDown(const PointerEvent&) {
    if (!m_interactable) return;
    m_sinking.Stop();
    m_sinking = StartRoutine(Sink(1));
}

void Button::OnPointerUp(const PointerEvent&) {
    // Not bound to m_interactable: a button switched off while held must still rise.
    m_sinking.Stop();
    m_sinking = StartRoutine(Sink(0));
}

void Button::OnDisable() { m_sunk = 0; }

void Button::SetShines(bool shines) {
    if (auto* ground = Get<RoundedRectangle>()) ground->SetGlow(shines ? RoundedRectangle::UsualGlow : 0);
}

Area Button::ReachOf(const Area& own, float scale) {
    constexpr float Finger = 120, Shrinks = 0.03f, MostRim = 12;
    const glm::vec2 rim = glm::min(own.Size() * Shrinks, glm::vec2(MostRim));
    // At scale 1, a height of 60 gains 30 on both sides; one of 200 gets only its rim, 6.
    const glm::vec2 less = glm::max((Finger / std::max(scale, 1e-3f) - own.Size()) / 2.0f, rim);
    return {own.min - less, own.max + less};
}

void Button::Enter(Brush::Context& context, const Area& own) const {
    context.muted |= m_waits || (!m_interactable && m_mutes);
    if (m_sunk == 0) return;
    context.sunk = m_sunk;
    const float scale = glm::mix(1.0f, m_pressScale, m_sunk);
    const glm::vec2 middle = own.Centre();
    // The offset keeps the middle in place while everything shrinks towards it.
    context.placement = Combine(context.placement, Placement({scale, 0}, {0, scale}, middle * (1 - scale)));
}
