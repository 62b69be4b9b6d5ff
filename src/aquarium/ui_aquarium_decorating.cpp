/*
 * Switches the screen between a list of decorations and an editor for one of them. A tap in the
 * list has the scene place the thing; its callback calls Edit, which opens the editor on it.
 * OnConfirm and OnPop both end the edit through EndEditing, which closes the editor and brings the
 * list back. Whether an edit runs is not stored apart: IsEditing reads it from the editor object's
 * active flag, which SetEditorMode sets.
 */
#include "aquarium/ui_aquarium_decorating.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "ui/screen_samples.h"
#include "whale/prop_editor.h"

REGISTER_SCREEN(UIAquariumDecorating);

void UIAquariumDecorating::OnCreate() {
    UIAquariumFurnishing::OnCreate();
    AddClickListener<&UIAquariumDecorating::OnConfirm>("Btn_Confirm");
    AddClickListener<&UIAquariumDecorating::OnPop>("Btn_Delete");
    m_editorUI = GetInChildren<PropEditorUI>(true);
    m_editorMenuUI = GetInChildren<PropEditorMenuUI>(true);
}

void UIAquariumDecorating::OnShow() {
    UIAquariumFurnishing::OnShow();
    SetEditorMode(false);
}

// Whoever empties the bowl also ends an edit.
void UIAquariumDecorating::OnRefresh() {
    if (IsEditing() && !m_editorUI->Target()) EndEditing();
    UIAquariumFurnishing::OnRefresh();
}

void UIAquariumDecorating::Hide() {
    // Comes before the base Hide: ending the edit lifts the bowl again through SetEditorMode, and
    // the base then sets the view back to 0.
    if (IsEditing()) OnConfirm();
    UIAquariumFurnishing::Hide();
}

// In the middle of an edit there is no button for it.
bool UIAquariumDecorating::AndroidFunc_GoBack() {
    if (!UIBase::AndroidFunc_GoBack()) Hide();
    return true;
}

bool UIAquariumDecorating::IsEditing() const { return m_editorUI->Owner()->IsActiveSelf(); }

void UIAquariumDecorating::SetEditorMode(bool on) {
    ForgetPresses();  // of what isn't there any more
    if (auto* scene = AquariumController::Instance()) scene->EditorMode(on);
    for (SceneObject* part : {m_editorUI->Owner(), m_editorMenuUI->Owner()}) part->SetActive(on);
    for (const char* name : {"Btn_Confirm", "Btn_Delete"}) SetActive(name, on);
    for (const char* name : {"ScrollRect", "Btn_Back"}) SetActive(name, !on);
    LiftBowl(!on);
}

void UIAquariumDecorating::OnSelect(const SlotInfo& slot) {
    const auto* prop = TableDataManager::GetData<DSAquarium_Prop>(slot.m_id);
    auto* scene = AquariumController::Instance();
    // A listed kind can have a count of 0, so that is turned away here.
    if (slot.m_count <= 0 || !prop || !scene || IsClosing()) return;
    scene->SetProp(*prop, [this](const ActiveProp& placed) { Edit(placed); });
}

void UIAquariumDecorating::Edit(const ActiveProp& prop) {
    // The callback of SetProp may come when the screen is already closing.
    if (IsClosing()) return;
    SetEditorMode(true);
    m_editorMenuUI->Set(prop);
    // Looks the entry up by guid at the time of the call, so no pointer into the bowl's data is
    // kept here.
    m_editorUI->Init(prop, [](const std::string& guid) {
        const AquariumData* bowl = AquariumController::Bowl();
        return bowl ? bowl->m_deco.m_datas.Find(guid) : nullptr;
    });
}

void UIAquariumDecorating::OnConfirm() {
    constexpr float BubbleSeconds = 5;
    // Read before EndEditing closes the editor; without a target or a mesh there are just no
    // bubbles and no sound.
    const SceneObject* thing = m_editorUI->Target();
    if (auto* body = thing ? thing->GetInChildren<MeshRenderer>() : nullptr) {
        ResourceManager::SpawnEffect("Prefab/FX/FX_AQ_CreateBubble1", body->Owner()->Position(), BubbleSeconds,
                                     body->Owner());
        SoundManager::Instance().PlaySFX("Sound/Facilities/SD_Ui_CreatB_01");
    }
    EndEditing();
    OnRefresh();
}

void UIAquariumDecorating::OnPop() {
    const std::string guid = m_editorUI->OnRemoveProp();
    auto* scene = AquariumController::Instance();
    if (scene && scene->m_propAgent) scene->m_propAgent->Remove(guid);
    EndEditing();
}

void UIAquariumDecorating::EndEditing() {
    m_editorUI->OnClose();  // which saves
    SetEditorMode(false);
}
