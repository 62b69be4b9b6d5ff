#include "scenes/rehearsal.h"

#include "engine/component_type.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Rehearsal);

void Rehearsal::OnStart() {
    if (Device::IsVisible()) StartRoutine(Play());
}

Routine Rehearsal::Play() {
    constexpr float Pause = 0.1f;  // in which the picture catches up, and shadows are drawn, too
    for (SceneObject* thing : Owner()->Children()) {
        co_await Seconds(Pause);
        thing->SetActive(true);
        if (std::ranges::find(m_stage, thing) != m_stage.end()) continue;
        co_await Seconds(Pause);
        thing->SetActive(false);
    }
}
