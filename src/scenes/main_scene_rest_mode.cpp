/*
 * Turns the quiet of a trigger on and off. The trigger callbacks only note which camera is inside;
 * in each frame the state is worked out from that camera, its free flight and open dialogs.
 * SetRests runs only when the result changes, and passes it on to screens, bubbles and gaze.
 */
#include "scenes/main_scene_rest_mode.h"

#include "core/camera_manager.h"
#include "engine/scene_object.h"
#include "player/offline_manager.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(MainSceneRestMode);

namespace {
constexpr float FadeSeconds = 0.25f;
constexpr float TurnSeconds = 3;

// Something that the player has opened and wants to see.
bool HasDialog() {
    const UIManager& screens = UIManager::Instance();
    return screens.IsInAnotherMode() || screens.HasPopup();
}
}  // namespace

void MainSceneRestMode::OnCreate() {
    OfflineManager::Instance().OnChangeStatusEvent.Add(this, [this](bool) {
        if (m_rests) ShowScreens();
    });
}

void MainSceneRestMode::OnTriggerEnter(Component* collider) {
    if (auto* camera = collider->Owner()->GetInChildren<GameCamera3D>()) m_visitor = camera;
}

void MainSceneRestMode::OnTriggerLeave(Component* collider) {
    if (collider->Owner()->GetInChildren<GameCamera3D>()) m_visitor = nullptr;
}

void MainSceneRestMode::OnFrame() {
    const bool rests = m_visitor && m_visitor->IsFlyingFreely() && !HasDialog();
    if (rests != m_rests) SetRests(rests);
}

void MainSceneRestMode::SetRests(bool rests) {
    m_rests = rests;
    ShowScreens();
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    if (!camera.IsFlyingFreely()) return;  // who has taken the camera also says whether there are bubbles
    if (SceneObject* bubbles = MainController::Instance()->WorldSpaceCanvas()) bubbles->SetActive(!rests);
    // If a dialog ends the rest inside the trigger, neither condition holds and the gaze stays as
    // it is. Null is passed only once the camera has left.
    if (rests || !m_visitor) camera.OnGazing(rests ? &*m_lookAt : nullptr, TurnSeconds);
}

void MainSceneRestMode::ShowScreens() {
    // Offline mode keeps the screens hidden even when the rest is over.
    if (m_rests || OfflineManager::Instance().OfflineMode)
        UIManager::Instance().DeActivateUI(FadeSeconds);
    else
        UIManager::Instance().ActivateUI(FadeSeconds);
}
