#pragma once

#include "engine/tween.h"
#include "scenes/ui_tutorial.h"

class CharacterAnim;

// The whale is tickled until its heart is full, and then has a fountain to give. It counts taps by itself; what they
// bring is the player's.
class UITutorialBlowHole : public UITutorialOverlay {
public:
    void InitScheduler(AppSchedulerUnits& units) override;
    void SetBlowHoleAnim(CharacterAnim& blowHoleAnim);
    void SetUITarget(SceneObject* target);
    void OnCreate() override;
    FIELDS_AFTER(UITutorialOverlay, m_level2MaxCount, m_level3MaxCount)

private:
    void OnTouch();
    void OnGainEvent();
    void OnHeartReward();
    void OnFountainReward();
    void FillGauge(float low, float height);
    void ShowButton(std::string_view name, bool shown) const { GetButton(name)->Owner()->SetActive(shown); }

    int m_level2MaxCount = 0;  // taps that fill each level
    int m_level3MaxCount = 0;
    int m_touchCount = 0;
    Ref<SceneObject> m_effectTarget;  // where hearts come from
    Ref<CharacterAnim> m_blowHoleAnim;
    Tween m_tweenSequence;
    bool m_hasHearts = false, m_hasFountain = false;
};
