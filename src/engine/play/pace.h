#pragma once

#include <chrono>

// Keeps a game in a window at 30 frames a second, so that a phone stays cool.
class Pace {
public:
    static constexpr double FrameSeconds = 1.0 / 30;

    // Sleeps until the next frame is due. Answers the seconds since the last one.
    double Wait();
    // One frame of the game, with the window before and after it.
    void Show(double seconds);

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point m_last = Clock::now();
    Clock::time_point m_due = m_last;
};
