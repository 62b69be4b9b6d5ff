#include "facilities/aquarium.h"

#include "actors/swimmer_folk.h"
#include "common/account/guide_field.h"
#include "hud/ui_content_unlock.h"
#include "player/user_data.h"
#include "tutorial/resident_guide.h"

REGISTER_COMPONENT(Aquarium);

void Aquarium::Play() {
    if (m_worker) m_worker->m_pump = m_pump;
    if (!m_isPlayed) SwimmerFolk::Invite(*this);
    if (!m_isPlayed && !UserData::HasCompletedGuide(GuideField::SpecialSkin))
        StartRoutine(UIContentUnlock::Announce(UIContentUnlock::ContentType::Parts_SpecialSkin,
                                               [this] { StartSpecialSkinGuide(); }));
    WorkingFacility::Play();
}

void Aquarium::StartSpecialSkinGuide() {
    StartResidentGuide(GuideField::SpecialSkin, "SpecialSkin", &UICharacterFocusing::StartSpecialSkinGuide);
}
