/*
 * Changes values over time: properties of objects through a channel, or a number handed to a
 * function. Each tween is a State in one pool; a Tween is only its slot and turn, which find
 * nothing once it has ended. A new tween gets its State from Make, is told what to change and goes
 * to Start; from then on Advance moves it. Ending or stopping only marks a State, and its slot
 * becomes free at the end of Advance.
 */
#include "engine/tween.h"

#include "engine/packed_rotation.h"
#include "engine/path.h"
#include "engine/scene_object.h"
#include "engine/tween_pool.h"
#include "engine/world.h"

TweenPool& TweenPool::Get() {
    static TweenPool pool;
    return pool;
}

// Fills in the options only. What the tween changes must be set before Start, which may already
// apply it.
TweenPool::State& TweenPool::Make(float seconds, TweenOptions&& options, Tween& tween) {
    uint32_t slot;
    if (m_free.empty()) {
        slot = static_cast<uint32_t>(m_states.size());
        m_states.emplace_back();
    } else {
        slot = m_free.back();
        m_free.pop_back();
    }
    m_active.push_back(slot);

    State& state = m_states[slot];
    ++state.turn;
    state.running = true;
    state.yoyo = options.yoyo;
    state.unscaled = options.unscaled;
    state.ease = options.ease;
    state.rounds = options.rounds;
    // A delay is time below zero: one of 0.5 starts at -0.5, and nothing is applied before 0 is
    // reached.
    state.time = -std::max(options.delay, 0.0f);
    state.seconds = seconds;
    state.name = options.name;
    state.hasOwner = options.of != nullptr;
    state.owner = const_cast<Object*>(options.of);
    state.onStep = std::move(options.onStep);
    state.onEnd = std::move(options.onEnd);
    tween = Tween(slot, state.turn);
    return state;
}

Tween TweenPool::Start(State& state, Tween tween) {
    // Without a delay the start value is read now, so later changes of the property don't shift
    // it. A tween of no length runs through to its onEnd here, before the caller has the handle.
    if (state.time >= 0) {
        if (state.groups || state.seconds <= 0)
            Step(state, 0);
        else
            Guard(state, [&] { Begin(state); });
    }
    return tween;
}

TweenPool::State* TweenPool::Find(const Tween& tween) {
    if (tween.m_turn == 0) return nullptr;
    State& state = m_states[tween.m_slot];
    return state.turn == tween.m_turn && state.running ? &state : nullptr;
}

// A reference that is null can't tell an object that is gone from one that was never given; the
// flags can.
bool TweenPool::IsOrphaned(const State& state) {
    return (state.hasTarget && !state.target) || (state.hasOwner && !state.owner);
}

// What a callback throws ends its tween, not the frame.
template<class F> void TweenPool::Guard(State& state, F&& work) {
    bool isDone = false;
    World::Try(state.hasOwner ? state.owner.Get() : state.target.Get(), "a tween", [&] {
        work();
        isDone = true;
    });
    // Stop, unlike End, leaves onEnd uncalled.
    if (!isDone) Stop(state);
}

void TweenPool::Begin(State& state) {
    state.begun = true;
    if (state.channel) state.from = state.channel->get(state.target.Get());
}

void TweenPool::Apply(State& state, float share) {
    const float eased = Eased(state.ease, share);
    if (!state.channel) {
        // A plain number uses x alone. At share 1 the target is given exactly, whatever rounding
        // and ease make of it: from 10 to 20, an eased 0.25 gives 12.5, share 1 gives 20.
        if (state.apply) state.apply(share >= 1 ? state.to.x : state.from.x + (state.to.x - state.from.x) * eased);
    } else if (state.channel->isRotation) {
        const glm::quat now = glm::slerp(UnpackRotation(state.from), UnpackRotation(state.to), eased);
        state.channel->set(state.target.Get(), PackRotation(now));
    } else {
        state.channel->set(state.target.Get(), share >= 1 ? state.to : state.from + (state.to - state.from) * eased);
    }
}

void TweenPool::End(State& state) {
    // Marked first, so that the tween is already over for its onEnd: Tween::Kill from in there
    // does nothing.
    state.running = false;
    if (state.onEnd) state.onEnd();
}

