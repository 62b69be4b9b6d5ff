/*
 * Drives started coroutines from wait to wait. An await only files the running routine in a list
 * or among the sleepers and marks it as waiting; the parts of the frame later take those entries
 * and resume them. m_running heads a chain of records, one for each resume in progress, and every
 * await relies on it, so these waits work only inside a started routine. A stopped routine isn't
 * searched for in the lists: its Ref reads absent and its entry is skipped.
 */
#include "engine/routines.h"

#include "engine/component.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

void routine_detail::RunNext(std::coroutine_handle<> coroutine) noexcept { Routines::Get().RunNext(coroutine); }

void RoutineHandle::Stop() {
    if (RoutineRoot* root = m_root.Get()) Routines::Get().Stop(*root);
}

// The handle isn't needed here or in the other waits: the running record already names the
// innermost coroutine, which is the one that awaits.
void NextFrame::await_suspend(std::coroutine_handle<>) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.nextFrame);
}
void EndOfFrame::await_suspend(std::coroutine_handle<>) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.endOfFrame);
}
void NextFixedStep::await_suspend(std::coroutine_handle<>) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.fixedStep);
}
void Seconds::await_suspend(std::coroutine_handle<>) { Routines::Get().Sleep(seconds); }
void Until::await_suspend(std::coroutine_handle<>) {
    Routines& routines = Routines::Get();
    routines.WaitIn(routines.nextFrame, this);
}
// The root can be followed without a test because await_ready has just found the other routine
// running.
void WaitFor::await_suspend(std::coroutine_handle<>) { Routines::Get().WaitIn(other.m_root->waiters); }
bool Until::IsOver() noexcept {
    try {
        return holds();
    } catch (...) {
        // Answering true lets the routine go on, so that await_resume throws the error inside it,
        // where it can be caught.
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

    // Taken before the first resume, which runs the routine up to its first wait and may already
    // end it and delete the root.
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
    // A root found in this chain has coroutines on the call stack right now, so it is only marked
    // here and Leave deletes it later.
    Running* running = m_running;
    while (running && running->routine.root != &root) running = running->outer;
    root.BecomeAbsent();
    (root.previous ? root.previous->next : root.host->m_routines) = root.next;
    if (root.next) root.next->previous = root.previous;
    // Waiters are only queued, together with the time of the end; ResumeReady lets them go on.
    for (const WaitingRoutine& waiter : root.waiters) m_ready.push_back({waiter, now});
    if (running)
        running->isStopped = true;
    else
        delete &root;
}

// Inlined where 100,000 go on in a frame: what it would put on the stack costs a third of their time.
[[gnu::always_inline]] inline void Routines::Resume(Running& running, const WaitingRoutine& routine) {
    // Kept as a plain pointer because the Ref reads absent once the routine stops itself, and
    // Leave still needs the root. The condition may lie in a destroyed coroutine, so it isn't
    // touched before the root is known to be there.
    RoutineRoot* const root = routine.root.Get();
    if (!root) return;
    running.routine = routine;
    running.isWaiting = false;
    if (routine.condition && !routine.condition->IsOver()) WaitIn(nextFrame, routine.condition);
    while (running.routine.innermost && !running.isWaiting && !running.isStopped) running.routine.innermost.resume();
    if (!running.isWaiting || running.isStopped) [[unlikely]]
        Leave(running, *root);
}

void Routines::Resume(const WaitingRoutine& routine, double now) {
    Running running{.now = now, .outer = m_running};
    m_running = &running;
    Resume(running, routine);
    m_running = running.outer;
}

void Routines::ResumeAll(List& list) {
    Running running{.now = Time::Now(), .outer = m_running};
    m_running = &running;
    constexpr size_t Ahead = 8;  // coroutines may lie scattered in memory, so they are fetched before their turn
    for (size_t i = 0, count = list.size(); i < count; ++i) {
        if (i + Ahead < count) __builtin_prefetch(list[i + Ahead].innermost.address());
        Resume(running, list[i]);
    }
    m_running = running.outer;
    list.clear();
}

// It has ended, or has stopped itself.
void Routines::Leave(Running& running, RoutineRoot& root) {
    // Taken off the chain first, so that End doesn't find this root running and deletes it at
    // once.
    m_running = running.outer;
    if (running.isStopped) {
        delete &root;
    } else {
        if (const std::exception_ptr error = root.outermost.Coroutine().promise().error)
            World::Try(root.host, "a routine", [&] { std::rethrow_exception(error); });
        End(root, running.now);
    }
    // ResumeAll uses the same record for the next routine in its list, so it is reset and put
    // back.
    running.isStopped = false;
    m_running = &running;
}

void Routines::ResumeReady() {
    // Size and entry are read anew each time, by copy, since a resumed routine may end and append
    // its own waiters. A chain of routines waiting for each other thus unwinds in one call.
    for (size_t i = 0; i < m_ready.size(); ++i) {
        const Ready ready = m_ready[i];
        Resume(ready.routine, ready.since);
    }
    m_ready.clear();
}

void Routines::Sleep(double seconds) {
    if (seconds <= 0) return WaitIn(nextFrame);
    m_running->isWaiting = true;
    // Counted from the routine's own time: one due at 1.0 but woken by the frame at 1.02 that
    // sleeps 0.5 is due at 1.5, not 1.52. The rising order lets equal times wake first come, first
    // served.
    m_sleepers.push({m_running->now + seconds, ++m_order, m_running->routine.root, m_running->routine.innermost});
}

void Routines::BeginFrame() { m_thisFrame.swap(nextFrame); }  // the other is empty since the last RunFrame

void Routines::RunFrame() {
    ResumeAll(m_thisFrame);
    ResumeReady();
    // Sleepers wake in order of their due time, and one that sleeps again may come up in the same
    // frame: after a frame of 0.05, a loop of Seconds{0.01} catches up about five times.
    while (!m_sleepers.empty() && m_sleepers.top().due <= Time::Now() + Time::Tolerance) {
        const Sleeper sleeper = m_sleepers.top();
        m_sleepers.pop();
        Resume({sleeper.root, sleeper.innermost}, sleeper.due);
        ResumeReady();
    }
}

void Routines::RunFixedStep() {
    // Swapped out first, so that a routine awaiting the next step again lands in the other list
    // and runs once per step.
    m_resumed.swap(fixedStep);
    ResumeAll(m_resumed);
    ResumeReady();
}

void Routines::RunEndOfFrame() {
    m_resumed.swap(endOfFrame);
    ResumeAll(m_resumed);
    ResumeReady();
}
