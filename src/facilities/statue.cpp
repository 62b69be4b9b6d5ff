#include "facilities/statue.h"

#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/scene_object.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(Statue);

void Statue::OnCreate() {
    TouchableObject::OnCreate();
    m_object = Owner()->Find("Object");
}

void Statue::OnUpdate(float /*dt*/) {
    const glm::vec3 above = Owner()->Position() + glm::vec3(0, GameDefine::MaxHeight, 0);
    glm::vec3 ground, normal;
    if (GameUtil::RaycastPointAndNormal(above, ground, normal, false, 1 << Layers::Ground))
        m_object->SetPosition(ground);
    else
        m_object->SetLocalPosition({});
}

void Statue::OnTouchEvent(const glm::vec3& /*screenPoint*/) {
    MainController* main = MainController::Instance();
    if (main && CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Focus) main->OnFocusIn(*this);
}
