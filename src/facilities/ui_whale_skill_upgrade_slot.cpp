/*
 * Draws the row of one whale skill and sends its upgrade. Set remembers the skill's ID and fills
 * in level, text and price, with Describe composing the effect lines. OnUpgrade looks up status
 * and price again by that ID, so it works with the current data and not with what was drawn.
 */
#include "facilities/ui_whale_skill_upgrade_slot.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "facilities/whale_growth_requests.h"
#include "player/capability_data.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/whale_status_contanier.h"
#include "ui/price_tag.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIWhaleSkillUpgradeSlot);

namespace {
using Effect = CapabilityData::CapabilityType;

// What a step of the skill brings, and what all steps so far have brought.
std::string Describe(const DSWhale_Status& skill, int32_t level) {
    std::vector<std::string> lines;
    for (size_t i = 0; i < skill.CapabilityID.size(); ++i) {
        // The two columns run in parallel: each ID needs a value at the same index.
        const int32_t id = skill.CapabilityID[i], value = skill.CapabilityValue[i];
        if (id == 0 || value == 0) continue;
        const auto all = CapabilityData::Create(id, value);
        // Level 1 is untaught and Create already holds the first step, so level 5 means four
        // steps: one from Create and 5 - 2 = 3 added here.
        if (level > 2) CapabilityData::Increase(*all, value, level - 2);
        const int32_t step = all->m_capabilityType == Effect::Increase_Offline_Time ? value / 60 : value;
        // Amounts are multiplied: without a step they are whole, not nothing.
        const int32_t untaught = all->IsAmount() ? all->Data->Base : 0;
        // At level 1 the total is the untaught value, since Create has put a first step in that
        // isn't learned yet.
        std::string line = GameUtil::Format(Localization::GetText(skill.Desc_), step,
                                            level == 1 ? std::to_string(untaught) : all->GetCapabilityValue());
        // Capabilities that read the same share one line.
        if (std::ranges::find(lines, line) == lines.end()) lines.push_back(std::move(line));
    }
    return fmt::format("{}", fmt::join(lines, "\n"));
}
}  // namespace

void UIWhaleSkillUpgradeSlot::OnCreate() {
    UIComponent::OnCreate();
    SetClickListener("Btn_Upgrade", [this] { OnUpgrade(); });
}

void UIWhaleSkillUpgradeSlot::Set(const DSWhale_Status& data) {
    m_statusID = data.Key();
    const WhaleStatusData* status = UserData::UserWhaleStatus->Get(m_statusID);
    if (!status) return;
    // Shown one lower than stored, so an untaught skill reads 0.
    SetText("LevelText", GameUtil::Format(Text(Words::Level), status->Level - 1));
    SetText("SkillText", Localization::GetText(data.Title_));
    SetIcon("Icon", data.Icon);
    SetText("CapabilityText", Describe(data, status->Level));

    const DSWhale_Status_Setting* price = NextSkillPrice(UserData::Level, m_statusID, status->Level);
    // No price means no further step to buy, so the label takes the button's place.
    SetActive("MaxLevel", !price);
    GetButton("Btn_Upgrade")->Owner()->SetActive(price);
    if (!price) return;
    GetButton("Btn_Upgrade")->Need<PriceTag>().Set(price->UpgradeCostItemID, price->UpgradeCostItemValue);
}

// The list draws the row anew when the modifiers have followed.
void UIWhaleSkillUpgradeSlot::OnUpgrade() {
    const WhaleStatusData* status = UserData::UserWhaleStatus->Get(m_statusID);
    const DSWhale_Status_Setting* price = status ? status->GetCost() : nullptr;
    if (!price || !UserData::UserInventory->Have(price->UpgradeCostItemID, price->UpgradeCostItemValue)) return;
    // Locked before the request goes out, so a second tap can't send another meanwhile.
    GetButton("Btn_Upgrade")->SetInteractable(false);
    UIManager::Instance().Hide<class UIHighlight>();
    WebRequestAPI::SkillUpgrade(m_statusID, WhileThere(this, [this] {
                                    UIFacilitiesUpgradePopup::ShowRise(*GetButton("Btn_Upgrade")->Owner());
                                }));
}
