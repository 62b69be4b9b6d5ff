#include "engine/routines.h"

#include "engine/component.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

void routine_detail::Call(PromiseBase& caller, PromiseBase& callee, std::coroutine_handle<> callerHandle,
                          std::coroutine_handle<> calleeHandle) noexcept {
    callee.root = caller.root;
    callee.caller = callerHandle;
    callee.root->innermost = calleeHandle;
}

void routine_detail::Return(PromiseBase& promise) noexcept { promise.root->innermost = promise.caller; }

void RoutineHandle::Stop() {
    if (RoutineRoot* root = m_root.Get()) Routines::Get().Stop(*root);
}

void NextFrame::Block(RoutineRoot* root) { Routines::WaitIn(Routines::Get().nextFrame, *root); }
void EndOfFrame::Block(RoutineRoot* root) { Routines::WaitIn(Routines::Get().endOfFrame, *root); }
void NextFixedStep::Block(RoutineRoot* root) { Routines::WaitIn(Routines::Get().fixedStep, *root); }
void Seconds::Block(RoutineRoot* root, float seconds) { Routines::Get().Sleep(*root, seconds); }
void Until::Block(RoutineRoot* root, Until* until) {
    root->condition = until;
    Routines::WaitIn(Routines::Get().nextFrame, *root);
}
bool Until::IsOver() noexcept {
    try {
        return holds();
    } catch (...) {
        error = std::current_exception();
        return true;
    }
}
void WaitFor::Block(RoutineRoot* root, const RoutineHandle& other) { Routines::WaitIn(other.m_root->waiters, *root); }

Routines& Routines::Get() {
    static Routines& routines = *new Routines;
    return routines;
}

RoutineHandle Routines::Start(Component& host, Routine routine) {
    auto* root = new RoutineRoot;
    root->innermost = routine.Coroutine();
    routine.Coroutine().promise().root = root;
    root->outermost = std::move(routine);
    root->host = &host;
    root->next = host.m_routines;
    if (root->next) root->next->previous = root;
    host.m_routines = root;

    const RoutineHandle handle{Ref(root)};
    Resume(*root, m_running ? m_running->now : Time::Now());
    return handle;
}

void Routines::Stop(RoutineRoot& root) {
    if (!root.IsAlive()) return;
    root.BecomeAbsent();
    (root.previous ? root.previous->next : root.host->m_routines) = root.next;
    if (root.next) root.next->previous = root.previous;
    for (const Ref<RoutineRoot>& each : root.waiters)
        if (RoutineRoot* waiter = each.Get()) {
            waiter->now = root.now;
            m_ready.push_back(each);
        }
    if (!root.isRunning) delete &root;
}

void Routines::StopAll(Component& host) {
    while (host.m_routines) Stop(*host.m_routines);
}

void Routines::Resume(RoutineRoot& root, double now) {
    RoutineRoot* const outer = std::exchange(m_running, &root);
    root.now = now;
    root.isRunning = true;
    root.isWaiting = root.condition && !root.condition->IsOver();
    if (root.isWaiting)
        nextFrame.push_back(&root);
    else
        root.condition = nullptr;
    while (root.innermost && !root.isWaiting && root.IsAlive()) root.innermost.resume();
    root.isRunning = false;
    m_running = outer;

    if (!root.IsAlive()) {  // it stopped itself
        delete &root;
    } else if (!root.innermost) {
        if (const std::exception_ptr error = root.outermost.Coroutine().promise().error)
            World::Try(root.host, "a routine", [&] { std::rethrow_exception(error); });
        Stop(root);
    }
}

void Routines::ResumeAll(List& list) {
    // The list may grow meanwhile: those who wait anew stand behind the count.
    const size_t count = list.size();
    const double now = Time::Now();
    for (size_t i = 0; i < count; ++i)
        if (RoutineRoot* root = list[i].Get()) Resume(*root, now);
    list.erase(list.begin(), list.begin() + static_cast<ptrdiff_t>(count));
}

void Routines::ResumeReady() {
    for (size_t i = 0; i < m_ready.size(); ++i)
        if (RoutineRoot* root = m_ready[i].Get()) Resume(*root, root->now);
    m_ready.clear();
}

void Routines::Sleep(RoutineRoot& root, double seconds) {
    if (seconds <= 0) return WaitIn(nextFrame, root);
    root.isWaiting = true;
    m_sleepers.push({root.now + seconds, ++m_order, &root});
}

void Routines::BeginFrame() { m_thisFrame.swap(nextFrame); }  // the other is empty since the last RunFrame

void Routines::RunFrame() {
    ResumeAll(m_thisFrame);
    ResumeReady();
    while (!m_sleepers.empty() && m_sleepers.top().due <= Time::Now() + Time::Tolerance) {
        const Sleeper sleeper = m_sleepers.top();
        m_sleepers.pop();
        if (RoutineRoot* root = sleeper.root.Get()) Resume(*root, sleeper.due);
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
