#pragma once

#include <functional>

#include <glm/vec3.hpp>

#include "common/date_time.h"

// One thing that somebody does: a walk, a nap, a wave. Made by CharacterBehaviorUnit, which also keeps them all for
// another use.
struct Doing {
    // Free for another use, with nothing left of this one.
    void Reset();
    // What takes a while ends so many seconds from now, or when the clock is set back.
    void Last(double seconds);
    bool IsTimeUp() const;

    bool m_paused = false;  // free
    glm::vec3 m_nextPosition{0};
    DateTime m_duration;                 // when it ends, on the server's clock
    double m_seconds = 0;                // and how long it lasts
    std::function<void()> m_prepare;     // once, as it begins
    std::function<void()> m_finished;    // m_doing calls it, if anybody
    std::function<bool(float)> m_doing;  // in each tick; true: done
};
