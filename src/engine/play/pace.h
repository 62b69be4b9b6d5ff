#pragma once

#include <chrono>

#include "engine/play/sharpness.h"

// Keeps a game in a window at 30 frames a second, so that a phone stays cool: at half as many while people only watch,
// and at a few behind other programs. The world keeps its time, and the first touch finds the game awake.
class Pace {
public:
    static constexpr double FrameSeconds = 1.0 / 30;

    // Sleeps until the next frame is due. Answers the seconds since the last one.
    double Wait();
    // One frame of the game, with the window before and after it.
    void Show(double seconds);
    // The picture, as a step of the frame.
    static void Draw();
    // One frame for a play: in a window when it is due, elsewhere at once.
    static void PassFrame(double seconds = FrameSeconds);

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point m_last = Clock::now();
    Clock::time_point m_due = m_last;  // when the last frame was
    Sharpness m_sharpness;
};
