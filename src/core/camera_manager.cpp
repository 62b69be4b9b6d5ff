/*
 * Keeps one camera object across scene changes and fits it to the active scene. Instance finds or
 * makes it, OnCreate gathers its parts and sets up the physics layers, and Init places it for a
 * scene. OnLateFrame then switches screen effects by scene name and removes camera effects whose
 * time is up, from the maps that OnCreate and SetCameraFX fill.
 */
#include "core/camera_manager.h"

#include <stdexcept>

#include "core/game_camera_3d_auto_focus.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "engine/clip_player.h"
#include "engine/log.h"
#include "engine/picture/camera.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "engine/world/physics.h"

REGISTER_COMPONENT(CameraManager);

CameraManager& CameraManager::Instance() {
    if (!s_instance) s_instance = Scenes::FindFirst<CameraManager>();
    if (!s_instance)
        if (SceneObject* made = CreateFrom("Common/CameraManager")) s_instance = made->Get<CameraManager>();
    return *s_instance;
}

void CameraManager::OnCreate() {
    Owner()->KeepAcrossScenes();
    m_worldCamera = m_mainCamera->Get<GameCamera3D>();
    // The effects are objects below the camera that bear the names of their scenes. A scene
    // without one gets no entry.
    for (const char* scene : {SceneController::s_tutorialSceneName, SceneController::s_mainSceneName,
                              SceneController::s_landscapeSceneName, SceneController::s_aquariumSceneName})
        if (SceneObject* effect = m_mainCamera->Owner()->Find(scene)) m_screenEffect[scene] = effect;

    // What belongs to the camera alone must not stand between a finger and the ground.
    int fingers = Physics::AllLayers & ~(1 << Layers::Eye);
    // These layers leave the default mask and also set off no triggers. Skin, below, loses only
    // the triggers and stays in the mask.
    for (const int layer : {Layers::CameraBounds, Layers::CameraSurface, Layers::Obstacles, Layers::Unseen,
                            Layers::Sights, Layers::Houses}) {
        fingers &= ~(1 << layer);
        Physics::NeverTriggers(layer);
    }
    Physics::NeverTriggers(Layers::Skin);
    Physics::SetDefaultLayers(fingers);
}

void CameraManager::OnStart() { Log::Info("Camera Start"); }

// The title has a camera of its own and never calls Init.
void CameraManager::OnLateFrame() {
    ShowScreenEffect();
    std::erase_if(m_cameraFX, [now = Time::Running()](const auto& each) {
        if (now < each.second.end) return false;
        each.second.Stop();
        return true;
    });
}

void CameraManager::Init(SceneObject* point, GameCamera3D::Mode mode, SceneObject* target, const glm::vec2& armRange) {
    // Checked before anything moves, so a missing point leaves the camera where it was.
    if (!point) throw std::invalid_argument("the scene has no place for the camera");
    SceneObject* eye = m_mainCamera->Owner();
    eye->SetPosition(point->Position());
    eye->SetRotation(point->LocalRotation());
    ShowScreenEffect();
    m_worldCamera->Init(mode, target, armRange);
}

void CameraManager::ShowScreenEffect() {
    for (const auto& [scene, effect] : m_screenEffect) effect->SetActive(scene == Scenes::Active().Name());
}

void CameraManager::OnMainSceneFilterToggle(bool on) {
    // The flag starts as true, so a first call with true plays nothing. Calls in other scenes
    // don't change it.
    if (Scenes::Active().Name() != SceneController::s_mainSceneName || m_mainFilterFlag == on) return;
    m_mainScreenContorller->Play(on ? "MainScene-Camera-Filter-On" : "MainScene-Camera-Filter-Off");
    m_mainFilterFlag = on;
}

void CameraManager::SetCameraFX(std::string_view path, float duration) {
    // A new path gets an empty entry, on which Stop does nothing. With a duration of 3 at a
    // running time of 20 the end is 23, and the first late frame from then on removes it.
    CameraFX& fx = m_cameraFX[std::string(path)];
    fx.Stop();
    fx = {ResourceManager::SpawnEffect(path, 0, m_worldCamera->Owner()), Time::Running() + duration};
}

void CameraManager::StopCameraFX() {
    // The map is empty before the first effect stops; the loop goes through what it held.
    for (const auto& [path, fx] : std::exchange(m_cameraFX, {})) fx.Stop();
}

void CameraManager::CameraFX::Stop() const {
    if (!effect) return;
    effect->SetActive(false);
    effect->Destroy();
}

void CameraManager::SetDepthOfField(bool on) {
    // Without a GameCamera3DAutoFocus on the camera this does nothing.
    if (auto* autoFocus = m_worldCamera->Get<GameCamera3DAutoFocus>()) autoFocus->SetDepthOfField(on);
}
void CameraManager::SetFocusTarget(SceneObject* target) {
    if (auto* autoFocus = m_worldCamera->Get<GameCamera3DAutoFocus>()) autoFocus->SetFocusTarget(target);
}

glm::vec3 CameraManager::WorldToScreenPoint(const glm::vec3& point) const { return m_mainCamera->WorldToScreen(point); }
glm::vec3 CameraManager::ScreenToWorldPoint(const glm::vec3& point) const { return m_mainCamera->ScreenToWorld(point); }
