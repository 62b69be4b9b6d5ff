#pragma once

#include <cstdint>

// How a change is spread over its time. OutQuad is the one default of the game: quick at first, gentle at its end.
enum class Ease : uint8_t {
    OutQuad,
    Linear,
    InQuad,
    InOutQuad,
    InSine,
    OutSine,
    InOutSine,
    InCubic,
    OutCubic,
    InOutCubic,
    InOutQuint,
    InExpo,  // hardly moves until its end
    OutExpo,
    InBack,  // draws back before it goes
    OutBack,
    InOutBack,
    OutElastic,
    OutBounce,
};

// The share of the change that is done when this share (0..1) of the time has passed. Back and elastic eases leave 0..1
// on their way; all begin at exactly 0 and end at exactly 1.
float Eased(Ease ease, float time);
