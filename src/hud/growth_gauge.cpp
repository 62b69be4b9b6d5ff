/*
 * Shows what a present does for a helper and works out how much of it is kept. ShowPresent fills
 * the general controls and hands over to ShowGrowth if the item has a DSNpc_Replacement row.
 * NeedOf supplies the amounts for the next level and for all levels left, against which gauge,
 * marks and surplus are measured.
 */
#include "hud/growth_gauge.h"

#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "player/npc_container.h"
#include "ui/ui_component.h"

namespace {
constexpr int32_t CanComeText = 1621, CanGrowText = 1622;

// How many the next level of a helper takes, and all levels that are left.
struct Need {
    BigInt next;
    BigInt all;
};

Need NeedOf(const DSNpc_Replacement& growth) {
    // A helper who is here has amounts of its own; for one still to come they are worked out from
    // the tables, starting at 0.
    if (const NpcData* npc = UserData::UserNpc->Get(growth.NpcID))
        return {npc->m_nextLevelRequiredValue, npc->m_maxRequiredValue};
    const DSNpc* kind = TableDataManager::GetData<DSNpc>(growth.NpcID);
    return {kind ? kind->InitRequiredValue : 0, GrowthLeft(growth, 0)};
}

// A part that the screen may have.
SceneObject* ShowIfThere(const UIComponent& screen, std::string_view part, bool shown) {
    SceneObject* found = screen.Owner()->Find(part);
    if (found) found->SetActive(shown);
    return found;
}

float Share(const BigInt& part, const BigInt& whole) {
    // With nothing more required the gauge is full, which also avoids a division by zero.
    return whole > 0 ? static_cast<float>(std::max(0.0, part.ToDouble() / whole.ToDouble())) : 1;
}
}  // namespace

BigInt ShowGrowth(UIComponent& screen, const DSNpc_Replacement& growth, const BigInt& previous,
                  const BigInt& increase) {
    const Need need = NeedOf(growth);
    // Capped, so that an old surplus isn't exchanged twice: with 100 needed in all, 120 held and
    // 30 more, before is 100, the surplus 30 and the answer 0.
    const BigInt before = std::min(previous, need.all), total = before + increase;
    const bool isHere = UserData::UserNpc->Has(growth.NpcID), isReached = need.next > 0 && need.next <= total;
    const auto show = [&](std::string_view part, bool shown) { return ShowIfThere(screen, part, shown); };
    if (isHere) screen.SetActive("Noti_new", false);
    show("Owned", total < need.all);
    show("Owned_Max", total >= need.all);
    show("UpgradeIcon", isReached);
    if (show("Noti", isReached)) screen.SetText("Noti", Text(isHere ? CanGrowText : CanComeText));
    if (show("Gauge", true)) {
        screen.SetText("GaugeText", need.next > 0 ? total.ToString() + "/" + need.next.ToString() : Text(Words::Max));
        const Ref gauge = screen.GetImage("Gauge");
        // An earlier tween would go on changing the fill that is set next.
        Tweens::Kill(gauge.Get());
        gauge->SetFillAmount(Share(before, need.next));
        Tweens::To<&Image::FillAmount, &Image::SetFillAmount>(gauge.Get(), Share(total, need.next), 0.25f,
                                                              {.delay = 0.5f});
    }
    if (total <= need.all) return increase;

    // With 100 needed in all, 90 held and 30 more, the surplus is 20. At a ReplacementItemValue of
    // 5 the bubble shows 100, and 10 are left.
    const BigInt surplus = total - need.all;
    screen.SetActive("ExchangeBubble", true);
    screen.SetText("ChangeCount", (surplus * growth.ReplacementItemValue).ToString());
    screen.SetItemIcon("ExchangeIcon", growth.ReplacementItemID);
    return std::max(BigInt(0), increase - surplus);
}

BigInt ShowPresent(UIComponent& screen, int32_t itemID, const BigInt& previous, const BigInt& increase) {
    screen.SetItemIcon("Icon", itemID);
    const Sprite* kind = UIComponent::GetItemType(itemID);
    screen.GetImage("TypeIcon")->SetSprite(kind);
    screen.SetActive("TypeIcon", kind != nullptr);
    screen.SetActive("Noti_new", previous == 0);
    // Cleared first, since ShowGrowth switches on only what applies and doesn't run for other
    // items.
    for (const char* part : {"Owned", "Owned_Max", "ExchangeBubble", "Noti"}) ShowIfThere(screen, part, false);
    const auto* growth = RowOf<DSNpc_Replacement>(itemID);
    ShowIfThere(screen, "GrowthRow", growth != nullptr);
    return growth ? ShowGrowth(screen, *growth, previous, increase) : increase;
}
