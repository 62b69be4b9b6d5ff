/*
 * Drives the camera panel: it switches between photo and film, hides or shows the inhabitants,
 * takes pictures through ScreenshotManager and opens UIRecording for films. m_shot covers the wait
 * for the camera, m_takeShot the capture or the film itself, and the shutter works while neither
 * is set. The screen given to HidesForFilms makes way during a film, and its closing calls off a
 * shot that still waits.
 */
#include "photographs/ui_camera_selector.h"

#include "actors/character_manager.h"
#include "core/camera_manager.h"
#include "core/sound_manager.h"
#include "engine/sharing.h"
#include "photographs/screenshot_manager.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_recording.h"
#include "ui/ui_manager.h"
#include "ui/ui_swipe_detector.h"

REGISTER_COMPONENT(UICameraSelector);

void UICameraSelector::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UICameraSelector::OnToggle>("Btn_Toggle");
    AddClickListener<&UICameraSelector::OnTakeShot>("Btn_TakeShot");
    AddClickListener<&UICameraSelector::OnRecording>("Btn_Recording");
    const auto leadsTo = [this](std::string_view button, Mode mode, int swipe) {
        const auto change = [this, mode] { OnSelector(mode, m_hideToggle); };
        AddClickListener(button, "OnSelector", change);
        GetButton(button)->Need<UISwipeDetector>().SetCallback([change, swipe](int sign) {
            if (sign == swipe) change();
        });
    };
    // Each button stands for the mode that is on and leads to the other. Btn_Photo shows in photo
    // mode and goes to Rec by a tap or a swipe of sign 1; Btn_Rec goes back by a tap or a swipe of
    // sign -1.
    leadsTo("Btn_Photo", Mode::Rec, 1);
    leadsTo("Btn_Rec", Mode::Photo, -1);
}

void UICameraSelector::OnEnable() {
    m_takeShot = false;
    ShowToggle();
}

void UICameraSelector::OnDisable() {
    if (!m_takeShot && CharacterManager::IsInstaniated()) CharacterManager::Instance().IsShow = true;
}

void UICameraSelector::OnSelector(Mode mode, bool hideToggle) {
    // A shot still waiting for the camera is called off. Its coroutine can no longer take down the
    // waiting sign, so that happens here.
    m_shot.Stop();
    m_waits->SetActive(false);
    m_mode = mode;
    m_hideToggle = hideToggle;
    const bool isPhoto = mode == Mode::Photo;
    SetActive("Btn_Toggle", !hideToggle);
    for (const char* name : {"Btn_Photo", "PhotoBG"}) SetActive(name, isPhoto);
    for (const char* name : {"Btn_Rec", "RecBG"}) SetActive(name, !isPhoto);
    if (isPhoto)
        UICameraQuest::ShowWhenDue();
    else
        UIManager::Instance().Hide<UICameraQuest>();
}

void UICameraSelector::AskForPortrait() const {
    if (m_mode == Mode::Photo && !m_shot && !UIManager::Instance().IsShowUI<class UIScreenShot>())
        UICameraQuest::ShowWhenDue();
}

void UICameraSelector::OnToggle() {
    if (!CharacterManager::IsInstaniated()) return;
    bool& isShow = CharacterManager::Instance().IsShow;
    isShow = !isShow;
    ShowToggle();
}

void UICameraSelector::ShowToggle() {
    const bool isShow = CharacterManager::IsInstaniated() && CharacterManager::Instance().IsShow;
    SetIcon("Btn_ToggleIcon", isShow ? "UI/Character/Resources/UI_Camera_menu_hide_off"
                                     : "UI/Character/Resources/UI_Camera_menu_hide_on");
}

void UICameraSelector::OnTakeShot() {
    if (!m_takeShot && !m_shot) m_shot = StartRoutine(TakeShot());
}

bool UICameraSelector::IsLeft() const {
    // Without a screen from HidesForFilms, a popup alone counts as leaving.
    return UIManager::Instance().HasPopup() || (m_screen && (!m_screen->IsShow() || m_screen->IsClosing()));
}

Routine UICameraSelector::TakeShot() {
    const auto isThere = [] { return !CameraManager::Instance().m_worldCamera->IsOnItsWay(); };
    m_waits->SetActive(!isThere());
    // Both the camera's arrival and leaving end this wait, so IsLeft is asked again below before
    // anything is taken.
    co_await Until([this, isThere] { return isThere() || IsLeft(); });
    m_waits->SetActive(false);
    if (IsLeft()) co_return;
    // The coroutine ends before the picture is there, and m_shot with it. From here m_takeShot
    // holds the shutter until EndShot.
    m_takeShot = true;
    UIManager::Instance().SetScreenLock();
    SoundManager::Instance().PlaySFX("Sound/Shutter");
    m_flash->Restart();
    ScreenshotManager::Instance().TakeProcess(
        [self = Ref(this)](const std::string& path, std::shared_ptr<Texture> picture) {
            // Outside the check for the panel, since the lock lies with UIManager and would stay
            // on if the panel had been destroyed.
            UIManager::Instance().SetScreenUnlock();
            if (self) {
                self->EndShot();
                if (self->m_finishedTakeShotCallback) self->m_finishedTakeShotCallback(path, std::move(picture));
            }
            PrivateCopies::Remove(path);
        });
}

void UICameraSelector::OnRecording() {
    if (IsLeft()) return;
    m_takeShot = true;
    if (m_screen) m_screen->SetSeen(false);
    const auto comeBack = WhileThere(this, [this] {
        if (m_screen) m_screen->SetSeen(true);
        EndShot();
    });
    UIManager::Instance().ShowUI<UIRecording>({.m_callback = comeBack});
}

void UICameraSelector::EndShot() {
    m_takeShot = false;
    // If the panel was disabled during the shot, OnDisable left the inhabitants as they were. With
    // m_takeShot cleared, calling it again brings them back.
    if (!Owner()->IsActive()) OnDisable();
}
