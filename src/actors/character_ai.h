#pragma once

#include "engine/component.h"

// What everybody who walks does by himself.
class CharacterBaseAI : public Component {
public:
    virtual void Process(float /*dt*/) {}  // a tick of the world
    // Ends what he does now; with all, also what he was going to do.
    void ResetDoingNow(bool /*all*/) {}
    bool DoNothing() const { return true; }
    bool Interactable() const { return !m_interacting; }

    bool m_interacting = false;  // somebody has his attention
};

class CharacterAI : public CharacterBaseAI {};
