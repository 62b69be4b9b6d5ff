#include "engine/routines.h"

#include "engine/component.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

void routine_detail::RunNext(std::coroutine_handle<> coroutine) noexcept { Routines::Get().RunNext(coroutine); }

void RoutineHandle::Stop() {
    if (RoutineRoot* root = m_root.Get()) Routines::Get().Stop(*root);
}

void NextFrame::await_suspend(std::coroutine_handle<> waiting) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.nextFrame, waiting);
}
void EndOfFrame::await_suspend(std::coroutine_handle<> waiting) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.endOfFrame, waiting);
}
void NextFixedStep::await_suspend(std::coroutine_handle<> waiting) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.fixedStep, waiting);
}
void Seconds::await_suspend(std::coroutine_handle<> waiting) { Routines::Get().Sleep(waiting, seconds); }
void Until::await_suspend(std::coroutine_handle<> waiting) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.nextFrame, waiting, this);
}
void WaitFor::await_suspend(std::coroutine_handle<> waiting) { Routines::Get().WaitIn(other.m_root->waiters, waiting); }
bool Until::IsOver() noexcept {
    try {
        return holds();
    } catch (...) {
        error = std::current_exception();
        return true;
    }
}

Routines& Routines::Get() {
    static Routines& routines = *new Routines;
    return routines;
}

// Somebody who is woken or started by a routine goes on from where in time that one is.
double Routines::Now() const { return m_running ? m_running->now : Time::Now(); }

RoutineHandle Routines::Start(Component& host, Routine routine) {
    auto* root = new RoutineRoot;
    root->outermost = std::move(routine);
    root->host = &host;
    root->next = host.m_routines;
    if (root->next) root->next->previous = root;
    host.m_routines = root;

    const RoutineHandle handle{Ref(root)};
    Resume({root, root->outermost.Coroutine()}, Now());
    return handle;
}

void Routines::Stop(RoutineRoot& root) {
    if (root.IsAlive()) End(root, Now());
}

void Routines::StopAll(Component& host) {
    while (host.m_routines) Stop(*host.m_routines);
}

void Routines::End(RoutineRoot& root, double now) {
    Running* running = m_running;
    while (running && running->root != &root) running = running->outer;
    root.BecomeAbsent();
    (root.previous ? root.previous->next : root.host->m_routines) = root.next;
    if (root.next) root.next->previous = root.previous;
    for (const WaitingRoutine& waiter : root.waiters) m_ready.push_back({waiter, now});
    if (running)
        running->isStopped = true;
    else
        delete &root;
}

void Routines::Resume(const WaitingRoutine& routine, double now) {
    RoutineRoot* const root = routine.root.Get();
    if (!root) return;
    Running running{routine.root, routine.innermost, now, m_running};
    m_running = &running;
    if (routine.condition && !routine.condition->IsOver()) WaitIn(nextFrame, routine.innermost, routine.condition);
    while (running.innermost && !running.isWaiting && !running.isStopped) running.innermost.resume();
    m_running = running.outer;

    if (running.isStopped) {  // it stopped itself
        delete root;
    } else if (!running.isWaiting) {
        if (const std::exception_ptr error = root->outermost.Coroutine().promise().error)
            World::Try(root->host, "a routine", [&] { std::rethrow_exception(error); });
        End(*root, now);
    }
}

void Routines::ResumeAll(List& list) {
    m_resumed.swap(list);  // those who wait anew gather in the other
    const double now = Time::Now();
    constexpr size_t Ahead = 8;  // coroutines may lie scattered in memory, so they are fetched before their turn
    for (size_t i = 0, count = m_resumed.size(); i < count; ++i) {
        if (i + Ahead < count) __builtin_prefetch(m_resumed[i + Ahead].innermost.address());
        Resume(m_resumed[i], now);
    }
    m_resumed.clear();
}

void Routines::ResumeReady() {
    for (size_t i = 0; i < m_ready.size(); ++i) {
        const Ready ready = m_ready[i];
        Resume(ready.routine, ready.since);
    }
    m_ready.clear();
}

void Routines::Sleep(std::coroutine_handle<> innermost, double seconds) {
    if (seconds <= 0) return WaitIn(nextFrame, innermost);
    m_running->isWaiting = true;
    m_sleepers.push({m_running->now + seconds, ++m_order, m_running->root, innermost});
}

void Routines::BeginFrame() { m_thisFrame.swap(nextFrame); }  // the other is empty since the last RunFrame

void Routines::RunFrame() {
    ResumeAll(m_thisFrame);
    ResumeReady();
    while (!m_sleepers.empty() && m_sleepers.top().due <= Time::Now() + Time::Tolerance) {
        const Sleeper sleeper = m_sleepers.top();
        m_sleepers.pop();
        Resume({sleeper.root, sleeper.innermost}, sleeper.due);
        ResumeReady();
    }
}

void Routines::RunFixedStep() {
    ResumeAll(fixedStep);
    ResumeReady();
}

void Routines::RunEndOfFrame() {
    ResumeAll(endOfFrame);
    ResumeReady();
}
