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

// A special visitor.
class SpecialAI : public CharacterBaseAI {
public:
    SpecialAI() { m_ignoreLock = true; }
};

// The visitor with a package, who stands still for longer.
class DummyAI : public NpcAI {
protected:
    void Begin(BehaviorType behavior) override;
};
