/*
 * Gives the sea its material when it is created and keeps the enabled seas on a roll, of which the
 * one enabled last is the current one.
 */
#include "engine/picture/sea.h"

#include "engine/component_type.h"
#include "engine/picture/material.h"
#include "engine/picture/roll.h"
#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(Sea);

namespace {
Roll<Sea> s_roll;
}

void Sea::OnCreate() {
    auto material = std::make_shared<Material>("Sea");
    material->SetColour("_Base", m_base);
    material->SetColour("_Deep", m_deep);
    material->SetColour("_Foam", m_foam);
    ResetMaterials({std::move(material)});
}

// Reduced in double before it becomes a float, which would lose fine steps as time grows. A flow
// of 2 after 1000 seconds is 2000, less three patterns of about 628.32: 115.04.
glm::vec2 Sea::Drift() const { return glm::vec2(glm::mod(glm::dvec2(m_flow) * Time::Now(), Pattern)); }
float Sea::Scale() const { return Owner()->WorldScale().x; }
void Sea::OnEnable() { s_roll.SignOn(this); }
void Sea::OnDisable() { s_roll.SignOff(this); }
Sea* Sea::Current() { return s_roll.Last(); }
