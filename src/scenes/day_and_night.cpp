/*
 * Colours the sun and the sky for day or night. SetDay and SetNight note the look in a static
 * field before Apply paints it, so OnCreate in the next scene can paint the same one.
 */
#include "scenes/day_and_night.h"

#include "data/signed_in.h"
#include "engine/operation.h"
#include "engine/picture/material.h"
#include "engine/picture/sky.h"
#include "engine/picture/sun.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(DayAndNight);
REGISTER_OPERATION(DayAndNight, SetDay);
REGISTER_OPERATION(DayAndNight, SetNight);

DayAndNight::Status DayAndNight::m_current = OfPlayer(m_current);

void DayAndNight::OnCreate() { m_current == Status::Night ? SetNight() : SetDay(); }

void DayAndNight::SetDay() {
    m_current = Status::Day;
    Apply(Day, Night);
}

void DayAndNight::SetNight() {
    m_current = Status::Night;
    Apply(Night, Day);
}

void DayAndNight::Apply(const Parameters& look, const Parameters& other) {
    m_light->SetColour(look.Light);
    // Off before on: an object that both looks share ends up shown. Either look may do without
    // one.
    if (other.Object) other.Object->SetActive(false);
    if (look.Object) look.Object->SetActive(true);
    Material& sky = m_renderer->OwnMaterial();
    sky.SetColour("_DeepSky", look.Color1);
    sky.SetColour("_Sky", look.Color2);
    sky.SetColour("_Ground", look.Color3);
}
