#pragma once

#include "actors/character_ai.h"
#include "core/touchable_object.h"

// The body of everybody who walks on the whale.
class CharacterBaseModel : public TouchableObject {
public:
    CharacterBaseAI* GetAI() const { return Get<CharacterBaseAI>(); }

    int32_t m_pathPointID = 0;  // the waypoint that he is at or on his way to
};
