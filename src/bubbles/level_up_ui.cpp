#include "bubbles/level_up_ui.h"

REGISTER_COMPONENT(LevelUpUI);

LevelUpUI* LevelUpUI::Get() { return Take<LevelUpUI>("UI/Common/LevelUpUI", SceneCanvas()); }

LevelUpUI* LevelUpUI::Get(const SceneObject* target) {
    SceneObject* canvas = SceneCanvas();
    for (SceneObject* widget : canvas ? canvas->Children() : std::span<SceneObject* const>()) {
        auto* rising = widget->IsActiveSelf() ? widget->Get<LevelUpUI>() : nullptr;
        if (rising && rising->m_uiElement->Target() == target) return rising;
    }
    return Get();
}

void LevelUpUI::Active(SceneObject* target) {
    m_isUnderWay = Owner()->IsActiveSelf();
    Show(target);
}

void LevelUpUI::OnCreate() {
    WorldWidget::OnCreate();
    m_valueTf = GetImage("LevelUp")->Get<Rect>();
}

void LevelUpUI::Play() {
    if (!m_isUnderWay) FadeIn();
    Rise(m_valueTf.Get(), 72, 1, m_curve);
}
