/*
 * A tap hands the camera to this object in Trace mode and opens the ride screen, unless another
 * mode is on.
 */
#include "scenes/trace_object.h"

#include "core/camera_manager.h"
#include "engine/scene_object.h"
#include "scenes/ui_ride.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(TraceObject);

void TraceObject::OnTouchEvent(const glm::vec3&) {
    if (UIManager::Instance().IsInAnotherMode()) return;
    CameraManager::Instance().Init(Owner(), GameCamera3D::Mode::Trace, Owner());
    UIManager::Instance().ShowUI<UIRide>();
}
