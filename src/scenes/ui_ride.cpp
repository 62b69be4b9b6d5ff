#include "scenes/ui_ride.h"

#include "core/camera_manager.h"
#include "engine/scene_object.h"
#include "scenes/main_controller.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIRide);

void UIRide::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIRide::OnGetOff>("Btn_GetOff");
}

// Whatever else takes the camera ends the ride.
void UIRide::OnLateFrame() {
    const bool rides = CameraManager::Instance().m_worldCamera->m_mode == GameCamera3D::Mode::Trace;
    if (std::exchange(m_rides, rides) && !rides) Hide();
}

bool UIRide::AndroidFunc_GoBack() {
    OnGetOff();
    return true;
}

void UIRide::OnGetOff() {
    if (MainController* main = MainController::Instance())
        CameraManager::Instance().Init(main->m_cameraPositions["InitCameraPosition"].Get(), GameCamera3D::Mode::Local);
}
