/*
 * Keeps the roll of switched-on pins that PinBoard goes through for each picture, and lets a new
 * pin take over the place and look of another.
 */
#include "bubbles/pin.h"

#include "engine/picture/roll.h"

REGISTER_COMPONENT(Pin);

namespace {
Roll<Pin> s_pins;
}

std::span<Pin* const> Pin::All() { return s_pins.All(); }

void Pin::OnCreate() { m_anchor = Owner()->GetInParents<WorldAnchor>(); }

void Pin::OnEnable() {
    s_pins.SignOn(this);
    m_isNew = true;
}
void Pin::OnDisable() { s_pins.SignOff(this); }

void Pin::ComeFrom(const Pin& other) {
    WorldAnchor::Stance stance = other.m_anchor->ItsStance();
    // Adds the way between both targets, so the bubble stays where it was: from target 100 and
    // aside 10 to target 90, aside becomes 20.
    stance.aside += other.m_target - m_target;
    m_anchor->SetStance(stance);
    m_isNew = false;
}
