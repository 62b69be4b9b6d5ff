#pragma once

#include <string>
#include <vector>

#include "core/mono_singleton.h"
#include "engine/reflect.h"

// What is in the air around the whale, and what it makes of the light: petals, seeds, rain, snow, each for ten minutes.
class EnvironmentEffect : public MonoSingleton<EnvironmentEffect> {
public:
    // As the player comes in: goes on where they left, and begins anywhere at the first time. Those who have just
    // joined see the first one.
    void Begin();
    // The next one, when its time has come.
    void Rotate();

    FIELDS(m_environmentFXList)

private:
    void Turn(int32_t index);
    void Show();

    std::vector<std::string> m_environmentFXList;  // templates of effects, in turns
    Ref<SceneObject> m_environment;                // what is there now
};
