/*
 * Plays a list of steps as a routine on the host. Start stops the previous run and hands a copy of
 * the list to Update, which awaits Do for one step after another until one fails or breaks or the
 * list ends. By m_number a run knows whether a newer one has taken over, as a step or callback may
 * start one.
 */
#include "core/app_scheduler.h"

#include "engine/world.h"

using State = AppSchedulerUnitBase::State;

static RoutineOf<State> Do(std::shared_ptr<AppSchedulerUnitBase> unit) {
    if (unit->DelayTime() > 0) co_await Seconds{unit->DelayTime()};
    State state = unit->Start();
    // Asked at once, so that a condition which already holds costs no frame.
    if (state == State::Wait) state = unit->Wait();
    while (state == State::Wait) {
        co_await EndOfFrame{};
        state = unit->Wait();
    }
    co_return state;
}

void AppScheduler::SetMember(AppSchedulerUnits units) {
    if (!units.empty()) m_units = std::move(units);
}

RoutineHandle AppScheduler::Start(Component& host, OnStateChange onStateChange, OnStateComplete onStateComplete,
                                  OnComplete onComplete) {
    m_run.Stop();
    const int number = ++m_number;
    RoutineHandle run = host.StartRoutine(
        Update(&host, m_units, std::move(onStateChange), std::move(onStateComplete), std::move(onComplete)));
    // If run 1 starts run 2 from its first step, m_number is 2 here and m_run already belongs to
    // run 2.
    if (number == m_number)
        m_run = run;
    else
        run.Stop();  // its first step has started another one
    return run;
}

Routine AppScheduler::Update(Component* host, AppSchedulerUnits units, OnStateChange onStateChange,
                             OnStateComplete onStateComplete, OnComplete onComplete) {
    const int run = m_number;
    AppSchedulerUnitBase* failed = nullptr;
    const int count = static_cast<int>(units.size());
    for (int i = 0; i < count && !failed; ++i) {
        AppSchedulerUnitBase& unit = *units[static_cast<size_t>(i)];
        State state;
        try {
            if (onStateChange) onStateChange(unit, i + 1, count);
            state = co_await Do(units[static_cast<size_t>(i)]);
            if (run != m_number) co_return;
            if (state == State::Success && onStateComplete) onStateComplete(unit);
        } catch (...) {
            state = State::Fail;
            World::ReportException(host, ("the step \"" + unit.Description() + '"').c_str());
        }
        if (state == State::Break || run != m_number) co_return;
        if (state == State::Fail)
            failed = &unit;
        else
            co_await EndOfFrame{};
    }
    // Emptied before the callback, or a list that it sets for the next run would be lost. The
    // failed step stays alive in units.
    m_units.clear();
    if (onComplete) onComplete(failed);
}