// Answers the seconds it had no use for. An orphan gives back all of them, a tween still in its
// delay none.
float TweenPool::Step(State& state, float seconds) {
    if (IsOrphaned(state)) {
        Stop(state);
        return seconds;
    }
    state.time += seconds;
    if (state.time < 0) return 0;
    float left = 0;
    Guard(state, [&] {
        if (state.groups) {
            left = StepGroups(state, std::min(seconds, state.time));
            return;
        }
        if (!state.begun) Begin(state);
        // Rounds of 0 or less repeat for ever, but only with a length. Without one they count as a
        // single round, over at once.
        const bool endless = state.rounds <= 0 && state.seconds > 0;
        const int rounds = std::max(state.rounds, 1);
        // With seconds 2 and rounds 3, a time of 5 is 2.5 rounds: round 2, share 0.5. At 6.5 it is
        // over: round stays 2, share is 1, and 0.5 seconds are left.
        const float whole = state.seconds > 0 ? state.time / state.seconds : static_cast<float>(rounds);
        const bool over = !endless && whole >= static_cast<float>(rounds);
        const int round = over ? rounds - 1 : static_cast<int>(whole);
        const float share = over ? 1 : whole - static_cast<float>(round);
        // Takes off rounds in pairs, which keeps time small and a yoyo's direction the same: with
        // seconds 1, 5.25 becomes 1.25, and rounds 5 and 1 are both odd.
        if (endless && round >= 2) state.time -= 2 * state.seconds * static_cast<float>(round / 2);

        Apply(state, state.yoyo && round % 2 ? 1 - share : share);
        if (state.onStep) state.onStep();
        // apply or onStep may have stopped the tween, and then no onEnd may follow.
        if (over && state.running) {
            left = std::max(state.time - std::max(state.seconds, 0.0f) * static_cast<float>(rounds), 0.0f);
            End(state);
        }
    });
    return left;
}

// The steps under way in groups are States of their own, so they are stopped as well, at any
// depth. Values stay where they are.
void TweenPool::Stop(State& state) {
    state.running = false;
    if (!state.groups) return;
    for (const Tween& tween : state.groups->current)
        if (State* step = Find(tween)) Stop(*step);
}

void TweenPool::Complete(State& state) {
    if (IsOrphaned(state)) return Stop(state);
    Guard(state, [&] {
        if (state.groups) {
            CompleteGroups(state);
        } else {
            // A tween still in its delay has no start value yet, and a yoyo with an even number of
            // rounds ends on it: share 0 for 2 rounds, as in Step.
            if (!state.begun) Begin(state);
            Apply(state, state.yoyo && state.rounds > 0 && state.rounds % 2 == 0 ? 0 : 1);
            if (state.onStep) state.onStep();
        }
        if (state.running) End(state);
    });
}

void TweenPool::Advance(float seconds, float unscaledSeconds) {
    // Tweens that callbacks start during the loop lie beyond count, and are first moved by the
    // next Advance.
    const size_t count = m_active.size();
    for (size_t i = 0; i < count; ++i) {
        State& state = m_states[m_active[i]];
        if (state.running && !state.held) Step(state, state.unscaled ? unscaledSeconds : seconds);
    }
    // Slots are freed only here, so that no callback is destroyed while it runs.
    std::erase_if(m_active, [&](uint32_t slot) {
        State& state = m_states[slot];
        if (state.running) return false;
        // The turn survives the reset. If it began at 0 again, an old Tween could match a later
        // use of the slot.
        const uint32_t turn = state.turn;
        state = {};
        state.turn = turn;
        m_free.push_back(slot);
        return true;
    });
}

bool Tween::IsRunning() const { return TweenPool::Get().Find(*this) != nullptr; }

void Tween::Kill(Finish finish) {
    TweenPool& pool = TweenPool::Get();
    TweenPool::State* state = pool.Find(*this);
    if (!state) return;
    finish == Finish::Complete ? pool.Complete(*state) : pool.Stop(*state);
}

namespace {
// These casts are unchecked: the channels below may only be given SceneObjects, which the
// parameters of Turn and TurnInWorld ensure.
const SceneObject& AsObject(const Object* object) { return *static_cast<const SceneObject*>(object); }
SceneObject& AsObject(Object* object) { return *static_cast<SceneObject*>(object); }

const TweenChannel s_turn{
    [](const Object* object) { return PackRotation(AsObject(object).LocalRotation()); },
    [](Object* object, const glm::vec4& v) { AsObject(object).SetLocalRotation(UnpackRotation(v)); }, true};
const TweenChannel s_turnInWorld{
    [](const Object* object) { return PackRotation(AsObject(object).Rotation()); },
    [](Object* object, const glm::vec4& v) { AsObject(object).SetRotation(UnpackRotation(v)); }, true};
}  // namespace

Tween Tweens::Change(Object* target, const TweenChannel& channel, const glm::vec4& to, float seconds,
                     TweenOptions options) {
    if (!target) return {};
    TweenPool& pool = TweenPool::Get();
    Tween tween;
    TweenPool::State& state = pool.Make(seconds, std::move(options), tween);
    state.hasTarget = true;
    state.target = target;
    // Only the address is kept, so a channel has to outlive its tweens.
    state.channel = &channel;
    state.to = to;
    return pool.Start(state, tween);
}

