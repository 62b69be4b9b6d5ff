#pragma once

#include <algorithm>
#include <cmath>

#include <glm/glm.hpp>

// How far a drag has come, and along which way: a part of whatever tells swipes upwards from those aside.
class Swipe {
public:
    enum class Direction { None, Vertical, Horizontal };

    bool SwipeDistanceCheckMet() const {
        return std::max(VerticalMovementDistance(), HorizontalMovementDistance()) > m_minDistanceForSwipe;
    }
    bool IsVerticalSwipe() const { return VerticalMovementDistance() > HorizontalMovementDistance(); }
    float VerticalMovementDistance() const { return std::abs(m_fingerDownPosition.y - m_fingerUpPosition.y); }
    float HorizontalMovementDistance() const { return std::abs(m_fingerDownPosition.x - m_fingerUpPosition.x); }

protected:
    // Decides once it has come far enough, and measures from there on.
    void DetectSwipe() {
        if (m_swipe != Direction::None || !SwipeDistanceCheckMet()) return;
        m_swipe = IsVerticalSwipe() ? Direction::Vertical : Direction::Horizontal;
        m_fingerUpPosition = m_fingerDownPosition;
    }

    Direction m_swipe = Direction::None;
    glm::vec2 m_fingerUpPosition{0};    // from where it is measured
    glm::vec2 m_fingerDownPosition{0};  // where the finger is
    float m_minDistanceForSwipe = 30;
};
