/*
 * Shows one pet as a model with its name and text, and puts it into the bowl or takes it out.
 * OnShow looks the pet up by the argument's id; if there is none, m_pet stays null and the buttons
 * do nothing. Pets added here are switched off and collected in m_addedPets, and OnHide hands them
 * to the scene, which makes them appear.
 */
#include "aquarium/ui_aquarium_pet_preview_popup.h"

#include "aquarium/aquarium_controller.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "hud/item_description.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIAquariumPetPreviewPopup);

UIAquariumPetPreviewPopup::UIArgument UIAquariumPetPreviewPopup::Sample() {
    constexpr int32_t Octopus = 5021007;
    return {.m_petID = Octopus};
}

void UIAquariumPetPreviewPopup::Open(int32_t petID) {
    UIManager::Instance().ShowUI<UIAquariumPetPreviewPopup>({.m_petID = petID});
}

void UIAquariumPetPreviewPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UIAquariumPetPreviewPopup;
    AddClickListener<&Self::Hide>("Btn_Close");
    AddClickListener<&Self::OnAdd>("Btn_Add");
    AddClickListener<&Self::OnDelete>("Btn_Delete");
}

void UIAquariumPetPreviewPopup::OnShow() {
    UIBase::OnShow();
    // Left-overs from an earlier showing must not be handed over again.
    m_addedPets.clear();
    const auto opened = GetArgument<UIArgument>();
    m_pet = opened ? TableDataManager::GetData<DSAquarium_Pet>(opened->m_petID) : nullptr;
    if (!m_pet) return;
    if (const auto* item = TableDataManager::GetData<DSItem>(m_pet->Key())) {
        SetText("TitleText", Localization::GetText(item->Title_));
        SetText("DescText", ItemDescription(*item));
    }
    ShowPet();
    OnRefresh();
}

// From the side on which it looks at the player, and still shows its shape.
void UIAquariumPetPreviewPopup::ShowPet() {
    constexpr float Turn = 50;
    m_stage->SetGround(false);
    // Show may give no object, and then there is nothing to turn.
    if (SceneObject* pet = m_stage->Show(m_pet->Model))
        pet->SetLocalRotation(glm::angleAxis(glm::radians(Turn), glm::vec3(0, 1, 0)));
    m_stage->FitIn(true);
}

// Whether the bowl has room for another one is found out by the tap, which then says so.
void UIAquariumPetPreviewPopup::OnRefresh() {
    const AquariumData* bowl = AquariumController::Bowl();
    if (!m_pet || !bowl) return;
    const int32_t placed = bowl->GetActivePetCount(m_pet->Key());
    const BigInt free = bowl->GetFreeCount(m_pet->Key());
    GetButton("Btn_Delete")->SetInteractable(placed > 0);
    // Compares this kind alone with the room for pets: with 3 of it and 2 others in a bowl for 5,
    // the button stays on, and AddAquaPet has to decide.
    GetButton("Btn_Add")->SetInteractable(placed < bowl->GetPetSlotSize() && free > 0);
    SetText("CountText", GameUtil::InThousands(free.ToInt64()));
}

void UIAquariumPetPreviewPopup::OnAdd() {
    auto* scene = AquariumController::Instance();
    if (!scene || !m_pet || IsClosing()) return;
    SceneObject* added = nullptr;
    // A refused pet closes the popup; a success may still come without an object, so added is
    // checked.
    if (!scene->AddAquaPet(*m_pet, added)) return Hide();
    if (added) {
        added->SetActive(false);
        m_addedPets.emplace_back(added);
    }
}

void UIAquariumPetPreviewPopup::OnDelete() {
    auto* scene = AquariumController::Instance();
    if (!scene || !m_pet || IsClosing()) return;
    scene->DeleteAquaPet(*m_pet);
}

void UIAquariumPetPreviewPopup::OnHide() {
    UIBase::OnHide();
    m_stage->Clear();
    std::erase_if(m_addedPets, [](const Ref<SceneObject>& pet) { return !pet; });  // taken out again
    auto* scene = AquariumController::Instance();
    // The exchange empties the member and gives the list to the routine, which runs on the scene
    // and not on this closing popup.
    if (scene && !m_addedPets.empty()) scene->StartRoutine(scene->ActiveAddedPets(std::exchange(m_addedPets, {})));
}
