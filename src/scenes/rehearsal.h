#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

// While nobody waits for the picture, the things below this wake one after the other, and are drawn for a moment: so
// the first look at the title, and at the island, needn't make all its shaders at once.
class Rehearsal : public Component {
public:
    void OnStart() override;

    FIELDS(m_stage)

private:
    Routine Play();

    std::vector<Ref<SceneObject>> m_stage;  // those that stay while the others come and go
};
