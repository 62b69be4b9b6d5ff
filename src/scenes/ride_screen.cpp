/*
 * Shows the button for getting off only while the world camera is in Trace mode, checked in each
 * late frame. A tap sends the camera to InitCameraPosition in Local mode.
 */
#include "scenes/ride_screen.h"

#include "core/camera_manager.h"
#include "core/main_controller.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(RideScreen);

void RideScreen::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&RideScreen::OnGetOff>("Btn_GetOff");
}

void RideScreen::OnLateFrame() {
    const bool rides = CameraManager::Instance().m_worldCamera->m_mode == GameCamera3D::Mode::Trace;
    GetButton("Btn_GetOff")->Owner()->SetActive(rides);
}

void RideScreen::OnGetOff() {
    CameraManager::Instance().Init(MainController::Instance()->m_cameraPositions["InitCameraPosition"].Get(),
                                   GameCamera3D::Mode::Local);
}
