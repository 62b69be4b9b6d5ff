#include "scenes/trace_object.h"

#include "core/camera_manager.h"
#include "engine/scene_object.h"
#include "photographs/ui_camera.h"
#include "scenes/ui_ride.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(TraceObject);

void TraceObject::OnTouchEvent(const glm::vec3&) {
    CameraManager& cameras = CameraManager::Instance();
    if (cameras.m_worldCamera->m_mode == GameCamera3D::Mode::Trace || cameras.m_worldCamera->IsTaken()) return;
    if (UIManager::Instance().IsShowUI<UICamera>()) return;  // a photograph has the picture to itself
    cameras.Init(Owner(), GameCamera3D::Mode::Trace, Owner());
    UIManager::Instance().ShowUI<UIRide>();
}
