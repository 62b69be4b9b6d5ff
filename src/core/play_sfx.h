#pragma once

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/resources.h"

class SoundClip;

// Sounds that clips call for by their number, in an event: 0.4 call PlaySFX 1
class PlaySfx : public Component {
public:
    void PlaySFX(int32_t index);
    FIELDS(m_clips)

private:
    std::vector<const SoundClip*> m_clips;
};
