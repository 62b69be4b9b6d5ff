/*
 * Colours a price button by its Look. Money and Lack each switch on their own ground and word
 * colour; Golden switches both grounds off.
 */
#include "shop/price_button.h"

#include "engine/interface/label.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(PriceButton);

void PriceButton::Show(Look look) {
    m_look = look;
    for (const auto& [ground, its] : {std::pair("Money", Look::Money), {"Lack", Look::Lack}})
        Owner()->Need(ground).SetActive(look == its);
    const glm::vec4& words = look == Look::Money ? m_money : look == Look::Lack ? m_lack : m_golden;
    for (Label* label : Owner()->GetAllInChildren<Label>(true)) label->SetColor(words);
}
