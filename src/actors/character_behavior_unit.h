#pragma once

#include <glm/glm.hpp>

class CharacterAI;
class CharacterBaseAI;

// The things that somebody can be told to do.
class CharacterBehaviorUnit {
public:
    static void OnLookAtMainCamera(CharacterAI* ai, bool wigwag, bool priority);
    static void OnWalk(CharacterBaseAI* ai, const glm::vec3& target, bool priority);
};
