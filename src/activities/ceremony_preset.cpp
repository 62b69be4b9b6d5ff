/*
 * Arranges a resident and guests for a picture and lets them go again. Set first holds the
 * resident, then moves the whole preset to them, and only then looks for ground under the things
 * and the places, as these hang below the preset and move with it. Each slot takes the guest of
 * the same index. Release works on one character at a time, so it has to be called for the
 * resident and for each guest.
 */
#include "activities/ceremony_preset.h"

#include "actors/character_ai.h"
#include "actors/character_anim.h"
#include "actors/character_model.h"
#include "common/game_util.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CeremonyPreset);
REGISTER_COMPONENT(CeremonyPresetSlot);

namespace {
// Only the ground layer counts. The point is of use only when this returns true.
bool FindGround(const glm::vec3& under, glm::vec3& ground) {
    glm::vec3 normal;
    return GameUtil::RaycastPointAndNormal(under, ground, normal, false, 1 << Layers::Ground);
}

// Fixed, they stay as they are that many seconds into the clip, whatever happens.
void Hold(CharacterModel& model, bool fixPose, const std::string& pose, float time) {
    // Somebody held before may still have it set, so it is lowered before a new pose is taken.
    model.PauseAnimation = false;
    model.AI()->SetPause(true);
    // Pose and time play no part here: the animation goes on, and only the AI rests.
    if (!fixPose) return model.PlayAnimation(CharacterAnimationState::Focusing, true);
    model.m_animation->Hold(pose);
    model.SampleAnimation(pose, time);
    model.PauseAnimation = true;
}
}  // namespace

void CeremonyPreset::OnCreate() {
    constexpr int MostPivots = 5;
    for (int i = 1; i <= MostPivots; ++i) {
        const std::string name = GameUtil::Format("Pivot{0}", i);
        // A pivot that the preset lacks is stored as an empty reference, for which Set looks.
        m_pivots[name] = Owner()->Find(name);
    }
    for (CeremonyPresetSlot* slot : Owner()->GetAllInChildren<CeremonyPresetSlot>()) m_subSlots.emplace_back(slot);
}

void CeremonyPreset::Set(CharacterModel& model, std::span<CharacterModel* const> guests) {
    constexpr float PivotSeconds = 0.25f;
    Hold(model, m_fixPose, m_pose, m_time);
    // Three guests ask for "Pivot3". With none, or more than five, there is no entry and the pivot
    // stays as it is.
    if (const auto pivot = m_pivots.find(GameUtil::Format("Pivot{0}", guests.size()));
        pivot != m_pivots.end() && pivot->second)
        model.LocalMovePivot(pivot->second->LocalPosition(), PivotSeconds, {});
    Owner()->SetPosition(model.Owner()->Position());
    Owner()->SetRotation(model.Owner()->Rotation());
    SetOnGround();
    // With four slots and two guests the first two are filled and the others hidden. A slot
    // without ground is hidden too, and its guest is not moved.
    for (size_t i = 0; i < m_subSlots.size(); ++i) {
        if (i < guests.size()) guests[i]->m_pathPointID = model.m_pathPointID;
        const bool isTaken = i < guests.size() && m_subSlots[i]->Set(*guests[i], m_fixPose);
        m_subSlots[i]->Owner()->SetActive(isTaken);  // with what they have before them
    }
}

// The things that stand about, each by itself: the island is nowhere flat.
void CeremonyPreset::SetOnGround() const {
    const SceneObject* things = Owner()->FindChild("Things");
    if (!things) return;
    for (SceneObject* thing : things->Children()) {
        const glm::vec3 place = thing->Position();
        // Keeps the height a thing has above the preset's origin: origin at 2, thing at 2.5 and
        // ground at 1.8 put it at 2.3. Without ground it stays where it is.
        if (glm::vec3 ground; FindGround(place, ground))
            thing->SetPosition(ground + glm::vec3(0, place.y - Owner()->Position().y, 0));
    }
}

void CeremonyPreset::Release(CharacterModel& model) {
    model.IgnoreShowFlag = false;
    model.PauseAnimation = false;
    model.AI()->SetPause(false);
    model.AI()->ResetDoingNow(true);
}

bool CeremonyPresetSlot::Set(CharacterModel& guest, bool fixPose) {
    glm::vec3 ground;
    if (!FindGround(Owner()->Position(), ground)) return false;
    // The slot itself goes down as well, so that what hangs below it comes along with the guest.
    Owner()->SetPosition(ground);
    guest.Owner()->SetRotation(Owner()->Rotation());
    guest.Owner()->SetPosition(ground);
    Hold(guest, fixPose, m_pose, m_time);
    return true;
}
