#pragma once

#include "actors/character_base_ai.h"

class CharacterPhotosynthesisUpdater;
class Collider;
class HeadLookController;
class MonoScheduler;

// A resident, who also turns the head to what they look at, and feeds the helper that belongs to them.
class CharacterAI : public CharacterBaseAI {
public:
    void OnCreate() override;

    void SetPause(bool toggle) override;
    bool Interactable() const override;
    void BehaviorSetting() override;
    void ConnectPairing(CharacterBaseModel& target) override;
    void HostSetting(CharacterBaseModel& target) override;

    void SetLookAt(SceneObject* target);
    void ResetLookAt();            // to what is before them
    void DisableHeadController();  // leaves the head to the clips

    // Drops everything and turns to the camera, with a wave, until the player leaves them.
    void TurnToPlayer(bool waves = true);
    void LeavePlayer() { SetInteracting(false); }
    void ShowFront(bool atOnce = false);  // the whole body, not only the face
    // The same for some seconds. A longer look ends it first, or its end would end that one.
    void GlanceAtPlayer(int32_t seconds);
    void EndGlance();

    std::vector<Collider*> GetNearByTargets() const;  // ten of those around, at most
    CharacterPhotosynthesisUpdater* Energy() const;   // null for a body that needs none

    Ref<SceneObject> m_lookAt;
    Ref<HeadLookController> m_headController;  // none for a body that lacks the joints

protected:
    void Begin(BehaviorType behavior) override;

private:
    void InitHeadContoller();
    void StayAside();
    void FadeHeadLook(float effect);

    Ref<MonoScheduler> m_glance;
};
