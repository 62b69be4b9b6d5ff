/*
 * Shows what a resident has in one place of the menu, or the sign of the place when there is
 * nothing. Set chooses by m_equippedType: things worn are found by GetEquippedItem and drawn by
 * ShowWorn, while friends are looked up among the helpers and drawn in Set itself. Nothing is
 * remembered between calls, so Set must be called again after a change.
 */
#include "residents_ui/ui_character_equipped_slot.h"

#include <algorithm>

#include <fmt/format.h>

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/character_data.h"
#include "residents_ui/wardrobe.h"
#include "ui/ellipsised_text.h"

REGISTER_COMPONENT(UICharacterEquippedSlot);

namespace {
constexpr int32_t DaysText = 915;

bool IsOfPlace(int32_t id, std::string_view place) {
    const auto* prop = RowOf<DSCharacter_Prop>(id);
    return prop && GameUtil::IsSameWord(prop->Type, place);
}
}  // namespace

// Props and moves lie together in m_inventory, the colour apart in m_skinID. For "character_prop"
// and "head", the ids are walked in order, moves and other places are passed over, and the first
// head is returned. A skin of 0 falls through to null, as an unknown type does.
const DSItem* UICharacterEquippedSlot::GetEquippedItem(const CharacterData& data, std::string_view itemType,
                                                       std::string_view subType) {
    const auto firstOf = [&data](const auto& is) -> const DSItem* {
        const auto found = std::ranges::find_if(data.m_inventory, is);
        return found == data.m_inventory.end() ? nullptr : TableDataManager::GetData<DSItem>(*found);
    };
    if (itemType == "character_prop") return firstOf([subType](int32_t id) { return IsOfPlace(id, subType); });
    if (itemType == "character_animation")
        return firstOf([](int32_t id) { return TableDataManager::HasData<DSCharacter_Animation>(id); });
    if (itemType == "character_color" && data.m_skinID != 0) return TableDataManager::GetData<DSItem>(data.m_skinID);
    return nullptr;
}

void UICharacterEquippedSlot::Set(const CharacterData& data) {
    // An inactive place ignores the call, so it must be made active before it is filled.
    if (!Owner()->IsActive()) return;
    using enum EquippedType;
    switch (m_equippedType) {
    case Animation:
        ShowWorn(GetEquippedItem(data, "character_animation", ""));
        // This has to follow ShowWorn, which writes the item's title into the same text. The count
        // is written even when there are no moves.
        return SetText("DescText",
                       fmt::format("{}/{}", Wardrobe::CountMoves(data), GameDefine::MaxPointAnimationCount));
    case Color:
        return ShowWorn(GetEquippedItem(data, "character_color", ""));
    case Head:
        return ShowWorn(GetEquippedItem(data, "character_prop", "head"));
    case Back:
        return ShowWorn(GetEquippedItem(data, "character_prop", "back"));
    case Foot:
        return ShowWorn(GetEquippedItem(data, "character_prop", "foot"));
    case Face:
        return ShowWorn(GetEquippedItem(data, "character_prop", "face"));
    case Friends:
        const auto* helper = RowOf<DSNpc>(data.m_friendID);
        m_default->SetActive(!helper);
        m_equipped->SetActive(helper != nullptr);
        if (!helper) return;
        SetIcon("EquippedIcon", helper->Icon);
        SetText("DescText", GameUtil::Format(Text(DaysText), Wardrobe::DaysOfFriendship(data)));
    }
}

void UICharacterEquippedSlot::ShowWorn(const DSItem* item) {
    m_default->SetActive(!item);
    m_equipped->SetActive(item != nullptr);
    if (!item) return;
    SetItemIcon("EquippedIcon", item->Key());
    GameUtil::SetEllipsisedText(m_textList["DescText"], Localization::GetText(item->Title_));
}