Tween Tweens::Move(SceneObject* object, const glm::vec3& to, float seconds, TweenOptions options) {
    return To<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>(object, to, seconds, std::move(options));
}
Tween Tweens::Scale(SceneObject* object, const glm::vec3& to, float seconds, TweenOptions options) {
    return To<&SceneObject::LocalScale, &SceneObject::SetLocalScale>(object, to, seconds, std::move(options));
}
Tween Tweens::MoveInWorld(SceneObject* object, const glm::vec3& to, float seconds, TweenOptions options) {
    return To<&SceneObject::Position, &SceneObject::SetPosition>(object, to, seconds, std::move(options));
}
Tween Tweens::Turn(SceneObject* object, const glm::quat& to, float seconds, TweenOptions options) {
    return Change(object, s_turn, PackRotation(to), seconds, std::move(options));
}
Tween Tweens::TurnInWorld(SceneObject* object, const glm::quat& to, float seconds, TweenOptions options) {
    return Change(object, s_turnInWorld, PackRotation(to), seconds, std::move(options));
}

Tween Tweens::Value(float from, float to, float seconds, std::function<void(float)> apply, TweenOptions options) {
    TweenPool& pool = TweenPool::Get();
    Tween tween;
    TweenPool::State& state = pool.Make(seconds, std::move(options), tween);
    state.from.x = from;
    state.to.x = to;
    state.apply = std::move(apply);
    return pool.Start(state, tween);
}

Tween Tweens::Follow(SceneObject* object, Path path, float seconds, TweenOptions options,
                     std::function<void(size_t)> onPoint) {
    if (!object) return {};
    // A walk belongs to its walker unless its options say otherwise; it dies with him in any case.
    if (!options.of) options.of = object;
    return Value(
        0, 1, seconds,
        [walker = Ref(object), path = std::move(path), onPoint = std::move(onPoint), reached = size_t(0),
         first = true](float share) mutable {
            if (!walker) return;
            walker->SetLocalPosition(path.At(share));
            if (!onPoint || path.PointCount() == 0) return;
            if (std::exchange(first, false)) onPoint(0);
            // One step may pass several points, and each is told in turn: reached 1 and now 4 give
            // 2, 3 and 4. As reached never falls, a yoyo or another round tells none again.
            for (const size_t now = path.PointReached(share); reached < now;) onPoint(++reached);
        },
        std::move(options));
}

// A tween of no length behind a delay: once that is over, Step has nothing to apply and goes on to
// the action. With no delay at all the action runs inside this call. An onEnd in the options is
// replaced.
Tween Tweens::After(float seconds, std::function<void()> action, TweenOptions options) {
    options.delay += seconds;
    options.onEnd = std::move(action);
    return Value(0, 1, 0, {}, std::move(options));
}

void Tweens::Kill(const Object* target, Finish finish, std::string_view name) {
    if (!target) return;
    TweenPool& pool = TweenPool::Get();
    pool.ForEach([&](TweenPool::State& state) {
        if (state.target.Id() != target->Id() && state.owner.Id() != target->Id()) return;
        if (!name.empty() && state.name != name) return;
        finish == Finish::Complete ? pool.Complete(state) : pool.Stop(state);
    });
}

void Tweens::Kill(std::string_view name, Finish finish) {
    TweenPool& pool = TweenPool::Get();
    pool.ForEach([&](TweenPool::State& state) {
        // An empty name means the tweens without one here, not all of them.
        if (state.name == name) finish == Finish::Complete ? pool.Complete(state) : pool.Stop(state);
    });
}

bool Tweens::IsRunning(std::string_view name) {
    bool found = false;
    TweenPool::Get().ForEach([&](const TweenPool::State& state) { found |= state.name == name; });
    return found;
}

bool Tweens::IsRunning(const Object* target, std::string_view name) {
    bool found = false;
    TweenPool::Get().ForEach([&](const TweenPool::State& state) {
        const bool isIts = state.target.Id() == target->Id() || state.owner.Id() == target->Id();
        found |= isIts && (name.empty() || state.name == name);
    });
    return found;
}

size_t Tweens::Count() {
    size_t count = 0;
    TweenPool::Get().ForEach([&](const TweenPool::State&) { ++count; });
    return count;
}

void Tweens::Advance(float seconds, float unscaledSeconds) { TweenPool::Get().Advance(seconds, unscaledSeconds); }

// Calls no onEnd. Advance without time then frees the slots, which would destroy a callback that
// is still running, so this must not be called from within one.
void Tweens::Reset() {
    TweenPool& pool = TweenPool::Get();
    pool.ForEach([&](TweenPool::State& state) { pool.Stop(state); });
    pool.Advance(0, 0);
}
