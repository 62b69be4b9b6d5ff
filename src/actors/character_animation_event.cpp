/*
 * Hands the number from a clip's call to the assigned character as an animation state; without a
 * character nothing happens.
 */
#include "actors/character_animation_event.h"

#include "actors/character_base_model.h"
#include "engine/operation.h"

REGISTER_COMPONENT(CharacterAnimationEvent);
REGISTER_OPERATION(CharacterAnimationEvent, PlayAnimation);

void CharacterAnimationEvent::PlayAnimation(int32_t key) {
    if (m_character) m_character->PlayAnimation(static_cast<CharacterAnimationState>(key), true);
}
