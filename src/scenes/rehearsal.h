#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

// While nobody waits for the picture, one thing after the other is drawn for a moment, in each light: so the first look
// at the title, and at the island, needn't make all its shaders at once.
class Rehearsal : public Component {
public:
    void OnStart() override;

    FIELDS(m_stage, m_lights, m_actors)

private:
    Routine Play();

    std::vector<Ref<SceneObject>> m_stage;  // comes first, and stays
    std::vector<Ref<SceneObject>> m_lights, m_actors;
};
