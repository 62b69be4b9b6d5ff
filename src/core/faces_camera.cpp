/*
 * Turns its object to the main camera in each late frame, and tilts with it.
 */
#include "core/faces_camera.h"

#include "engine/picture/camera.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(FacesCamera);

void FacesCamera::OnLateFrame() {
    if (const Camera* camera = Camera::Main()) Owner()->LookAt(camera->Eye(), camera->Owner()->Up());
}
