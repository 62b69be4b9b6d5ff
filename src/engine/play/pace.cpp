#include "engine/play/pace.h"

#include <thread>

#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/picture/window_events.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
using WindowEvents::Audience;

constexpr double ForOnlookers = 2 * Pace::FrameSeconds, Behind = 0.4;

bool s_draws = true;

double SecondsFor(Audience audience) {
    return audience == Audience::Player ? Pace::FrameSeconds : audience == Audience::Onlooker ? ForOnlookers : Behind;
}
}  // namespace

double Pace::Wait() {
    const auto length = [](double seconds) {
        return std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    };
    const auto frame = length(SecondsFor(WindowEvents::TheAudience()));
    const Clock::time_point due = m_due + frame;
    std::this_thread::sleep_until(std::min(due, m_last + length(FrameSeconds)));
    Device::AwaitEvent(std::chrono::duration<double>(due - Clock::now()).count());
    const Clock::time_point now = Clock::now();
    // A late frame keeps the beat of those before it; one that came a whole frame late, or early for a touch, begins a
    // new beat.
    m_due = now < due ? now : std::max(due, now - frame);
    return std::chrono::duration<double>(now - std::exchange(m_last, now)).count();
}

void Pace::Show(double seconds) {
    Device::PumpEvents();
    const bool isSeen = WindowEvents::TheAudience() != Audience::Nobody;
    const Clock::time_point begin = Clock::now();
    // The world admits no longer frames, and only the last one is drawn. A stall isn't made up for.
    const bool isLong = !isSeen && seconds < 2 * Behind;
    s_draws = false;
    for (; isLong && seconds > Time::FrameLimit; seconds -= Time::FrameLimit) World::Frame(Time::FrameLimit);
    s_draws = true;
    World::Frame(seconds);
    Device::Show();
    if (isSeen) Picture::SetSharpness(m_sharpness.After(std::chrono::duration<double>(Clock::now() - begin).count()));
}

void Pace::Draw() {
    if (s_draws) Picture::Draw();
}

void Pace::PassFrame(double seconds) {
    static Pace pace;
    Device::IsVisible() ? pace.Show(pace.Wait()) : World::Frame(seconds);
}
