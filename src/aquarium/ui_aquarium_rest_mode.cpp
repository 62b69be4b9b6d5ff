#include "aquarium/ui_aquarium_rest_mode.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/ui_aquarium.h"
#include "aquarium/ui_aquarium_sound.h"
#include "core/sound_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIAquariumRestMode);

void UIAquariumRestMode::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAquariumRestMode::OnClose>("Btn_Close");
    AddClickListener<&UIAquariumRestMode::OnSound>("Btn_Sound");
}

void UIAquariumRestMode::OnShow() {
    constexpr float Music = 1, MainTheme = 0.05f;
    UIBase::OnShow();
    SoundManager::Instance().SetBGMVolume(Music);
    SoundManager::Instance().SetMAINVolume(MainTheme);
}

void UIAquariumRestMode::OnClose() {
    if (const AquariumController* scene = AquariumController::Instance()) scene->ResetCamera();
    UIManager::Instance().ShowUI<UIAquarium>();
    Hide();
}

void UIAquariumRestMode::OnSound() {
    UIManager::Instance().ShowUI<UIAquariumSound>(
        {.m_callback = [] { UIManager::Instance().ShowUI<UIAquariumRestMode>(); }});
}
