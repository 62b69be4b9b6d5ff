/*
 * Shows a price on a button and keeps both in step with what the player holds. Each setter stores
 * its part of the state and ends in Paint, which derives the look from all of it. OnLateFrame
 * polls the count every frame but repaints only when the answer of CanPay turns, judged by the
 * stored m_count and m_cost.
 */
#include "ui/price_tag.h"

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/scene_object.h"
#include "ui/game_doors.h"
#include "ui/ui_component.h"

REGISTER_COMPONENT(PriceTag);

namespace {
bool ComesInPieces(int32_t itemID) {
    const auto* item = RowOf<DSItem>(itemID);
    return item && std::ranges::none_of(std::array{"gold", "heart", "water"},
                                        [&](const char* type) { return GameUtil::IsSameWord(item->Type, type); });
}

// In full as long as the smallest buttons have room for it.
std::string Held(const BigInt& count) {
    // 99,999 is still written out; 100,000 goes through GetUnit.
    constexpr int32_t MostInFull = 99'999;
    return count > MostInFull ? GameUtil::BigInteger::GetUnit(count) : GameUtil::InThousands(count.ToInt64());
}
}  // namespace

void PriceTag::OnEnable() {
    if (m_pass) Set(GameDefine::AdvertisementPassItemID(), 1);
}

void PriceTag::Set(int32_t itemID, BigInt cost) {
    m_itemID = itemID;
    m_cost = std::move(cost);
    m_isMoney = false;
    if (m_icon) m_icon->SetSprite(UIComponent::GetItemIcon(itemID));
    if (m_amount)
        m_amount->SetText(IsFree()   ? ""
                          : m_inFull ? GameUtil::InThousands(m_cost.ToInt64())
                                     : GameUtil::BigInteger::GetUnit(m_cost));
    m_count = GameDoors::Instance().CountOf(itemID);
    ShowHeld();
    Paint();
}

void PriceTag::SetMoney(std::string price) {
    // Makes it free of items, so CanPay is true and OnLateFrame stops at item 0. It must come
    // first, as Set clears m_isMoney and the amount.
    Set(0, 0);
    m_isMoney = true;
    if (m_amount) m_amount->SetText(std::move(price));
    Paint();
}

void PriceTag::SetOpen(bool isOpen) {
    m_isOpen = isOpen;
    Paint();
}

void PriceTag::SetRefusal(Refusal refusal) {
    m_refusal = refusal;
    Paint();
}

// An item priced at 0 still needs at least one of it in the purse; only item 0 at cost 0 is free.
bool PriceTag::CanPay() const { return IsFree() || (m_count > 0 && m_count >= m_cost); }

// What else becomes of the button meanwhile, such as rest during a purchase, is left alone as long as the answer is the
// same.
void PriceTag::OnLateFrame() {
    if (m_itemID == 0) return;
    BigInt count = GameDoors::Instance().CountOf(m_itemID);
    if (count == m_count) return;
    // Taken before m_count changes: with a price of 50, going from 40 to 60 repaints, from 60 to
    // 70 only rewrites the held text.
    const bool couldPay = CanPay();
    m_count = std::move(count);
    ShowHeld();
    if (CanPay() != couldPay) Paint();
}

void PriceTag::ShowHeld() {
    if (m_held) m_held->SetText(ComesInPieces(m_itemID) ? GameUtil::Format(Text(Words::Yours), Held(m_count)) : "");
}

void PriceTag::Paint() {
    const bool isGolden = m_isOpen && CanPay();
    if (auto* button = Get<Button>()) {
        const bool answers = m_refusal == Refusal::Button;
        // With Refusal::Button it stays tappable while open, even when too dear, and SetWaits
        // tells it so.
        button->SetInteractable(answers ? m_isOpen : isGolden);
        if (answers) button->SetWaits(!CanPay());
    }
    // Also covers a closed button that could be paid, but not one for money, which counts as free
    // here.
    if (m_excuse) m_excuse->SetActive(m_refusal == Refusal::Excuse && !isGolden && !IsFree());
    if (!m_money) return;
    const bool isTeal = m_isMoney && m_isOpen;  // what can't be had is sand, whatever it costs
    m_money->SetActive(isTeal);
    for (Label* label : Owner()->GetAllInChildren<Label>(true)) label->SetColor(isTeal ? m_moneyWords : m_goldenWords);
}
