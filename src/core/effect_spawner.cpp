/*
 * Builds the effect of a given number at its point and sets its end at once, so nobody has to keep
 * it.
 */
#include "core/effect_spawner.h"

#include "engine/operation.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(EffectSpawner);
REGISTER_OPERATION(EffectSpawner, Spawn);

void EffectSpawner::Spawn(int32_t index) {
    // A negative number becomes a huge one here, so the one comparison below turns it away too.
    const auto i = static_cast<size_t>(index);
    if (i >= m_listOfEffects.size()) return;
    const Effect& effect = m_listOfEffects[i];
    if (!effect.m_effect || !effect.m_effectPoint) return;
    SceneObject* point = effect.m_effectPoint.Get();
    if (SceneObject* made = effect.m_effect->BuildAt({point->Position(), point->Rotation()}, point))
        made->Destroy(effect.m_duration);
}
