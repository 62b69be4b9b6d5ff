#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/resources.h"

class Template;

// Effects that clips call for by their number, in an event: 0.4 call Spawn 0
class EffectSpawner : public Component {
public:
    struct Effect {
        Ref<SceneObject> m_effectPoint;  // where it appears, and what it moves with
        const Template* m_effect = nullptr;
        float m_duration = 0;  // seconds until it goes
        FIELDS(m_effectPoint, m_effect, m_duration)
    };

    void Spawn(int32_t index);
    FIELDS(m_listOfEffects)

private:
    std::vector<Effect> m_listOfEffects;
};
