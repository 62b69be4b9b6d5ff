#include "engine/time.h"

#include <ctime>

namespace {
// The one clock of the system that goes on while the device sleeps.
double DeviceSeconds() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct Clocks {
    float delta = 0;
    float unscaledDelta = 0;
    float scale = 1;
    double now = 0;
    int64_t frame = 0;
    bool hasSlept = false;  // since the last frame
    bool isVirtual = false;
    bool isInFrame = false;
    double moment = 0;  // of the latest frame
};
Clocks s_clocks;
double s_start = DeviceSeconds();
}  // namespace

float Time::Delta() { return s_clocks.delta; }
float Time::UnscaledDelta() { return s_clocks.unscaledDelta; }
double Time::Now() { return s_clocks.now; }
int64_t Time::Frame() { return s_clocks.frame; }
float Time::Scale() { return s_clocks.scale; }
void Time::SetScale(float scale) { s_clocks.scale = std::max(scale, 0.0f); }

double Time::Running() {
    constexpr double AfterFrame = 1e-8;  // what comes in then is no part of the frame, on the virtual clock either
    if (s_clocks.isInFrame) return s_clocks.moment;
    return s_clocks.isVirtual ? s_clocks.moment + AfterFrame : DeviceSeconds() - s_start;
}

void Time::UseVirtualClock() {
    s_clocks.moment = 0;
    s_clocks.isVirtual = true;
}

void Time::UsePlayersClock() { s_clocks.isVirtual = false; }

bool Time::IsVirtual() { return s_clocks.isVirtual; }

void Time::Advance(double seconds) {
    s_clocks.moment = s_clocks.isVirtual ? s_clocks.moment + seconds : DeviceSeconds() - s_start;
    s_clocks.isInFrame = true;
    // The first frame after a sleep may have been measured across it.
    if (std::exchange(s_clocks.hasSlept, false)) seconds = std::min<double>(seconds, FrameLimit);
    const double delta = std::min<double>(seconds, FrameLimit) * s_clocks.scale;
    s_clocks.unscaledDelta = static_cast<float>(seconds);
    s_clocks.delta = static_cast<float>(delta);
    s_clocks.now += delta;
    ++s_clocks.frame;
}

void Time::EndFrame() { s_clocks.isInFrame = false; }

// Of a sleep that the device has been through, its clock knows. Plays only say how long one was.
void Time::AdvanceAsleep(double seconds) {
    s_clocks.moment += seconds;
    s_start -= seconds;
    s_clocks.hasSlept = true;
}

void Time::Forget(double seconds) {
    s_start += seconds;
    s_clocks.hasSlept = true;
}

void Time::Reset() { s_clocks = {.isVirtual = s_clocks.isVirtual, .moment = s_clocks.moment}; }
