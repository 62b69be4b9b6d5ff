#pragma once

#include <functional>

// What makes the engine go round. The program calls Frame again and again; the parts of the engine (input, network,
// physics, tweens, picture) hang themselves into its phases.
namespace World {
// In the order in which a frame runs them.
enum class Phase {
    Input,      // input and gestures
    Network,    // replies from the network
    FixedStep,  // fixed steps; OnFixedStep and triggers
    Update,     // OnStart, OnFrame
    DelayedCalls,
    Routines,    // routines that waited for the next frame, for seconds, or for a condition
    Animation,   // tweens, then clips
    LateUpdate,  // OnLateFrame
    Picture,
    EndOfFrame,  // routines that waited for it; then objects are destroyed and memory is freed
};

// Adds a step to a phase, after those that are there. For parts of the engine, once at start.
void AddStep(Phase phase, std::function<void()> step);

// One frame that took so many real seconds.
void Frame(double seconds);

// The application's events, handed to every active component in hierarchy order. Asleep seconds count for
// Time::Running() before OnPause(false) and OnFocus(true) are called.
void Focus(bool gained);
void Pause(bool asleep, double sleptSeconds = 0);
void Quit();  // calls OnQuit and ends the main loop after this frame
bool IsQuitting();

// Ends every scene and forgets everything: the start of a test, or of a new game in the same process.
void Reset();
}  // namespace World
