/*
 * Looks up the scene's Island and carries out its simpler requests about ground, views and camera.
 */
#include "core/island.h"

#include "core/camera_manager.h"
#include "engine/scene.h"
#include "engine/world/navigation.h"

Island* Island::Instance() {
    static Ref<Island> instance;
    // Searches again whenever the kept Ref has become null, as after a change of scene.
    if (!instance) instance = Scenes::FindFirst<Island>();
    return instance.Get();
}

// Goes through Ref because its dereference throws on null, where a raw pointer's would be
// undefined.
Island& Island::Here() { return *Ref(Instance()); }

void Island::BuildNavMesh() {
    if (auto* ground = GetInChildren<NavigationMesh>()) ground->Build();
}

SceneObject* Island::View(std::string_view name) const {
    const auto view = m_cameraPositions.find(name);
    return view == m_cameraPositions.end() ? nullptr : view->second.Get();
}

bool Island::IsCameraTaken() { return CameraManager::Instance().m_worldCamera->IsTaken(); }

void Island::TakeCameraTo(SceneObject* target, const glm::vec2& arms, SceneObject* outlined) {
    CameraManager::Instance().m_worldCamera->OnFocusing(target, arms.x, arms.y, outlined);
    SetSurroundings(false);
}

// Takes the callback by value, since the coroutine must still own it after the wait.
Routine Island::OnWaitForSceneLoadComplete(std::function<void()> callback) {
    co_await Until([this] { return m_loadCompleted; });
    if (callback) callback();
}
