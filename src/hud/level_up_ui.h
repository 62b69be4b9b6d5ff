#pragma once

#include "hud/world_widget.h"

// An arrow that rises from what has reached its next level.
class LevelUpUI : public WorldWidget {
public:
    // Null in a scene where nothing can float.
    static LevelUpUI* Get();
    void Active(SceneObject* target) { Show(target); }
    void Play();

    void OnCreate() override;

    FIELDS_AFTER(WorldWidget, m_curve)

private:
    Ease m_curve = Ease::OutCubic;
    Ref<Rect> m_valueTf;
};
