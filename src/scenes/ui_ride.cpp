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

void UIRide::OnShow() {
    UIBase::OnShow();
    if (MainController* main = MainController::Instance()) main->SetSurroundings(false);
}

// Whatever else takes the camera ends the ride, and minds the rest of the screen itself.
void UIRide::OnLateFrame() {
    const GameCamera3D::Mode mode = CameraManager::Instance().m_worldCamera->m_mode;
    const bool rides = mode == GameCamera3D::Mode::Trace;
    if (!std::exchange(m_rides, rides) || rides) return;
    Hide();
    MainController* main = MainController::Instance();
    if (main && mode == GameCamera3D::Mode::Local) main->SetSurroundings(true);
}

void UIRide::OnGetOff() {
    if (MainController* main = MainController::Instance())
        CameraManager::Instance().Init(main->Home(), GameCamera3D::Mode::Local);
    m_rides = true;  // be it for less than a frame
    OnLateFrame();
}
