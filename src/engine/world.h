#pragma once

#include <functional>
#include <utility>

class Object;
template<class T> class RoutineOf;

// What makes the engine go round. The program calls Frame again and again; the parts of the engine (input, network,
// physics, tweens, picture) hang themselves into its phases.
namespace World {
// In the order in which a frame runs them.
enum class Phase {
    Input,      // input and gestures
    Network,    // replies from the network
    FixedStep,  // OnFixedStep, then triggers: none or several times in a frame
    Update,     // OnStart, OnFrame
    DelayedCalls,
    Routines,    // routines that waited for the next frame, for seconds, or for a condition
    Animation,   // tweens, then clips
    LateUpdate,  // OnLateFrame
    Picture,
    EndOfFrame,  // routines that waited for it; then objects are destroyed and memory is freed
};

// Adds a step to a phase, after what the phase does itself. For parts of the engine, once in the life of the process:
// Reset leaves them.
void AddStep(Phase phase, std::function<void()> step);

// One frame that took so many real seconds.
void Frame(double seconds);

// The application's events, handed to every active component in hierarchy order. Time::Running() knows of the time
// asleep before OnPause(false) and OnFocus(true) are called; a play says here how long that was.
void Focus(bool gained);
void Pause(bool asleep, double sleptSeconds = 0);
void Quit();  // calls OnQuit; the main loop ends after this frame
bool IsQuitting();

// Ends every scene and forgets everything: the start of a test, or of a new game in the same process.
void Reset();
// What a part of the engine does then, once the scenes are gone.
void AddReset(std::function<void()> step);

// Logs the exception under way with its place: what was called, and whose it was (an object, a component, or null).
void ReportException(const Object* whose, const char* what);

// How the engine calls anything of the game's: what it throws is logged, and the frame goes on.
template<class F> void Try(const Object* whose, const char* what, F&& call) {
    try {
        std::forward<F>(call)();
    } catch (...) {
        ReportException(whose, what);
    }
}
// The same for a routine, which is waited for:  co_await World::Try(this, "the way home", WalkHome());
RoutineOf<void> Try(const Object* whose, const char* what, RoutineOf<void> routine);
}  // namespace World
