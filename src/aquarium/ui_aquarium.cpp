/*
 * Shows the bowl's name, marks for new items, and buttons that lead to the aquarium's other
 * screens or back to the main scene. OnShow fills the texts and marks and turns the music down;
 * OnClose has the volumes put back to 1 on the way out. The bowl comes from AquariumController and
 * the inventory from UserData, and either may not be there yet, so OnShow, OnRefresh and ShowName
 * check before they read.
 */
#include "aquarium/ui_aquarium.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "aquarium/ui_aquarium_popup.h"
#include "aquarium/ui_aquarium_rest_mode.h"
#include "aquarium/ui_aquarium_sound.h"
#include "common/tables/general_rows.h"
#include "common/tables/item_rows.h"
#include "core/application_mode.h"
#include "core/camera_manager.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "engine/scene_object.h"
#include "photographs/ui_camera.h"
#include "player/item_container.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIAquarium);

void UIAquarium::OnCreate() {
    UIBase::OnCreate();
    using Self = UIAquarium;
    // Info and Test leave this screen open; the handlers from OnLook on lead away from it.
    AddClickListener<&Self::OnInfo>("Btn_Info");
    AddClickListener<&Self::OnTest>("Btn_Test");
    AddWayOn<&Self::OnLook>("Btn_Look");
    AddWayOn<&Self::OnClose>("Btn_Close");
    AddWayOn<&Self::OnCamera>("Btn_Photo");
    AddWayOn<&Self::OnFieldProp>("Btn_FieldProp");
    AddWayOn<&Self::OnAquaPet>("Btn_AquaPet");
    AddWayOn<&Self::OnSound>("Btn_Sound");
    GetButton("Btn_Test")->Owner()->SetActive(ApplicationMode::ServiceMode == ApplicationMode::Service::Development);
}

void UIAquarium::OnShow() {
    constexpr float Music = 0.5f, MainTheme = 0.2f;
    UIBase::OnShow();
    // Stops before the inventory and the aquarium's sound are read through UserData.
    if (!UserData::IsInit()) return;
    ShowName();
    OnRefresh();

    SoundManager& sounds = SoundManager::Instance();
    sounds.SetBGMVolume(Music);
    sounds.SetMAINVolume(MainTheme);
    UIAquariumSound::Play(UserData::UserAquarium->m_soundID, 0);
}

void UIAquarium::OnRefresh() {
    if (!UserData::IsInit()) return;
    const ItemContainer& inventory = *UserData::UserInventory;
    SetActive("SoundNew_Noti", inventory.IsNew("sound"));
    SetActive("AquaPetNew_Noti", inventory.IsNew("aquarium_pet"));
    SetActive("FieldPropNew_Noti", inventory.IsNew("aquarium_prop"));
}

void UIAquarium::ShowName() {
    const AquariumController* scene = AquariumController::Instance();
    // Without a scene, a bowl or its row in the item table, the old text stays.
    const auto* bowl = scene && scene->m_fishbowl ? RowOf<DSItem>(scene->m_fishbowl->Key) : nullptr;
    if (bowl) SetText("NameText", Localization::GetText(bowl->Title_));
}

void UIAquarium::OnClose() {
    SoundManager::Instance().StopBGM(true, 0, 1);
    // The lambda captures nothing, so it can run after this screen is gone. It undoes the 0.5 and
    // 0.2 of OnShow.
    SceneController::Main(true, {}, [] {
        SoundManager::Instance().SetBGMVolume(1);
        SoundManager::Instance().SetMAINVolume(1);
    });
}

void UIAquarium::OnLook() {
    constexpr glm::vec2 Range{0.1f, 1};
    const AquariumController* scene = AquariumController::Instance();
    // Checked before Hide, so that a missing scene or agent leaves this screen open.
    if (!scene || !scene->m_propAgent) return;
    Hide();
    UIManager::Instance().ShowUI<UIAquariumRestMode>();
    SceneObject& bowl = *scene->m_propAgent->Owner();
    CameraManager::Instance().Init(bowl.Find("Look"), GameCamera3D::Mode::AquariumRest, bowl.Find("RestPivot"), Range);
}

void UIAquarium::OnCamera() {
    // Hands the camera screen a callback that brings this one back, as OnSound does too.
    UIManager::Instance().ShowUI<UICamera>(
        {.m_hideCharacterVisibleToggle = true, .m_callback = [] { UIManager::Instance().ShowUI<UIAquarium>(); }});
    Hide();
}

void UIAquarium::OnInfo() {
    UIManager::Instance().ShowUI<UIAquariumPopup>({{.m_fishbowl = AquariumController::Bowl()}});
}

// The big tank, on this device alone.
void UIAquarium::OnTest() {
    constexpr int32_t BigTank = 5011002;
    AquariumController* scene = AquariumController::Instance();
    if (!scene) return;
    // Added on the first tap; later taps find it there and select it again. ShowName comes last,
    // since it reads the scene's bowl.
    if (!UserData::UserAquarium->Has(BigTank)) UserData::UserAquarium->Add(AquariumData::Create(BigTank, 1));
    scene->SetBowl(BigTank);
    ShowName();
}

void UIAquarium::OnFieldProp() {
    Hide();
    UIManager::Instance().ShowUI("UIAquariumDecorating");
}

void UIAquarium::OnAquaPet() {
    Hide();
    UIManager::Instance().ShowUI("UIAquariumAquapet");
}

void UIAquarium::OnSound() {
    Hide();
    UIManager::Instance().ShowUI<UIAquariumSound>({.m_callback = [] { UIManager::Instance().ShowUI<UIAquarium>(); }});
}
