#pragma once

#include "bubbles/world_widget.h"

// An arrow that rises from what has reached its next level, and the level if somebody writes it.
class LevelUpUI : public WorldWidget {
public:
    // Null in a scene where nothing can float.
    static LevelUpUI* Get();
    // The one that still rises from there, which hops with each further level, or a new one.
    static LevelUpUI* Get(const SceneObject* target);
    void Active(SceneObject* target);
    void Play();

    void OnCreate() override;

    FIELDS_AFTER(WorldWidget, m_curve)

private:
    Ease m_curve = Ease::OutCubic;
    Ref<Rect> m_valueTf;
    bool m_isUnderWay = false;
};
