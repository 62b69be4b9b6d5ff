#pragma once

#include <string>

#include "engine/animated_property.h"
#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/tween.h"

// An eased change authored on an object, started by code that knows only its id ("Show", "Hide"):
//
//     UIOffer  EasedAnimation id=Show property=scale from=0.8,0.8,0.8 to=1,1,1 duration=0.25 ease=OutBack
//
// An object may have several. The property is one of animated_property.h; rotations are written in degrees.
class EasedAnimation : public Component {
public:
    const std::string& AnimationId() const { return m_id; }
    // Of all its rounds, without the delay; 0 when it never ends.
    float Duration() const { return m_duration * static_cast<float>(std::max(m_rounds, 0)); }
    float Delay() const { return m_delay; }

    // From its start, also when it is under way.
    Tween Restart();
    // Back to its start, at rest.
    void Rewind();
    void Stop(Finish finish = Finish::Stop);
    bool IsPlaying() const { return m_tween.IsRunning(); }

    void OnEnable() override;

    FIELDS(m_id, m_property, m_from, m_to, m_relative, m_duration, m_delay, m_ease, m_rounds, m_yoyo, m_auto)

private:
    bool Bind();
    glm::vec4 ValueOf(const std::string& text) const;
    void Apply(float share) const;

    std::string m_id;
    std::string m_property = "position";
    std::string m_from;  // empty: what the object had when it first played
    std::string m_to;
    bool m_relative = false;  // m_to is counted from the start
    float m_duration = 0.3f;
    float m_delay = 0;
    Ease m_ease = Ease::OutQuad;
    int m_rounds = 1;  // 0: for ever
    bool m_yoyo = false;
    bool m_auto = false;  // plays whenever it is enabled

    AnimatedProperty m_bound;
    glm::vec4 m_start{0};
    glm::vec4 m_end{0};
    Tween m_tween;
};
