#pragma once

#include "actors/character_base_ai.h"

// A helper. Speed and weights come from its model.
class NpcAI : public CharacterBaseAI {
public:
    NpcAI() { m_ignoreLock = true; }
    void SetPause(bool toggle) override;
};

class ChildAI : public CharacterBaseAI {
public:
    ChildAI();
};

// A special visitor. While the player looks closely at them, they stay, and turn to the camera between two things.
class SpecialAI : public CharacterBaseAI {
public:
    SpecialAI() { m_ignoreLock = true; }
    void StayFor(const glm::vec3& side);  // the look begins, from there

protected:
    void Begin(BehaviorType behavior) override;
};

// The visitor with a package, who stands still for longer.
class DummyAI : public NpcAI {
protected:
    void Begin(BehaviorType behavior) override;
};
