/*
 * Carries out what the player does with a resident's parts, colour and moves. A handler looks up
 * the row for the key or asks Wardrobe, changes the resident's data on the spot and ends in
 * SendDeco, which redraws the grid and hands the data to Wardrobe::Send. Thanks for a present wait
 * for the callback, so none are given for a change that isn't confirmed.
 */
#include <algorithm>

#include "actors/character_model.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/interface/recycling_grid.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/wardrobe.h"

// What a resident puts on, takes off and learns: the part of UICharacterFocusing that changes them.

void UICharacterFocusing::SendDeco(Callback<> confirmed) {
    m_loopGridView->Redraw();
    // The slots are set if the screen and its resident are still there, but confirmed runs either
    // way. Whatever is passed in has to hold and check its own resident, as the callers below do.
    Wardrobe::Send(*m_model->m_data, [self = Ref(this), confirmed] {
        if (self && self->m_model) self->SetEquippedSlots();
        confirmed();
    });
}

void UICharacterFocusing::OnEquipParts(int32_t key) {
    const auto* prop = TableDataManager::GetData<DSCharacter_Prop>(key);
    if (!prop) return;
    // With none left in stock, the tap may still mean the one this resident wears, and then it
    // comes off.
    if (!UserData::UserInventory->Have(key, 1)) {
        if (Wardrobe::Wears(*m_model->m_data, key))
            OnUnEquipParts(key);
        else
            Wardrobe::AskForReturn(*prop);
        return;
    }
    Wardrobe::Change(*m_model, *prop);
    SendDeco([resident = m_model, prop] {
        if (resident) Wardrobe::Thank(*resident, *prop);
    });
}

void UICharacterFocusing::OnUnEquipParts(int32_t key) {
    const auto* prop = TableDataManager::GetData<DSCharacter_Prop>(key);
    // The same Wardrobe::Change call serves for putting on and taking off, so this check keeps a
    // prop that isn't worn from reaching it.
    if (!prop || !Wardrobe::Wears(*m_model->m_data, key)) return;
    Wardrobe::Change(*m_model, *prop);
    SendDeco();
}

// Taking a colour off is no present.
void UICharacterFocusing::OnEquipSkinColor(int32_t key) {
    const auto* color = TableDataManager::GetData<DSCharacter_Color>(key);
    if (!color) return;
    Wardrobe::Change(*m_model, *color);
    SendDeco([resident = m_model, color] {
        // Read when the answer comes: by then the colour may be off again, which leaves 0 here.
        if (resident && resident->m_data->m_skinID != 0) Wardrobe::Thank(*resident, *color);
    });
}

void UICharacterFocusing::OnUnEquipSkinColor(int32_t /*key*/) {
    CharacterData& data = *m_model->m_data;
    // The worn colour is listed in m_inventory as well as in m_skinID, and both have to go before
    // InitProp. One entry is erased, or none if it isn't listed.
    const auto worn = std::ranges::find(data.m_inventory, data.m_skinID);
    if (worn != data.m_inventory.end()) data.m_inventory.erase(worn);
    data.m_skinID = 0;
    m_model->InitProp();
    SendDeco();
}

void UICharacterFocusing::OnEquipAnimation(int32_t key) {
    // If nothing was learned, neither the text changes nor is anything sent.
    if (!m_model || !Wardrobe::Learn(*m_model, key)) return;
    SetText("AnimationBarText", Wardrobe::MovesText(*m_model->m_data));
    SendDeco();
}

void UICharacterFocusing::OnUnEquipAnimation(int32_t key) {
    if (!m_model || !Wardrobe::Forget(*m_model, key)) return;
    SetText("AnimationBarText", Wardrobe::MovesText(*m_model->m_data));
    SendDeco();
}

void UICharacterFocusing::UnlockParts(CharacterData::PartsField partsID) {
    constexpr int32_t UnlockText = 59;
    if (m_model) Wardrobe::UnlockParts(*m_model->m_data, partsID, UnlockText);
}
