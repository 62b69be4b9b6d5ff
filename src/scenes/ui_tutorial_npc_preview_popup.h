#pragma once

#include "ui/ui_base.h"

class ModelStage;

// The first friend of a new player, turning under the finger.
class UITutorialNpcPreviewPopup : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    FIELDS_AFTER(UIBase, m_npcID, m_stage)

private:
    int32_t m_npcID = 0;
    Ref<ModelStage> m_stage;
};
