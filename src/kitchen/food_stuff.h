#pragma once

#include <array>

#include "engine/component.h"
#include "engine/reflect.h"

class FloatingUI;
struct DSWhale_Level;

// The pile of foodstuff before the restaurant. Birds bring more as long as there is room; a bubble over it opens it.
class FoodStuff : public Component {
public:
    void Play();  // once the restaurant stands

    void OnEnable() override;
    void OnDisable() override;

    Ref<FloatingUI> m_floatingUI;

    FIELDS(m_layers, m_uiTarget, m_birdsSpawnPoint)

private:
    Routine OnUpdate();
    void ShowLayer();
    void Deliver();
    void StartFoodStuffGuide();

    std::array<Ref<SceneObject>, 3> m_layers;  // low, middle and high; one of them shows
    Ref<SceneObject> m_uiTarget;
    Ref<SceneObject> m_birdsSpawnPoint;
    RoutineHandle m_routine;
    bool m_init = false;
};
