#pragma once

#include <string>

#include "common/big_int.h"
#include "engine/component.h"
#include "engine/reflect.h"

class Image;
class Label;

// What something costs, on the button that pays it. While it is on the screen it follows the player's purse: the button
// is golden while it can pay, and pale while it can't. Below the price may stand how many the player has, in full; not
// for gold, hearts and water, which come by themselves.
//
//     Btn_Buy  button  PriceTag icon=CostIcon amount=CostText held=HeldText
//     GetButton("Btn_Buy")->Need<PriceTag>().Set(item, 50);
class PriceTag : public Component {
public:
    // Who takes the taps while it is too dear: what lies over the button, the button itself, which then says so, or
    // none.
    enum class Refusal : uint8_t { Excuse, Button, None };

    void Set(int32_t itemID, BigInt cost);  // 0 of nothing is free, and shows nothing
    void SetMoney(std::string price);       // for a store to take
    void SetOpen(bool isOpen);              // or else it can't be had now, whoever could pay
    void SetRefusal(Refusal refusal);
    bool CanPay() const;
    bool IsMoney() const { return m_isMoney; }

    void OnEnable() override;
    void OnLateFrame() override;
    FIELDS(m_pass, m_icon, m_amount, m_held, m_excuse, m_refusal, m_inFull, m_money, m_goldenWords, m_moneyWords)

private:
    bool IsFree() const { return m_itemID == 0 && m_cost == 0; }
    void ShowHeld();
    void Paint();

    bool m_pass = false;  // one of those that stand in for a film; nobody has to set it
    Ref<Image> m_icon;
    Ref<Label> m_amount, m_held;
    Ref<SceneObject> m_excuse;
    Refusal m_refusal = Refusal::Excuse;
    bool m_inFull = false;                        // the price, also of gold and hearts
    Ref<SceneObject> m_money;                     // the ground of a button that can also cost money
    glm::vec4 m_goldenWords{0}, m_moneyWords{0};  // on either ground

    int32_t m_itemID = 0;
    BigInt m_cost, m_count;  // m_count: how much of it the player has
    bool m_isOpen = true;
    bool m_isMoney = false;
};
