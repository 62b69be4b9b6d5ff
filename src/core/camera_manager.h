#pragma once

#include <map>
#include <string>
#include <string_view>

#include <glm/glm.hpp>

#include "core/game_camera_3d.h"

class Camera;
class ClipPlayer;

// The way to the camera of the world, which is the same one in all scenes:
//
//     CameraManager::Instance().Init(startPoint, GameCamera3D::Mode::Local);
//     CameraManager::Instance().m_worldCamera->OnFocusing(guest, 2, 11);
class CameraManager : public Component {
public:
    // Made on first use, from Common/CameraManager.
    static CameraManager& Instance();
    static bool IsInstaniated() { return static_cast<bool>(s_instance); }

    // Puts the camera at the point's position, with the point's local rotation, and begins a mode of GameCamera3D
    // there.
    void Init(SceneObject* point, GameCamera3D::Mode mode, SceneObject* target = nullptr,
              const glm::vec2& armRange = {0, 0});
    // The soft light over the main scene, which gives way when the camera looks closely at something.
    void OnMainSceneFilterToggle(bool on);
    void SetLock(bool toggle) { m_worldCamera->m_lock = toggle; }
    // Plays an effect in front of the world for so many seconds, sleep included, in place of one of the same path.
    void SetCameraFX(std::string_view path, float duration);
    void StopCameraFX();  // all of them
    void SetDepthOfField(bool on);
    void SetFocusTarget(SceneObject* target);

    // In pixels of the picture, and how far in front of the camera.
    glm::vec3 WorldToScreenPoint(const glm::vec3& point) const;
    glm::vec3 ScreenToWorldPoint(const glm::vec3& point) const;

    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override;

    Ref<Camera> m_mainCamera;
    Ref<GameCamera3D> m_worldCamera;

    FIELDS(m_mainCamera, m_mainScreenContorller)

private:
    struct CameraFX {
        Ref<SceneObject> effect;
        double end = 0;  // Time::Running()
        void Stop() const;
    };
    void ShowScreenEffect();  // the active scene's, and no other

    static inline Ref<CameraManager> s_instance;

    Ref<ClipPlayer> m_mainScreenContorller;
    bool m_mainFilterFlag = true;
    std::map<std::string, Ref<SceneObject>, std::less<>> m_screenEffect;  // by the name of the scene that has it
    std::map<std::string, CameraFX> m_cameraFX;                           // by path
};
