#include "core/app_scheduler.h"

using State = AppSchedulerUnitBase::State;

void AppScheduler::SetMember(AppSchedulerUnits units) {
    if (!units.empty()) m_units = std::move(units);
}

void AppScheduler::Start(Component& host, OnStateChange onStateChange, OnStateComplete onStateComplete,
                         OnComplete onComplete) {
    m_onStateChange = std::move(onStateChange);
    m_onStateComplete = std::move(onStateComplete);
    m_onComplete = std::move(onComplete);
    host.StartRoutine(Update());
}

Routine AppScheduler::Update() {
    AppSchedulerUnitBase* failed = nullptr;
    const int count = static_cast<int>(m_units.size());
    for (int i = 0; i < count && !failed; ++i) {
        const std::shared_ptr<AppSchedulerUnitBase> unit = m_units[static_cast<size_t>(i)];
        if (m_onStateChange) m_onStateChange(*unit, i + 1, count);
        if (unit->DelayTime() > 0) co_await Seconds{unit->DelayTime()};

        State state = unit->Start();
        if (state == State::Wait) state = unit->Wait();
        while (state == State::Wait) {
            co_await EndOfFrame{};
            state = unit->Wait();
        }
        if (state == State::Break) co_return;
        if (state == State::Fail) {
            failed = unit.get();
        } else {
            if (m_onStateComplete) m_onStateComplete(*unit);
            co_await EndOfFrame{};
        }
    }
    const AppSchedulerUnits finished = std::exchange(m_units, {});  // keeps the failed one for the callback
    if (m_onComplete) m_onComplete(failed);
}
