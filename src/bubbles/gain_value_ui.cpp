#include "bubbles/gain_value_ui.h"

#include "common/game_util.h"

REGISTER_COMPONENT(GainValueUI);

GainValueUI* GainValueUI::Get(SceneObject* root) {
    return TakeTo<GainValueUI>("UI/Common/GainValueUI", root ? root : SceneCanvas());
}

void GainValueUI::OnCreate() {
    WorldWidget::OnCreate();
    m_valueTf = m_textList["Value"]->Get<Rect>();
}

void GainValueUI::Active(SceneObject* target) {
    m_canvas->SetOpacity(0);
    m_valueTf->SetAnchoredPosition({0, 0});
    Show(target);
}

void GainValueUI::Init(int32_t itemID, const BigInt& gain, std::function<void()> callback) {
    if (gain <= 0) return Owner()->SetActive(false);
    SetText("Value", "+" + GameUtil::BigInteger::GetUnit(gain));
    if (const Sprite* icon = GetItemIcon(itemID)) GetImage("Icon")->SetSprite(icon);
    FadeIn();
    Rise(m_valueTf.Get(), 100, 0.5f, Ease::OutBack, std::move(callback));
}
