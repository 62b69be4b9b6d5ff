/*
 * Keeps up to three things in step: what the body shows, the list in m_inventory and, for props,
 * the player's stock. Set rebuilds the body from the record. SetProp and SetColor change body and
 * record together, and take a thing off when it is given again; the temporary ones change only the
 * body. Props go through the slot of their type, and their effects are kept by key in m_propFX.
 * Set must come first, since dressing reads m_data.
 */
#include "actors/character_anim.h"
#include "actors/character_body.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/character_ui.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/outline_effect.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "player/character_container.h"
#include "player/item_container.h"

// What residents wear: the part of CharacterModel that dresses them.

namespace {
// Every colour goes before the new one is added, so the list is left with just one.
void WearColor(CharacterData& data, int32_t colorID) {
    std::erase_if(data.m_inventory, [](int32_t id) { return RowOf<DSCharacter_Color>(id) != nullptr; });
    data.m_inventory.push_back(colorID);
}

// The first of each stays, in order: {7, 9, 7} becomes {7, 9}. InitProp needs this because SetProp
// takes off what is already worn, so a repeat would undo the first. It needs the copy as well,
// since SetProp changes m_inventory during the loop.
std::vector<int32_t> WithoutRepeats(const std::vector<int32_t>& ids) {
    std::vector<int32_t> once;
    for (const int32_t id : ids)
        if (std::ranges::find(once, id) == once.end()) once.push_back(id);
    return once;
}
}  // namespace

void CharacterModel::Set(CharacterData* data) {
    m_data = data;
    if (m_ui) m_ui->Init(m_uiTarget.Get(), data);
    InitProp();
    if (m_photosynthesisUpdater) m_photosynthesisUpdater->Set(this);
}

void CharacterModel::SetNickName(std::string name) { m_data->m_nickName = std::move(name); }

// What those of their kind have there as long as nothing else is worn.
const DSCharacter_Prop* CharacterModel::DefaultProp(const CharacterPropSlot* slot) const {
    const auto* prop = RowOf<DSCharacter_Prop>(m_data->Data->DefaultPropID);
    return prop && GetParts(prop->Type) == slot ? prop : nullptr;
}

// Starts from bare slots, then adds colour, usual prop and list. With props 4 and 5 listed for one
// place, 4 is put on, then 5 sends it back to the stock, and only 5 stays listed. Neither is taken
// from the stock here, as both were on the list already.
void CharacterModel::InitProp() {
    for (const auto& [type, slot] : m_parts) {
        if (slot->IsEquipped()) HideEffect(slot->GetEquippedData());
        slot->UnEquip();
        slot->Finished();
    }
    if (const auto* color = RowOf<DSCharacter_Color>(m_data->m_skinID)) {
        SetTemporaryColor(*color);
        WearColor(*m_data, m_data->m_skinID);
    } else if (m_skin) {
        m_skin->ResetColor();
    }
    if (const auto* prop = RowOf<DSCharacter_Prop>(m_data->Data->DefaultPropID)) SetDefaultProp(*prop);

    m_pointAnimations.clear();
    // Of two things for one place, the second takes the first off the list.
    for (const int32_t id : WithoutRepeats(m_data->m_inventory)) {
        const auto* item = RowOf<DSItem>(id);
        if (!item) continue;
        const auto is = [&](std::string_view type) { return GameUtil::IsSameWord(item->Type, type); };
        if (const auto* prop = RowOf<DSCharacter_Prop>(id); prop && is("character_prop"))
            SetProp(*prop);
        else if (is("character_color"))
            m_data->m_skinID = id;
        else if (const auto* move = RowOf<DSCharacter_Animation>(id); move && is("character_animation"))
            m_pointAnimations.push_back(move);
    }
}

void CharacterModel::SetDefaultProp(const DSCharacter_Prop& prop) {
    CharacterPropSlot* slot = GetParts(prop.Type);
    if (!slot) return;
    slot->SetDefaultParts(prop.Model);
    ShowEffect(prop);
    slot->Finished();
}

