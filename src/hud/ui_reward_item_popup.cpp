#include "hud/ui_reward_item_popup.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/game_notification_manager.h"
#include "data/localization.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIRewardItemPopup);

namespace {
// How many letters the next level of a helper takes, and all levels that are left.
struct LetterNeed {
    BigInt next;
    BigInt all;
};

LetterNeed NeedOf(const DSNpc_Replacement& letter) {
    if (const NpcData* npc = UserData::UserNpc->Get(letter.NpcID))
        return {npc->m_nextLevelRequiredValue, npc->m_maxRequiredValue};
    const DSNpc* kind = TableDataManager::GetData<DSNpc>(letter.NpcID);
    return {kind ? kind->InitRequiredValue : 0, GrowthLeft(letter, 0)};
}

float Share(const BigInt& part, const BigInt& whole) {
    return whole > 0 ? static_cast<float>(std::max(0.0, part.ToDouble() / whole.ToDouble())) : 1;
}
}  // namespace

UIBase::ArgumentPtr UIRewardItemPopup::Sample() {
    return std::make_shared<RewardItemNotificationArgument>(UserData::UserInventory->StoneID(), 0, 120);
}

void UIRewardItemPopup::OnCreate() {
    UIGameNotificationBase::OnCreate();
    AddClickListener<&UIRewardItemPopup::Hide>("Btn_Ok");
}

void UIRewardItemPopup::OnShow() {
    UIGameNotificationBase::OnShow();
    const auto reward = GetArgument<RewardItemNotificationArgument>();
    const DSItem* item = reward ? TableDataManager::GetData<DSItem>(reward->m_itemID) : nullptr;
    if (!item) return;
    SetItemIcon("ItemIcon", reward->m_itemID);
    GetImage("ItemIcon")->SetColor(ItemData::GetIconColor(*item));
    SetText("TitleText", Localization::GetText(item->Title_));
    SetActive("Noti_new", UserData::UserInventory->GetCount(reward->m_itemID) == reward->m_increase);
    for (const char* name : {"Owned", "Owned_Max", "ExchangeBubble"}) SetActive(name, false);

    const bool isLetter = TableDataManager::HasData<DSNpc_Replacement>(reward->m_itemID);
    GetImage("Gauge")->Owner()->Parent()->SetActive(isLetter);
    const BigInt count = isLetter ? ShowLetters(*TableDataManager::GetData<DSNpc_Replacement>(reward->m_itemID),
                                                reward->m_previous, reward->m_increase)
                                  : reward->m_increase;
    SetText("CountText", "x" + GameUtil::BigInteger::GetUnit(count));
}

BigInt UIRewardItemPopup::ShowLetters(const DSNpc_Replacement& letter, const BigInt& previous, const BigInt& increase) {
    const BigInt total = previous + increase;
    const LetterNeed need = NeedOf(letter);
    if (UserData::UserNpc->Has(letter.NpcID)) SetActive("Noti_new", false);
    SetText("GaugeText", total.ToString() + "/" + need.next.ToString());
    SetActive("UpgradeIcon", need.next <= total);
    const Ref gauge = GetImage("Gauge");
    Tweens::Kill(gauge.Get());
    gauge->SetFillAmount(Share(previous, need.next));
    Tweens::To<&Image::FillAmount, &Image::SetFillAmount>(gauge.Get(), Share(total, need.next), 0.25f, {.delay = 0.5f});
    SetActive("Owned", total < need.all);
    SetActive("Owned_Max", total >= need.all);
    if (total <= need.all) return increase;

    const BigInt surplus = total - need.all;
    SetActive("ExchangeBubble", true);
    SetText("ChangeCount", (surplus * letter.ReplacementItemValue).ToString());
    SetItemIcon("ExchangeIcon", letter.ReplacementItemID);
    return std::max(BigInt(0), increase - surplus);
}

void UIRewardItemPopup::Hide() { HideAndTell(); }

bool UIRewardItemPopup::AndroidFunc_GoBack() {
    Hide();
    return true;
}
