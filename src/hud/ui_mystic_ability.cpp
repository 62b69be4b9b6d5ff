/*
 * Describes the power of the group an item belongs to and how many of its members the player owns,
 * against the power's limit. Set keeps only the item's id; Refresh looks up everything else anew,
 * so it must follow any change of it.
 */
#include "hud/ui_mystic_ability.h"

#include <algorithm>
#include <regex>

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/capability_data.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/item_container.h"

REGISTER_COMPONENT(UIMysticAbility);

namespace {
constexpr int32_t PowerText = 938;
constexpr glm::vec4 Awake{138 / 255.0f, 145 / 255.0f, 231 / 255.0f, 1},
    Asleep{211 / 255.0f, 212 / 255.0f, 215 / 255.0f, 1};

// The power of the group that an item belongs to; null for none.
const DSItem_Mysticability* PowerOf(int32_t itemID) {
    // Goes from the item to its group row, and from that row's key to the power with the same
    // GroupID. The first pair that fits is taken.
    for (const DSItem_Mysticability_Group& member : TableDataManager::TableOf<DSItem_Mysticability_Group>().Rows())
        if (member.ItemID == itemID)
            for (const DSItem_Mysticability& power : TableDataManager::TableOf<DSItem_Mysticability>().Rows())
                if (power.GroupID == member.Key()) return &power;
    return nullptr;
}

bool IsOwned(const DSItem_Mysticability_Group& member) {
    // Items held by residents count as well as those in the inventory.
    return UserData::UserInventory->Has(member.ItemID) || UserData::UserCharacter->GetHoldItemCount(member.ItemID) > 0;
}
}  // namespace

void UIMysticAbility::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("MysticAbilityInfo", "ShowGuide", [this] { Explain(true); });
    AddClickListener("MysticAbilityGuidePopup", "HideGuide", [this] { Explain(false); });
}

void UIMysticAbility::Explain(bool shown) { GetButton("MysticAbilityGuidePopup")->Owner()->SetActive(shown); }

void UIMysticAbility::Set(int32_t itemID) {
    Explain(false);
    m_itemID = itemID;
    Refresh();
}

void UIMysticAbility::Refresh() {
    const DSItem_Mysticability* power = PowerOf(m_itemID);
    // An item without a power hides the whole component.
    Owner()->SetActive(power);
    if (!power) return;

    const bool isAwake = UserData::AppliedMysticability;
    const auto words = m_textList["MysticAbilityText"];
    words->SetColor(isAwake ? Awake : Asleep);
    words->SetTags(isAwake);
    std::string says = CapabilityData::Create(power->Key(), power->CapabilityValue)->Description();
    // Matches opening and closing tags of these four kinds, with or without a value. While the
    // power is asleep they are cut out and the words between them stay, so the text has the one
    // grey colour. Static, so that the pattern is built only once.
    static const std::regex Tags(R"(</?(b|color|i|size)(=.*?)?>)");
    if (!isAwake) says = std::regex_replace(says, Tags, "");
    const auto members = RowsOf<DSItem_Mysticability_Group>(power->GroupID);
    // With four members, two of them owned, and a limit of 3, the text receives the description, 2
    // and 3.
    SetText("MysticAbilityText",
            GameUtil::Format(Text(PowerText), says, std::ranges::count_if(members, IsOwned), power->Limit));
}
