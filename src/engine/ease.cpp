/*
 * Turns the share of time that has passed into the share of the change that is done. Eased settles
 * both ends itself, so the formulas only need to hold between 0 and 1. Most curves are written as
 * ease-ins, from which Out and InOut derive the others.
 */
#include "engine/ease.h"

#include <numbers>

namespace {
constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Overshoot = 1.70158f;  // lets the back eases pass their goal by a tenth

// A fall, then three hops, each smaller than the one before.
float Bounce(float t) {
    constexpr float strength = 7.5625f;
    // A parabola with its lowest point at middle. Neighbouring hops meet at 1, so there is no jump
    // between them: at t = 0.5 the second gives 7.5625 * 0.0455² + 0.75, about 0.766.
    const auto hop = [t](float middle, float low) { return strength * (t - middle) * (t - middle) + low; };
    if (t < 1 / 2.75f) return hop(0, 0);
    if (t < 2 / 2.75f) return hop(1.5f / 2.75f, 0.75f);
    if (t < 2.5f / 2.75f) return hop(2.25f / 2.75f, 0.9375f);
    return hop(2.625f / 2.75f, 0.984375f);
}

// An ease-in run backwards is its ease-out; one after the other, at half size, they are its in-out.
template<class F> float Out(F in, float t) { return 1 - in(1 - t); }
// With Square, t = 0.25 gives 0.25 / 2 = 0.125 and t = 0.75 gives 1 - 0.25 / 2 = 0.875; both
// halves meet at 0.5.
template<class F> float InOut(F in, float t) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

float Square(float t) { return t * t; }
float Cube(float t) { return t * t * t; }
float Quint(float t) { return Cube(t) * t * t; }
// Starts near 0.001 instead of 0; the early return in Eased gives the exact 0.
float Expo(float t) { return std::exp2(10 * (t - 1)); }
float Sine(float t) { return 1 - std::cos(t * Pi / 2); }
float Back(float t, float overshoot = Overshoot) { return t * t * ((overshoot + 1) * t - overshoot); }
float BackIn(float t) { return Back(t); }
// InOut halves what it is given, the overshoot too, so this one draws back further.
float WideBackIn(float t) { return Back(t, Overshoot * 1.525f); }
}  // namespace

float Eased(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    switch (ease) {
    case Ease::OutQuad:
        return Out(Square, t);
    case Ease::Linear:
        return t;
    case Ease::InQuad:
        return Square(t);
    case Ease::InOutQuad:
        return InOut(Square, t);
    case Ease::InSine:
        return Sine(t);
    case Ease::OutSine:
        return Out(Sine, t);
    case Ease::InOutSine:
        return (1 - std::cos(t * Pi)) / 2;
    case Ease::InCubic:
        return Cube(t);
    case Ease::OutCubic:
        return Out(Cube, t);
    case Ease::InOutCubic:
        return InOut(Cube, t);
    case Ease::InOutQuint:
        return InOut(Quint, t);
    case Ease::InExpo:
        return Expo(t);
    case Ease::OutExpo:
        return Out(Expo, t);
    case Ease::InBack:
        return BackIn(t);
    case Ease::OutBack:
        return Out(BackIn, t);
    case Ease::InOutBack:
        return InOut(WideBackIn, t);
    case Ease::OutElastic:
        return std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * Pi / 0.3f) + 1;
    case Ease::OutBounce:
        return Bounce(t);
    }
    return t;
}
