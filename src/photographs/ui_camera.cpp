/*
 * Runs photo mode: the world camera is told on show that photographing begins and on close that it
 * ends, while the embedded UICameraSelector does the shooting. A finished picture leads through a
 * fade to UIScreenShot, and closing that closes photo mode too. Callbacks gather in m_callback and
 * run from OnClose; a plain Hide drops them.
 */
#include "photographs/ui_camera.h"

#include "core/camera_manager.h"
#include "core/island.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_camera_selector.h"
#include "photographs/ui_screen_shot.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICamera);

void UICamera::Open(bool hidesPeopleSwitch) {
    UIManager::Instance().ShowUI<UICamera>({
        .m_hideCharacterVisibleToggle = hidesPeopleSwitch,
        .m_callback =
            [] {
                if (Island* island = Island::Instance()) island->OnResetCamera();
            },
    });
}

void UICamera::LookAt(SceneObject& thing, const glm::vec2& cameraArms) {
    if (Island::IsCameraTaken()) return;
    Island::Here().TakeCameraTo(&thing, cameraArms, &thing);
    // Things look best from a little above, and not from the sky.
    constexpr float Rise = 0.45f;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const glm::vec3 way = camera.Owner()->Position() - thing.Position();
    // Keeps the side from which the camera already looks and replaces its height by 0.45 of the
    // horizontal distance. For a way of (3, y, 4) that distance is 5, so the height becomes 2.25
    // whatever y was, about 24 degrees above the thing.
    camera.ApproachFrom(glm::normalize(glm::vec3(way.x, Rise * glm::length(glm::vec2(way.x, way.z)), way.z)));
    Open(true);
    camera.SetShift(0);  // they are taller than anybody
}

void UICamera::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICamera::OnClose>("Btn_Close");
    m_selector = Owner()->GetInChildren<UICameraSelector>();
    m_selector->m_finishedTakeShotCallback = [this](const std::string&, std::shared_ptr<Texture> picture) {
        OnTaken(std::move(picture));
    };
    m_selector->HidesForFilms(*this);
}

void UICamera::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(argument);
    const auto opened = std::dynamic_pointer_cast<UIArgument>(argument);
    if (!opened) return;
    if (opened->m_hideCharacterVisibleToggle) m_selector->HideToggle();
    AddCallback(opened->m_callback);
}

void UICamera::OnRefresh() { m_selector->AskForPortrait(); }

void UICamera::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    m_selector->OnSelector(UICameraSelector::Mode::Photo, opened && opened->m_hideCharacterVisibleToggle);
    CameraManager::Instance().m_worldCamera->OnPhotographing(true);
    if (opened) AddCallback(opened->m_callback);
}

void UICamera::AddCallback(std::function<void()> callback) {
    if (callback) m_callback.push_back(std::move(callback));
}

void UICamera::OnClose() {
    // Taken out before Hide, which clears the member, and run after it, so a callback finds the
    // screen hidden. One that adds another callback does not disturb the loop either.
    const auto callbacks = std::exchange(m_callback, {});
    CameraManager::Instance().m_worldCamera->OnPhotographing(false);
    Hide();
    UIManager::Instance().Hide<UICameraQuest>();
    for (const auto& callback : callbacks) callback();
}

// Another screen takes the view over, and has its own way back.
void UICamera::Hide() {
    m_callback.clear();
    UIBase::Hide();
}

void UICamera::OnTaken(std::shared_ptr<Texture> picture) {
    if (!picture) return;
    UIManager::Instance().FadeOn(0.2f, [self = Ref(this), picture = std::move(picture)] {
        // The screen may have gone during the fade. Then no picture opens, but the fade still has
        // to be lifted.
        if (self && self->IsShow()) UIScreenShot::Open(picture, WhileThere(self.Get(), &UICamera::OnClose));
        UIManager::Instance().FadeOff(0.5f);
    });
}
