/*
 * Shows what is recommended along with an item, as a row of slots the player can unfold. Setting
 * fills the slots and starts folded; the two buttons go through Unfold, which also tells the
 * owner, so that it can make room and dress its puppet.
 */
#include "residents_ui/ui_character_prop_recommend.h"

#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/scene_object.h"
#include "hud/ui_item_slot.h"
#include "player/item_container.h"

REGISTER_COMPONENT(UICharacterPropRecommend);

namespace {
// "Back" gives the sign "Body". An id without a prop row, such as a colour, falls through to
// "Skin".
std::string PlaceIcon(int32_t id) {
    const DSCharacter_Prop* prop = RowOf<DSCharacter_Prop>(id);
    const std::string place = prop ? GameUtil::ToLower(prop->Type) : "";
    const std::string_view sign = place == "head"   ? "Head"
                                  : place == "face" ? "Face"
                                  : place == "back" ? "Body"
                                  : place == "foot" ? "Foot"
                                                    : "Skin";
    return GameUtil::Format("UI/Character/Resources/UI_CharacterInfo_Menu_{0}_s", sign);
}
}  // namespace

void UICharacterPropRecommend::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("RecommendInfo", "Unfold", [this] { Unfold(true); });
    AddClickListener("Btn_Exit", "Unfold", [this] { Unfold(false); });
    for (UIItemSlot* slot : Owner()->GetAllInChildren<UIItemSlot>(true)) m_slots.emplace_back(slot);
}

void UICharacterPropRecommend::Setting(int32_t propID, std::function<void(bool open)> callback) {
    m_callback = std::move(callback);
    // Folded directly and not by Unfold, so the callback isn't told; the owner has to fold its own
    // part itself.
    SetActive("Layout", false);
    const auto* set = RowOf<DSCharacter_Prop_Recommend>(propID);
    GetButton("RecommendInfo")->Owner()->SetActive(set != nullptr);

    std::vector<int32_t> things;
    // The item leads its own set, followed by the live things recommended with it. Slots left over
    // are hidden, and things beyond the last slot aren't shown.
    if (set) things.push_back(propID);
    for (const int32_t id : set ? std::span(set->PropID) : std::span<const int32_t>{})
        if (ItemData::IsLive(id)) things.push_back(id);
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i]->Owner()->SetActive(i < things.size());
        if (i < things.size()) m_slots[i]->Set(things[i], PlaceIcon(things[i]));
    }
}

void UICharacterPropRecommend::Unfold(bool open) {
    SetActive("Layout", open);
    if (m_callback) m_callback(open);
}
