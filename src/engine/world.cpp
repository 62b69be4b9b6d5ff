/*
 * Drives the engine by running a frame's work in a fixed order: input and network, game logic,
 * tweens and clips, the picture, then the clean-up. After the engine's own work in a phase come
 * the steps that were registered for it. Steps, resets, unspent fixed time and the quit flag share
 * one state. Steps and application events are called through Try, so an exception ends that one
 * call and the rest still run.
 */
#include "engine/world.h"

#include "engine/clip_player.h"
#include "engine/delayed_calls.h"
#include "engine/engine.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/routines.h"
#include "engine/scene_keeper.h"
#include "engine/time.h"
#include "engine/tween.h"

namespace {
struct Turning {
    std::array<std::vector<std::function<void()>>, static_cast<size_t>(World::Phase::EndOfFrame) + 1> steps;
    std::vector<std::function<void()>> resets;
    float fixedTime = 0;  // that has passed without its fixed steps
    bool isQuitting = false;
};

// Parts of the engine add their steps before main.
Turning& State() {
    // Created at the first call, so it is ready for steps added before main whatever the order of
    // static initialisation. It is never deleted, so it also outlasts every static destructor.
    static Turning& state = *new Turning;
    return state;
}

void RunSteps(World::Phase phase) {
    const auto& steps = State().steps[static_cast<size_t>(phase)];
    for (size_t i = 0; i < steps.size(); ++i) World::Try(nullptr, "a step of the frame", steps[i]);
}

template<class Hook> void CallEverywhere(const char* name, Hook hook) {
    // Whether a component is active is asked right before its own call, so one that an earlier
    // hook switched off is left out.
    for (Component* component : Scenes::FindAll<Component>())
        if (component->IsActive()) World::Try(component, name, [&] { hook(*component); });
}
}  // namespace

void World::AddStep(Phase phase, std::function<void()> step) {
    State().steps[static_cast<size_t>(phase)].push_back(std::move(step));
}

void World::AddReset(std::function<void()> step) { State().resets.push_back(std::move(step)); }

void World::Frame(double seconds) {
    Engine& engine = Engine::Get();
    Routines& routines = Routines::Get();
    Time::Advance(seconds);
    routines.BeginFrame();

    Input::BeginFrame(Time::UnscaledDelta());
    RunSteps(Phase::Input);
    RunSteps(Phase::Network);
    float& fixedTime = State().fixedTime;
    // What is left after the last fixed step is carried into the next frame. With a FixedStep of
    // 0.02, a delta of 0.05 runs two steps and keeps 0.01; a delta of 0.015 may run none.
    for (fixedTime += Time::Delta(); fixedTime >= Time::FixedStep; fixedTime -= Time::FixedStep) {
        engine.CallFixedStepHooks();
        RunSteps(Phase::FixedStep);
        routines.RunFixedStep();
    }
    engine.CallFrameHooks();
    RunSteps(Phase::Update);
    DelayedCalls::Get().Run();
    RunSteps(Phase::DelayedCalls);
    routines.RunFrame();
    RunSteps(Phase::Routines);
    Tweens::Advance(Time::Delta(), Time::UnscaledDelta());
    ClipPlayer::AdvanceAll(Time::Delta());
    RunSteps(Phase::Animation);
    engine.CallLateFrameHooks();
    RunSteps(Phase::LateUpdate);
    RunSteps(Phase::Picture);
    routines.RunEndOfFrame();
    RunSteps(Phase::EndOfFrame);

    // The clean-up waits until every phase is over, so objects marked for destruction are still
    // there for the end-of-frame steps.
    engine.DestroyDue();
    SceneKeeper::Get().LoadRequested();
    engine.FreeMemory();
    SceneKeeper::Get().FreeEnded();
    Time::EndFrame();
}

void World::Focus(bool gained) {
    CallEverywhere("OnFocus", [gained](Component& component) { component.OnFocus(gained); });
}

void World::Pause(bool asleep, double sleptSeconds) {
    // The time asleep is added before the hooks run, so they already see it. It counts on waking
    // only; when falling asleep sleptSeconds is ignored.
    if (!asleep) Time::AdvanceAsleep(sleptSeconds);
    CallEverywhere("OnPause", [asleep](Component& component) { component.OnPause(asleep); });
}

void World::Quit() {
    // The flag is set before the hooks run, so a second Quit, even from within OnQuit, returns at
    // once and no component is told twice.
    if (std::exchange(State().isQuitting, true)) return;
    CallEverywhere("OnQuit", [](Component& component) { component.OnQuit(); });
}

bool World::IsQuitting() { return State().isQuitting; }

void World::Reset() {
    SceneKeeper::Get().Reset();
    Engine::Get().Reset();
    SceneKeeper::Get().FreeEnded();
    Tweens::Reset();
    Input::Reset();
    Time::Reset();
    // The registered resets run once the scenes are gone. The list itself stays, as do the steps,
    // so Reset can be called again and again.
    for (const auto& step : State().resets) step();
    State().fixedTime = 0;
    State().isQuitting = false;
}

void World::ReportException(const Object* whose, const char* what) {
    std::string place = what;
    if (const auto* component = dynamic_cast<const Component*>(whose))
        place += fmt::format(" of {} on {}", component->Kind().name, component->Owner()->Path());
    else if (const auto* object = dynamic_cast<const SceneObject*>(whose))
        place += fmt::format(" of {}", object->Path());
    // Throwing again without an operand brings back the exception being handled, to learn its
    // type. This works only inside a catch block; with no exception under way it would end the
    // program.
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Error("{}: {}", place, error.what());
    } catch (...) {
        Log::Error("{}: an exception of an unknown kind", place);
    }
}

// The routine's exception comes out of co_await and is caught here, so whoever waits for this one
// simply goes on.
Routine World::Try(const Object* whose, const char* what, Routine routine) {
    try {
        co_await std::move(routine);
    } catch (...) {
        ReportException(whose, what);
    }
}
