/*
 * Moves one property of its object from a start to an end value with a tween. Bind finds the
 * property and works out both values, Apply writes the mixture for a share, and Restart lets a
 * tween call Apply with shares from 0 to 1.
 */
#include "engine/eased_animation.h"

#include "engine/log.h"
#include "engine/packed_rotation.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(EasedAnimation);

// Needs m_bound to be set, since its kind and width decide how the text is read.
glm::vec4 EasedAnimation::ValueOf(const std::string& text) const {
    if (m_bound.What() == AnimatedProperty::Kind::Rotation) {
        glm::quat turn(1, 0, 0, 0);
        if (!TextForm<glm::quat>::Read(text, turn))
            Log::Error("{}: expected three angles, not {}", Owner()->Name(), text);
        return PackRotation(turn);
    }
    glm::vec4 value{0};
    const auto width = static_cast<size_t>(m_bound.Width());
    if (!ReadNumbers(text, {&value.x, width}))
        Log::Error("{}: expected {} numbers, not {}", Owner()->Name(), width, text);
    return value;
}

bool EasedAnimation::Bind() {
    // Both ends are worked out only once: later restarts begin from the same start, and a relative
    // change doesn't pile up.
    if (m_bound) return m_bound.IsAlive();
    m_bound = AnimatedProperty(Owner(), m_property);
    if (!m_bound) {
        Log::Error("{} has no {} to animate", Owner()->Name(), m_property);
        return false;
    }
    m_start = m_from.empty() ? m_bound.Get() : ValueOf(m_from);
    m_end = ValueOf(m_to);
    if (!m_relative) return true;
    if (m_bound.What() == AnimatedProperty::Kind::Rotation) {
        // The relative turn stands on the right, so it is about the axes of the start rotation.
        m_end = PackRotation(UnpackRotation(m_start) * UnpackRotation(m_end));
    } else {
        m_end += m_start;
    }
    return true;
}

void EasedAnimation::Apply(float share) const {
    if (!m_bound.IsAlive()) return;
    // The share may leave 0..1 with back and elastic eases: from 10 to 20, a share of 1.1 writes
    // 21.
    if (m_bound.What() != AnimatedProperty::Kind::Rotation) return m_bound.Set(m_start + (m_end - m_start) * share);
    m_bound.Set(PackRotation(glm::slerp(UnpackRotation(m_start), UnpackRotation(m_end), share)));
}

Tween EasedAnimation::Restart() {
    m_tween.Kill();
    if (!Bind()) return {};
    // Shows the start value at once, also while the tween's delay is still running.
    Apply(0);
    m_tween =
        Tweens::Value(0, 1, m_duration, [this](float share) { Apply(share); },
                      {.ease = m_ease, .delay = m_delay, .rounds = m_rounds, .yoyo = m_yoyo, .name = m_id, .of = this});
    return m_tween;
}

void EasedAnimation::Rewind() {
    m_tween.Kill();
    if (Bind()) Apply(0);
}

void EasedAnimation::Stop(Finish finish) { m_tween.Kill(finish); }

void EasedAnimation::OnEnable() {
    if (m_auto) Restart();
}
