#pragma once

#include "ui/ui_base.h"

class ModelStage;
struct DSAquarium_Pet;

// A pet at large, which is put into the bowl here and taken out again. Those that were put in appear when it closes.
class UIAquariumPetPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_petID = 0;
    };
    static UIArgument Sample();
    static void Open(int32_t petID);

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnHide() override;

    FIELDS_AFTER(UIBase, m_stage)

private:
    void ShowPet();
    void OnAdd();
    void OnDelete();

    Ref<ModelStage> m_stage;

    const DSAquarium_Pet* m_pet = nullptr;
    std::vector<Ref<SceneObject>> m_addedPets;  // switched off until then
};
