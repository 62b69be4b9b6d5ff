/*
 * Keeps the delayed calls of all components sorted by due time, and Run takes them from the front
 * until one lies in the future. Cancelling takes entries out of the same map, also from inside a
 * call that Run is making, so cancelled entries are parked in m_cancelled and destroyed only when
 * nothing runs.
 */
#include "engine/delayed_calls.h"

#include "engine/component.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
// More than the tolerance, so that a call never repeats without end in one frame.
constexpr float ShortestWait = 0.001f;
}

DelayedCalls& DelayedCalls::Get() {
    static DelayedCalls& calls = *new DelayedCalls;
    return calls;
}

void DelayedCalls::Add(Component& owner, std::string_view name, float seconds, std::function<void()> call,
                       float repeat) {
    if (repeat > 0) repeat = std::max(repeat, ShortestWait);
    m_calls.emplace(Time::Now() + std::max(seconds, ShortestWait),
                    Call{&owner, std::string(name), std::move(call), repeat});
}

void DelayedCalls::CancelIf(const std::function<bool(const Call&)>& isMeant) {
    for (auto each = m_calls.begin(); each != m_calls.end();) {
        const auto next = std::next(each);
        // The node is moved out whole instead of erased: a repeating call may be cancelling
        // itself, and its function must outlive its own run.
        if (isMeant(each->second)) m_cancelled.push_back(m_calls.extract(each));
        each = next;
    }
    if (!m_isRunning) std::exchange(m_cancelled, {}).clear();
}

void DelayedCalls::Cancel(const Component& owner, std::string_view name) {
    CancelIf([&](const Call& call) { return call.owner == &owner && call.name == name; });
}

void DelayedCalls::CancelAll(const Component& owner) {
    CancelIf([&](const Call& call) { return call.owner == &owner; });
}

bool DelayedCalls::Has(const Component& owner, std::string_view name) const {
    return std::ranges::any_of(
        m_calls, [&](const auto& each) { return each.second.owner == &owner && each.second.name == name; });
}

void DelayedCalls::DropOrphans() {
    if (std::exchange(m_hasOrphans, false)) CancelIf([](const Call& call) { return !call.owner->IsAlive(); });
}

void DelayedCalls::Run() {
    m_isRunning = true;
    const double now = Time::Now() + Time::Tolerance;
    while (!m_calls.empty() && m_calls.begin()->first <= now) {
        // A repeating one is put back first: it may cancel itself, or ask whether it is under way.
        Calls::node_type due = m_calls.extract(m_calls.begin());
        // A call without repeat is already out of the map here, so Has no longer finds it while it
        // runs; its node lives until the end of this turn.
        Call* const call = &due.mapped();
        Component* const owner = call->owner;
        if (!owner->IsAlive()) continue;
        if (call->repeat > 0) {
            // Counts from the due time, not from now, so the rhythm doesn't drift. Due at 2.0 with
            // a repeat of 0.5, in a frame at 3.1, it runs for 2.0, 2.5 and 3.0 and waits for 3.5.
            due.key() += call->repeat;
            m_calls.insert(std::move(due));
        }
        World::Try(owner, "a delayed call", [call] { call->call(); });
    }
    m_isRunning = false;
    std::exchange(m_cancelled, {}).clear();
}
