/*
 * Gives the sky its material and signs it on and off a roll, whose last entry Current answers.
 */
#include "engine/picture/sky.h"

#include "engine/component_type.h"
#include "engine/picture/material.h"
#include "engine/picture/roll.h"

REGISTER_COMPONENT(Sky);

namespace {
Roll<Sky> s_roll;
}

// Only these three colours go to the material; shade, ambient light and fog are read through the
// getters.
void Sky::OnCreate() {
    auto material = std::make_shared<Material>("Sky");
    material->SetColour("_DeepSky", m_deepSky);
    material->SetColour("_Sky", m_sky);
    material->SetColour("_Ground", m_ground);
    ResetMaterials({std::move(material)});
}

void Sky::OnEnable() { s_roll.SignOn(this); }
void Sky::OnDisable() { s_roll.SignOff(this); }
Sky* Sky::Current() { return s_roll.Last(); }
