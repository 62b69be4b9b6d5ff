#pragma once

#include "core/mono_singleton.h"
#include "engine/reflect.h"

class Sky;
class Sun;

// Gives its scene the look of the day or of the night, which the next scenes keep. Clips can call both.
class DayAndNight : public MonoSingleton<DayAndNight> {
public:
    struct Parameters {
        Ref<SceneObject> Object;  // shown in this look alone
        glm::vec4 Light{1};
        glm::vec4 Color1{1}, Color2{1}, Color3{1};  // of the sky: overhead, at the horizon, below it
        FIELDS(Object, Light, Color1, Color2, Color3)
    };
    enum class Status { Day, Night };

    void SetDay();
    void SetNight();

    void OnCreate() override;

    FIELDS(Day, Night, m_light, m_renderer)

private:
    void Apply(const Parameters& look, const Parameters& other);

    Parameters Day, Night;
    Ref<Sun> m_light;
    Ref<Sky> m_renderer;
    static Status m_current;
};
