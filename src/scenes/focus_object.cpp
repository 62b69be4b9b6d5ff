#include "scenes/focus_object.h"

#include "core/camera_manager.h"
#include "core/main_controller.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(FocusObject);

void FocusObject::OnTouchEvent(const glm::vec3&) {
    MainController* main = MainController::Instance();
    if (main && CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Focus)
        main->OnFocusIn(Owner(), m_cameraArms);
}
