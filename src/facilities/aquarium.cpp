/*
 * Gives the worker its pump, and at the first Play invites the swimmers and announces the guide to
 * special skins, unless that was completed before.
 */
#include "facilities/aquarium.h"

#include "actors/swimmer_folk.h"
#include "common/account/guide_field.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "player/item_container.h"
#include "player/user_guides.h"
#include "residents_ui/resident_guide.h"
#include "tutorial/guide.h"

REGISTER_COMPONENT(Aquarium);

namespace {
// Before that the list is empty to which the guide leads.
bool HasSpecialSkin() {
    // One skin that is both special and owned is enough.
    return std::ranges::any_of(TableDataManager::TableOf<DSCharacter_Color>().Rows(), [](const DSCharacter_Color& row) {
        return row.Special != 0 && UserData::UserInventory->Has(row.Key());
    });
}
}  // namespace

void Aquarium::Play() {
    if (m_worker) m_worker->m_pump = m_pump;
    // Both tests of m_isPlayed must stay ahead of the base's Play, which sets it. The skin
    // condition is passed on as a function, not evaluated here.
    if (!m_isPlayed) SwimmerFolk::Invite(*this);
    if (!m_isPlayed && !UserData::HasCompletedGuide(GuideField::SpecialSkin))
        Guide::Announce("SpecialSkin", UIContentUnlock::ContentType::Parts_SpecialSkin, &HasSpecialSkin,
                        [this] { StartSpecialSkinGuide(); });
    WorkingFacility::Play();
}

void Aquarium::StartSpecialSkinGuide() {
    StartResidentGuide(GuideField::SpecialSkin, "SpecialSkin", &UICharacterFocusing::StartSpecialSkinGuide);
}
