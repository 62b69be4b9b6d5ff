#include "scenes/rehearsal.h"

#include "engine/component_type.h"
#include "engine/picture/device.h"
#include "engine/picture/shader.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Rehearsal);

// Without a window pictures are rare, and may take their time.
void Rehearsal::OnStart() {
    if (Device::IsVisible()) StartRoutine(Play());
}

// The shadow is drawn in every second frame.
static Routine Draw() {
    constexpr int Cycle = 3;
    for (int complete = 0; complete < Cycle;) {
        co_await EndOfFrame{};
        complete = Shader::IsComplete() ? complete + 1 : 0;
    }
}

Routine Rehearsal::Play() {
    for (const Ref<SceneObject>& part : m_stage) {
        part->SetActive(true);
        co_await Draw();
    }
    for (const Ref<SceneObject>& light : m_lights) {
        light->SetActive(true);
        co_await Draw();
        for (const Ref<SceneObject>& actor : m_actors) {
            actor->SetActive(true);
            co_await Draw();
            actor->SetActive(false);
        }
        light->SetActive(false);
    }
}
