/*
 * Takes a floating arrow from the scene's canvas, if there is one; Active ties it to a target and
 * Play lets it rise.
 */
#include "hud/level_up_ui.h"

REGISTER_COMPONENT(LevelUpUI);

LevelUpUI* LevelUpUI::Get() {
    SceneObject* canvas = SceneCanvas();
    SceneObject* widget = canvas ? Take("UI/Common/LevelUpUI", canvas) : nullptr;
    return widget ? widget->Get<LevelUpUI>() : nullptr;
}

void LevelUpUI::OnCreate() {
    WorldWidget::OnCreate();
    m_valueTf = GetImage("LevelUp")->Get<Rect>();
}

void LevelUpUI::Play() {
    FadeIn();
    Rise(m_valueTf.Get(), 72, 1, m_curve);
}
