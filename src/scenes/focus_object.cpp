#include "scenes/focus_object.h"

#include "core/camera_manager.h"
#include "engine/scene_object.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(FocusObject);

void FocusObject::OnTouchEvent(const glm::vec3&) {
    MainController* main = MainController::Instance();
    if (main && CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Focus)
        main->OnFocusIn(Owner(), m_cameraArms);
}
