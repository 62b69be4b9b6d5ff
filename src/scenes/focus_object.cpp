/*
 * Passes a tapped object and its camera range to the MainController, if there is one.
 */
#include "scenes/focus_object.h"

#include "engine/scene_object.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(FocusObject);

void FocusObject::OnTouchEvent(const glm::vec3&) {
    if (MainController* main = MainController::Instance()) main->OnFocusIn(Owner(), m_cameraArms);
}
