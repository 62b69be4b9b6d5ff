#include "core/effect_spawner.h"

#include "engine/operation.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(EffectSpawner);
REGISTER_OPERATION(EffectSpawner, Spawn);

void EffectSpawner::Spawn(int32_t index) {
    const auto i = static_cast<size_t>(index);
    if (i >= m_listOfEffects.size()) return;
    const Effect& effect = m_listOfEffects[i];
    if (!effect.m_effect || !effect.m_effectPoint) return;
    SceneObject* object = effect.m_effect->Build(effect.m_effectPoint.Get());
    object->SetPosition(effect.m_effectPoint->Position());
    object->SetRotation(effect.m_effectPoint->Rotation());
    object->Destroy(effect.m_duration);
}
