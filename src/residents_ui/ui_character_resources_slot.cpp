/*
 * Fills one shelf of the cupboard, a cell for each key, helper or kind. The SetSlots overloads
 * first call Set on a cell, which gives it its content and click handlers, and then SetEquipped or
 * SetLinked, which lay the worn or befriended state over it. Clicks on helpers end in ShowHelper,
 * which opens the preview popup; clicks on other keys go to the caller's callbacks.
 */
#include "residents_ui/ui_character_resources_slot.h"

#include "actors/character_base_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/scene_object.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "residents_ui/wardrobe.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UICharacterResourcesSlot);

namespace {
// Who it is; with a key also whether they would like to be friends.
void ShowHelper(const Ref<CharacterModel>& resident, const std::string& uid, int32_t kind) {
    if (!resident) return;
    // Two empty keys would compare equal, so an empty uid is ruled out first; otherwise a resident
    // whose m_friendKey is empty would seem linked.
    UIManager::Instance().ShowUI<UINpcPreviewPopup>({
        .m_character = resident.Get(),
        .m_uid = uid,
        .m_linked = !uid.empty() && resident->m_friendKey == uid,
        .m_data = TableDataManager::GetData<DSNpc>(kind),
    });
}
}  // namespace

void UICharacterResourcesSlot::SetSlots(UICharacterResourcesPopup::ListType type, const CharacterModel& model,
                                        std::span<const int32_t> keys, const OnKey& callback,
                                        const OnKey& callbackEquip, const OnKey& callbackUnEquip) {
    ForEach(keys.size(), [&](UICharacterSelectableSlot& cell, size_t i) {
        cell.Set(keys[i], callback, callbackEquip, callbackUnEquip);
        if (type != UICharacterResourcesPopup::ListType::Friends)
            cell.SetEquipped(false, Wardrobe::Wears(*model.m_data, keys[i]));
    });
}

void UICharacterResourcesSlot::SetSlots(CharacterModel& model, std::span<const int32_t> npcs,
                                        std::span<const std::string> uids) {
    ForEach(npcs.size(), [&](UICharacterSelectableSlot& cell, size_t i) {
        // Both spans run in parallel, so uids needs at least as many entries as npcs; a shorter
        // one would be read past its end.
        const std::string& uid = uids[i];
        cell.Set(*TableDataManager::GetData<DSNpc>(npcs[i]),
                 [resident = Ref(&model), uid](int32_t kind) { ShowHelper(resident, uid, kind); }, {}, {});
        // A uid that finds no helper here counts as not a guest.
        const CharacterBaseModel* helper = CharacterManager::Instance().Get(uid);
        const bool isGuest = helper && helper->AI()->m_pairingMode == PairMode::Guest;
        cell.SetLinked(false, isGuest, model.m_friendKey == uid, uid);
    });
}

void UICharacterResourcesSlot::SetSlots(CharacterModel& model, std::span<const DSNpc* const> npcs) {
    ForEach(npcs.size(), [&](UICharacterSelectableSlot& cell, size_t i) {
        cell.Set(*npcs[i], [resident = Ref(&model)](int32_t kind) { ShowHelper(resident, "", kind); }, {}, {});
        cell.SetEquipped(false, false);
    });
}