// Works as a switch. With 7 worn and listed, giving 7 takes it off, adds one to the stock and
// brings back the usual effect. Giving 8 instead returns 7, lists 8 and takes one 8 from the
// stock.
void CharacterModel::SetProp(const DSCharacter_Prop& prop) {
    CharacterPropSlot* slot = GetParts(prop.Type);
    if (!slot) return;
    const DSCharacter_Prop* worn = slot->IsEquipped() ? slot->GetEquippedData() : nullptr;
    HideEffect(DefaultProp(slot));
    HideEffect(worn);
    if (worn) TakeBack(worn->Key());
    if (worn && worn->Key() == prop.Key()) {
        slot->UnEquip();
        if (const DSCharacter_Prop* usual = DefaultProp(slot)) ShowEffect(*usual);
    } else {
        Wear(*slot, prop);
        std::vector<int32_t>& list = m_data->m_inventory;
        if (std::ranges::find(list, prop.Key()) == list.end()) {
            list.push_back(prop.Key());
            UserData::UserInventory->Decrease(prop.Key(), 1);
        }
    }
    EndChange(*slot);
}

// Trying on leaves list and stock alone, and giving the same thing again keeps it on, unlike in
// SetProp.
void CharacterModel::SetTemporaryProp(const DSCharacter_Prop& prop) {
    CharacterPropSlot* slot = GetParts(prop.Type);
    if (!slot) return;
    HideEffect(DefaultProp(slot));
    if (slot->IsEquipped(prop.Key())) return;
    if (slot->IsEquipped()) HideEffect(slot->GetEquippedData());
    Wear(*slot, prop);
    EndChange(*slot);
}

void CharacterModel::Wear(CharacterPropSlot& slot, const DSCharacter_Prop& prop) {
    slot.Equip(prop);
    ShowEffect(prop);
}

// Off the list and into the player's stock, unless it was only there for a while.
void CharacterModel::TakeBack(int32_t propID) {
    std::vector<int32_t>& list = m_data->m_inventory;
    const auto worn = std::ranges::find(list, propID);
    if (worn == list.end()) return;
    list.erase(worn);
    UserData::UserInventory->Increase(propID, 1, false);
}

void CharacterModel::EndChange(CharacterPropSlot& slot) {
    slot.Finished();
    if (auto* outline = Get<OutlineEffect>()) outline->Rebuild();
}

void CharacterModel::ShowEffect(const DSCharacter_Prop& prop) {
    if (prop.FX.empty()) return;
    // A second effect under the same key would overwrite the only handle to the first, which could
    // then no longer be removed.
    HideEffect(&prop);
    m_propFX[prop.Key()] = ResourceManager::SpawnEffect(prop.FX, Owner()->Position(), 0, m_animation->Owner());
}

void CharacterModel::HideEffect(const DSCharacter_Prop* prop) {
    // Null and a prop with no effect running both give end(), so callers needn't check first.
    const auto effect = prop ? m_propFX.find(prop->Key()) : m_propFX.end();
    if (effect == m_propFX.end()) return;
    if (effect->second) effect->second->DestroyNow();
    m_propFX.erase(effect);
}

// The choice goes by the recorded m_skinID, not by the colour seen, so one that was only tried on
// doesn't count. From 0, colour 5 records 5, and 5 again resets the skin and records 0. The stock
// isn't touched, unlike with props.
void CharacterModel::SetColor(const DSCharacter_Color& color) {
    if (m_data->m_skinID != color.Key()) {
        SetTemporaryColor(color);
        m_data->m_skinID = color.Key();
        WearColor(*m_data, color.Key());
        return;
    }
    if (m_skin) m_skin->ResetColor();
    m_data->m_skinID = 0;
    std::vector<int32_t>& list = m_data->m_inventory;
    if (const auto worn = std::ranges::find(list, color.Key()); worn != list.end()) list.erase(worn);
}

void CharacterModel::SetTemporaryColor(const DSCharacter_Color& color) {
    if (m_skin) m_skin->SetColor(color);
}
