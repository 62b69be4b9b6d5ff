#include "engine/sequence.h"

#include "engine/tween_pool.h"

Sequence& Sequence::Then(Step start) {
    m_groups.push_back({std::move(start)});
    return *this;
}

Sequence& Sequence::With(Step start) {
    if (m_groups.empty()) return Then(std::move(start));
    m_groups.back().push_back(std::move(start));
    return *this;
}

Sequence& Sequence::Wait(float seconds) {
    return Then([seconds] { return Tweens::After(seconds, {}); });
}

Sequence& Sequence::Call(std::function<void()> action) {
    return Then([action = std::move(action)] {
        action();
        return Tween();
    });
}

Tween Sequence::Play(TweenOptions options) {
    TweenPool& pool = TweenPool::Get();
    Tween tween;
    TweenPool::State& state = pool.Make(0, std::move(options), tween);
    state.groups = std::make_unique<TweenPool::Groups>();
    state.groups->all = m_groups;
    return pool.Start(state, tween);
}

// Starts the next group, or the first one again. False when the last round is over.
bool TweenPool::StartGroup(State& state) {
    Groups& groups = *state.groups;
    if (groups.next == groups.all.size()) {
        if (groups.all.empty() || (state.rounds > 0 && ++state.round >= state.rounds)) return false;
        groups.next = 0;
    }
    groups.current.clear();
    for (const Sequence::Step& start : groups.all[groups.next++]) {
        const Tween tween = start();
        if (State* step = Find(tween)) {
            step->held = true;
            groups.current.push_back(tween);
        }
        if (!state.running) {  // the step has killed its own sequence
            Stop(state);
            break;
        }
    }
    return true;
}

float TweenPool::StepGroups(State& state, float seconds) {
    Groups& groups = *state.groups;
    // A round that takes no time at all must not hold up the frame for ever.
    size_t idleGroups = 0;
    while (state.running) {
        float left = seconds;
        bool busy = false;
        for (const Tween& tween : std::vector(groups.current)) {
            State* step = Find(tween);
            if (!step) continue;
            left = std::min(left, Step(*step, seconds));
            busy |= step->running;
        }
        if (!state.running || busy) return 0;
        idleGroups = left < seconds ? 0 : idleGroups + 1;
        seconds = left;
        if (state.rounds <= 0 && idleGroups > groups.all.size()) return 0;
        if (!StartGroup(state)) {
            if (state.onStep) state.onStep();
            if (state.running) End(state);
            return seconds;
        }
    }
    return 0;
}

void TweenPool::CompleteGroups(State& state) {
    // An endless one is completed by the end of the round under way.
    if (state.rounds <= 0) state.rounds = state.round + 1;
    do {
        for (const Tween& tween : std::vector(state.groups->current))
            if (State* step = Find(tween)) Complete(*step);
    } while (state.running && StartGroup(state));
}
