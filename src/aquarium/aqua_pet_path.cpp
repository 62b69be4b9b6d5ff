/*
 * Gives each pet a clone of the path object and shifts the clone's clip in time against the
 * original's, so that pets follow one way apart.
 */
#include "aquarium/aqua_pet_path.h"

#include <cmath>

#include "engine/clip_player.h"
#include "engine/clone.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(AquaPetPath);

void AquaPetPath::OnCreate() { m_path = GetInChildren<ClipPlayer>(true); }

SceneObject* AquaPetPath::AddPet(std::string_view model, SceneObject* parent) {
    constexpr double GoldenRatio = 0.6180339887498949;  // leaves the largest gaps, however many there are
    SceneObject* copy = Clone(*Owner(), parent);
    auto& itsPath = copy->Need<AquaPetPath>();
    const ClipState* here = m_path->DefaultClip();
    ClipState* there = itsPath.m_path->DefaultClip();
    if (here && there) {
        // The first copies run 0.618, 0.236 and 0.854 of a clip ahead of this one.
        const double share = std::fmod(++m_copies * GoldenRatio, 1.0);
        there->time = here->time + static_cast<float>(share) * here->Length();
    }
    return itsPath.Set(model);
}

SceneObject* AquaPetPath::Set(std::string_view model) { return CreateFrom(model, m_path->Owner()); }
