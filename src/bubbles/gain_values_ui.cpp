#include "bubbles/gain_values_ui.h"

#include "common/big_int.h"
#include "common/game_util.h"
#include "engine/clone.h"

REGISTER_COMPONENT(GainValuesUI);

GainValuesUI* GainValuesUI::Get(SceneObject* root) { return Take<GainValuesUI>("UI/Common/GainValuesUI", root); }

void GainValuesUI::OnCreate() {
    WorldWidget::OnCreate();
    m_valueTf = &Owner()->Need("Layout").Need<Rect>();
    m_gainValue->SetActive(false);
}

void GainValuesUI::Active(SceneObject* target) {
    Show(target);
    for (const Ref<SceneObject>& row : m_cachedPoints) row->SetActive(false);
}

SceneObject* GainValuesUI::Row(size_t index) {
    if (index == m_cachedPoints.size()) m_cachedPoints.emplace_back(Clone(*m_gainValue, m_valueTf->Owner()));
    return m_cachedPoints[index].Get();
}

void GainValuesUI::Init(const std::vector<ServerParameter::Item>& given) {
    for (size_t i = 0; i < given.size(); ++i) {
        SceneObject* row = Row(i);
        row->SetActive(true);
        if (auto* gain = row->GetInChildren<Label>())
            gain->SetText("+" + GameUtil::BigInteger::GetUnit(BigInt::FromText(given[i].count)));
        row->Need("Icon").Need<Image>().SetSprite(GetItemIcon(given[i].itemID));
    }
    FadeIn();
    Rise(m_valueTf.Get(), 100, 0.5f, Ease::OutBack);
}
