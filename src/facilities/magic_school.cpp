#include "facilities/magic_school.h"

#include "engine/scene_object.h"
#include "player/user_data.h"

REGISTER_COMPONENT(MagicSchool);

void MagicSchool::Play() {
    if (!m_isPlayed && !UserData::AppliedMysticability)
        UserData::AppliedMysticability = UserData::RefreshCapability = true;
    WorkingFacility::Play();
}
