#pragma once

#include "scenes/ui_tutorial.h"

class DummyModel;
class UICharacterSelectableSlot;

// The first hat: a place is opened for it, and it is put on. Only the puppet wears it; the resident has it already.
class UITutorialParts : public UITutorialOverlay {
public:
    void InitScheduler(AppSchedulerUnits& units) override;
    void OnCreate() override;
    // So many steps up, or down while the list covers more of the picture.
    void MoveCamera(float steps) const;

    Ref<DummyModel> m_model;
    Ref<SceneObject> m_cameraBody;
    FIELDS_AFTER(UITutorialOverlay, m_slot, m_equipPropID)

private:
    void AskToUnlock();
    void UnlockHeadParts();
    void SelectHeadParts();
    void PutOn();

    Ref<UICharacterSelectableSlot> m_slot;
    int32_t m_equipPropID = 0;
    bool m_isUnlocked = false, m_isListed = false;
};
