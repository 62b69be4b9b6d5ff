#include "scenes/rehearsal.h"

#include "engine/component_type.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Rehearsal);

void Rehearsal::OnStart() {
    if (Device::IsVisible()) StartRoutine(Play());
}

// In the last of which the shadow is drawn, too.
static Routine FewFrames() {
    for (int i = 0; i < 3; ++i) co_await NextFrame{};
}

Routine Rehearsal::Play() {
    for (const Ref<SceneObject>& part : m_stage) {
        part->SetActive(true);
        co_await FewFrames();
    }
    for (const Ref<SceneObject>& light : m_lights) {
        light->SetActive(true);
        co_await FewFrames();
        for (const Ref<SceneObject>& actor : m_actors) {
            actor->SetActive(true);
            co_await FewFrames();
            actor->SetActive(false);
        }
        light->SetActive(false);
    }
}
