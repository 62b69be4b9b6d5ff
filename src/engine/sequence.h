#pragma once

#include "engine/tween.h"

// Tweens one after another, or side by side. Each step is a function that starts its tween when its turn has come:
//
//     Sequence()
//         .Then([=] { return Tweens::Scale(icon, glm::vec3(1.2f), 0.1f); })
//         .With([=] { return Tweens::Move(icon, above, 0.1f); })     // at the same time as the one before
//         .Wait(0.5f)
//         .Call([=] { icon->SetActive(false); })
//         .Play({.of = icon});
//
// Time that one step has left over goes to the next. Killing the sequence kills the step under way; completing it runs
// every step to its end, in order. Of the options, ease and yoyo mean nothing here.
class Sequence {
public:
    using Step = std::function<Tween()>;

    Sequence& Then(Step start);
    Sequence& With(Step start);
    Sequence& Wait(float seconds);
    Sequence& Call(std::function<void()> action);
    Tween Play(TweenOptions options = {});

private:
    std::vector<std::vector<Step>> m_groups;
};
