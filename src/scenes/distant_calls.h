#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

class SoundClip;

// Now and then has the SoundSource of its object play one of these: gulls that nobody can foresee, so that an hour on
// the island doesn't sound like a loop.
class DistantCalls : public Component {
public:
    void OnEnable() override { StartRoutine(Call()); }

    FIELDS(m_clips, m_leastPause, m_longestPause)

private:
    Routine Call();

    std::vector<const SoundClip*> m_clips;
    float m_leastPause = 10;  // seconds
    float m_longestPause = 50;
};
