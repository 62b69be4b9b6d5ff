#pragma once

#include "bubbles/world_widget.h"
#include "core/i_update.h"
#include "player/capability_data.h"

class CharacterData;
class ChildData;
class FloatingUI;
class Heart;

// What the world shows over a resident or a child: the heart that they leave, until it is tapped or flies off by
// itself. Each has one of these of their own, for life. From far away one heart stands for many, and a tap takes them
// all.
class CharacterUI : public WorldWidget, public IUpdate {
public:
    // Null in a scene where nothing can float.
    static CharacterUI* Create();
    void Init(SceneObject* target, CharacterData* data);
    void Init(SceneObject* target, ChildData* data);

    void OnUpdate(float dt) override;
    void OnCreate() override;

    Ref<FloatingUI> m_floatingUI;              // the bubble that the world has hung over them, which hides the heart
    CharacterData* m_characterData = nullptr;  // one of these two
    ChildData* m_childData = nullptr;

private:
    void OnTap();
    void TakeHeart(float secondsToGain);
    void MakeWay(float dt);
    template<class Who> void Produce(Who& who, float dt);
    // Not while the game rests. What it has brought shows after so many seconds.
    template<class Who> bool Collect(Who& who, float secondsToGain = 0);
    void ShowGain(const BigInt& gain) const;
    template<class Who> void ShowHeart(const Who& who);

    Ref<SceneObject> m_harvested;
    Ref<Heart> m_heart;
    BigInt m_gain = 0;  // of the heart that is shown
    CapabilityData::HitInfo m_info;
};
