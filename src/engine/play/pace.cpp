#include "engine/play/pace.h"

#include <thread>

#include "engine/picture/device.h"
#include "engine/world.h"

double Pace::Wait() {
    constexpr auto frame = std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(FrameSeconds));
    std::this_thread::sleep_until(m_due);
    const Clock::time_point now = Clock::now();
    // A late frame keeps the beat of those before it; one that came a whole frame late begins a new beat.
    m_due = std::max(m_due + frame, now);
    return std::chrono::duration<double>(now - std::exchange(m_last, now)).count();
}

void Pace::Show(double seconds) {
    Device::PumpEvents();
    World::Frame(seconds);
    Device::Show();
}
