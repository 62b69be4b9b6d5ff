#pragma once

#include "actors/character_base_model.h"
#include "engine/reflect.h"
#include "player/npc_container.h"

// A small helper. Its template says which kind of model it is, how fast, and how its clips begin.
class NpcBaseModel : public CharacterBaseModel {
public:
    void OnCreate() override;
    // Takes the camera to it.
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    virtual void SetAnimationState();

    void Set(std::string key, NpcData* data);
    NpcData* GetData() const { return m_data.Get(); }

    float m_roll = 1;      // how quickly it turns
    float m_velocity = 1;  // units a second
    std::string m_prefix;  // of the names of its clips
    std::string m_key;     // under which it is registered
    Ref<NpcData> m_data;

    FIELDS(m_roll, m_velocity, m_prefix)

protected:
    // A little scene: Event2, some seconds on its feet, Event3.
    void PlayTwoParts();
};

// One that mostly rests.
class Npc01Model : public NpcBaseModel {
public:
    void OnCreate() override;
};

// One that bumps into things and gets up again.
class Npc02Model : public NpcBaseModel {
public:
    void OnCreate() override;
    void SetAnimationState() override;
    void OnCustomBehaviorUnit02() override { PlayTwoParts(); }
};

// One that lifts its feet.
class Npc03Model : public NpcBaseModel {
public:
    void OnCreate() override;
    void SetAnimationState() override;
    void OnCustomBehaviorUnit02() override { PlayTwoParts(); }
};
