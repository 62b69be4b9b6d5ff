#pragma once

#include "engine/component.h"

class CharacterBaseModel;

// Lets the clip of a thing move whoever uses it: a diving board has its diver jump at the right moment.
//     0.8 call PlayAnimation 19
class CharacterAnimationEvent : public Component {
public:
    void PlayAnimation(int32_t key);  // a CharacterAnimationState

    Ref<CharacterBaseModel> m_character;
};
