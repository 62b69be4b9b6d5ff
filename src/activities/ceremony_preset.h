#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

class CharacterModel;
class CeremonyPresetSlot;

// How a resident and their guests stand together for a picture, with all that belongs to it. Its origin is the
// resident; each CeremonyPresetSlot below it is a guest's place, in the order in which they fill up, and what stands
// below that is there only with the guest. With n guests the camera looks at "Pivot<n>". All other things are children
// of "Things". Keep it narrow: places look for ground, and not for walls.
class CeremonyPreset : public Component {
public:
    // The guests pause there, and the resident among them. Whoever is left over goes on with what they do.
    void Set(CharacterModel& model, std::span<CharacterModel* const> guests);
    // Everybody goes their own way again.
    static void Release(CharacterModel& model);

    void OnCreate() override;
    FIELDS(m_fixPose, m_pose, m_time)

private:
    void SetOnGround() const;

    std::map<std::string, Ref<SceneObject>> m_pivots;
    bool m_fixPose = false;  // they are as still as the picture; else each of them is only asked to stay
    std::string m_pose;      // a clip of the resident's
    float m_time = 0;
    std::vector<Ref<CeremonyPresetSlot>> m_subSlots;
};

// A guest's place in it, and their pose.
class CeremonyPresetSlot : public Component {
public:
    // False where there is no ground: then they stay where they are.
    bool Set(CharacterModel& guest, bool fixPose);
    FIELDS(m_pose, m_time)

private:
    std::string m_pose;
    float m_time = 0;
};
