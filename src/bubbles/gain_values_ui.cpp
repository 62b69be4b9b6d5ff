#include "bubbles/gain_values_ui.h"

#include "common/big_int.h"
#include "common/game_util.h"

REGISTER_COMPONENT(GainValuesUI);

GainValuesUI* GainValuesUI::Get(SceneObject* root) { return Take<GainValuesUI>("UI/Common/GainValuesUI", root); }

void GainValuesUI::OnCreate() {
    WorldWidget::OnCreate();
    m_valueTf = &Owner()->Need("Layout").Need<Rect>();
}

void GainValuesUI::Init(const std::vector<ServerParameter::Item>& given) {
    m_rows.Begin(*m_gainValue);
    for (const ServerParameter::Item& item : given) {
        SceneObject& row = *m_rows.Next().Owner();
        if (auto* gain = row.GetInChildren<Label>())
            gain->SetText("+" + GameUtil::BigInteger::GetUnit(BigInt::FromText(item.count)));
        row.Need("Icon").Need<Image>().SetSprite(GetItemIcon(item.itemID));
    }
    FadeIn();
    Rise(m_valueTf.Get(), 100, 0.5f, Ease::OutBack);
}
