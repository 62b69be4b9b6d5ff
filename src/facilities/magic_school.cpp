/*
 * The first Play turns on AppliedMysticability, unless it is on already, and only then notes the
 * change.
 */
#include "facilities/magic_school.h"

#include "core/changes.h"
#include "engine/scene_object.h"
#include "player/capability_rebuild.h"

REGISTER_COMPONENT(MagicSchool);

void MagicSchool::Play() {
    if (!m_isPlayed && !UserData::AppliedMysticability) {
        UserData::AppliedMysticability = true;
        Changes::Note(Change::Facilities);
    }
    WorkingFacility::Play();
}
