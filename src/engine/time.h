#pragma once

#include <cstdint>

// The engine's clocks. None of the frame clocks counts time asleep, and a stall is not replayed at once. Game rules
// that must survive sleep read Running(). The server's clock belongs to the game and is none of these.
namespace Time {
inline constexpr float FrameLimit = 0.1f;         // the longest frame that Delta admits
inline constexpr float FixedStep = 1.0f / 50.0f;  // of OnFixedStep

float Delta();          // seconds of this frame, at most FrameLimit, times Scale
float UnscaledDelta();  // seconds of this frame as they passed, without Scale
double Now();           // sum of Delta
int64_t Frame();        // frames since the start
float Scale();
void SetScale(float scale);

// Real seconds since the start of the process, sleep included. It stands still within a frame: all that happens there
// happens at one moment. Between two frames it can be read, too, as inside the focus and resume events, and has gone
// on.
double Running();

// Running() begins anew, and is moved by World::Frame and World::Pause alone: a play that nobody sees, and a test,
// repeat exactly. On the other clock, players have the game.
void UseVirtualClock();
void UsePlayersClock();
bool IsVirtual();

// What counts as now when something falls due: clocks are sums of rounded numbers.
inline constexpr double Tolerance = 1e-4;

// For World: a new frame, or time asleep, has begun or passed.
void Advance(double seconds);
void EndFrame();
void AdvanceAsleep(double seconds);
// For a play: they have passed on the players' clock, but not for the game.
void Forget(double seconds);
void Reset();
}  // namespace Time
