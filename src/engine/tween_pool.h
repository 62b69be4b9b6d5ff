#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/sequence.h"
#include "engine/tween.h"

// Where the running tweens live. Only tween.cpp and sequence.cpp know it.
class TweenPool {
public:
    // The groups of a sequence, and the one under way.
    struct Groups {
        std::vector<std::vector<Sequence::Step>> all;
        size_t next = 0;
        std::vector<Tween> current;
    };

    struct State {
        uint32_t turn = 0;  // grows with each use of the slot, so that old handles read as ended
        bool running = false;
        bool begun = false;  // the delay is over and the first value is known
        bool held = false;   // a sequence moves it on, not the pool
        bool yoyo = false;
        bool unscaled = false;
        Ease ease = Ease::OutQuad;
        int rounds = 1;
        int round = 0;  // of a sequence
        float time = 0;
        float seconds = 0;
        bool hasTarget = false;
        bool hasOwner = false;
        Ref<Object> target;
        Ref<Object> owner;
        const TweenChannel* channel = nullptr;
        glm::vec4 from{0};
        glm::vec4 to{0};
        std::function<void(float)> apply;
        std::function<void()> onStep;
        std::function<void()> onEnd;
        std::unique_ptr<Groups> groups;
        std::string name;
    };

    static TweenPool& Get();

    // A new state with the options filled in; Start sets it going.
    State& Make(float seconds, TweenOptions&& options, Tween& tween);
    Tween Start(State& state, Tween tween);

    State* Find(const Tween& tween);
    void Stop(State& state);
    void Complete(State& state);
    void Advance(float seconds, float unscaledSeconds);
    // Moves one on. Answers the time that was left over when it ended.
    float Step(State& state, float seconds);

    template<class F> void ForEach(F&& visit) {
        for (size_t i = 0; i < m_active.size(); ++i)
            if (State& state = m_states[m_active[i]]; state.running) visit(state);
    }

private:
    float StepGroups(State& state, float seconds);
    bool StartGroup(State& state);
    void CompleteGroups(State& state);
    void Begin(State& state);
    void Apply(State& state, float share);
    void End(State& state);
    static bool IsOrphaned(const State& state);
    template<class F> void Guard(State& state, F&& work);

    std::deque<State> m_states;  // a callback may start more: what is running stays where it is
    std::vector<uint32_t> m_active;
    std::vector<uint32_t> m_free;
};
