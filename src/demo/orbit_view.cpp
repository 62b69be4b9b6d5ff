/*
 * Gestures change only a wanted view; each late frame lets the glide run on, holds the wanted view
 * within its limits, moves the shown view part of the way there and places the owner by it.
 */
#include "demo/orbit_view.h"

#include "engine/picture/device.h"
#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(OrbitView);

namespace {
constexpr float DegreesAcross = 150;  // for a finger that crosses the picture
constexpr float FollowSeconds = 0.08f;
constexpr float GlideSeconds = 0.35f;
}  // namespace

void OrbitView::OnCreate() {
    m_wanted = m_view;
    m_pan.OnChange = [this](Gesture& pan) {
        // Degrees for one pixel, used for both directions: on a picture 1500 wide it is 0.1.
        const float degrees = DegreesAcross / static_cast<float>(Device::Size().x);
        // Any state but the end sets the glide to zero, so a new touch stops the old one.
        m_glide = pan.Now() == Gesture::State::Ended ? pan.Velocity() * degrees : glm::vec2(0);
        if (pan.Now() != Gesture::State::Executing) return;
        m_wanted.turn += pan.Delta().x * degrees;
        m_wanted.height -= pan.Delta().y * degrees;
    };
    m_pinch.OnChange = [this](Gesture& pinch) {
        if (pinch.Now() == Gesture::State::Executing) m_wanted.distance /= m_pinch.Factor();
    };
    Look();
}

void OrbitView::OnLateFrame() {
    const float seconds = Time::Delta();
    m_wanted.turn += m_glide.x * seconds;
    m_wanted.height -= m_glide.y * seconds;
    m_glide *= std::exp(-seconds / GlideSeconds);
    Keep(m_wanted);

    // The exponent makes the pace independent of the frame rate: after 0.08 s about 63% of the gap
    // is closed, however many frames that took.
    const float share = 1 - std::exp(-seconds / FollowSeconds);
    m_view.turn = glm::mix(m_view.turn, m_wanted.turn, share);
    m_view.height = glm::mix(m_view.height, m_wanted.height, share);
    m_view.distance = glm::mix(m_view.distance, m_wanted.distance, share);
    Look();
}

void OrbitView::Keep(View& view) const {
    view.turn = std::clamp(view.turn, m_least.turn, m_most.turn);
    view.height = std::clamp(view.height, m_least.height, m_most.height);
    view.distance = std::clamp(view.distance, m_least.distance, m_most.distance);
}

void OrbitView::Look() const {
    const glm::quat rotation(glm::radians(glm::vec3(m_view.height, m_view.turn, 0)));
    Owner()->SetRotation(rotation);
    Owner()->SetPosition(m_middle - rotation * glm::vec3(0, 0, m_view.distance));
}
