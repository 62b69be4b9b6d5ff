#pragma once

#include "scenes/ui_tutorial.h"

class DummyModel;
class UICharacterSelectableSlot;

// The first friend, chosen as on the screen of any resident. Nothing comes of it: the two are friends already.
class UITutorialFriends : public UITutorialOverlay {
public:
    void InitScheduler(AppSchedulerUnits& units) override;
    void SetUITarget(SceneObject* target) { m_spaceUIElement->SetTarget(target); }
    void OnCreate() override;

    Ref<DummyModel> m_model;
    FIELDS_AFTER(UITutorialOverlay, m_slot)

private:
    void OnCharacterTouch();
    void OnSetFriendsList();

    Ref<UICharacterSelectableSlot> m_slot;
};
