/*
 * Eases the camera's depth of field toward the distance of a target. Setting a target enables the
 * component and clearing it disables it; while enabled, it moves sharpness and softness a share of
 * the way every few frames.
 */
#include "core/game_camera_3d_auto_focus.h"

#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(GameCamera3DAutoFocus);

void GameCamera3DAutoFocus::OnCreate() {
    m_camera = Get<Camera>();
    SetEnabled(false);
}

void GameCamera3DAutoFocus::SetFocusTarget(SceneObject* target) {
    m_target = target;
    SetDepthOfField(target != nullptr);
}

void GameCamera3DAutoFocus::SetDepthOfField(bool on) {
    SetEnabled(on);
    if (!on) m_length = 0;
    // Starts at the target's own distance, so only the softness has to fade in.
    m_distance = m_target ? DistanceToTarget() : m_minDistance;
    Show(on);
}

void GameCamera3DAutoFocus::OnLateFrame() {
    if (!m_target || Time::Frame() % m_updateFrequency != 0) return;
    // With the defaults this goes 0, 0.4, 0.7 and on toward 1.6.
    m_length = glm::mix(m_length, m_maxLength, m_focusSpeed);
    m_distance = glm::mix(m_distance, DistanceToTarget(), m_focusSpeed);
    Show(true);
}

float GameCamera3DAutoFocus::DistanceToTarget() const {
    return std::max(glm::distance(m_target->Position(), Owner()->Position()), m_minDistance);
}

void GameCamera3DAutoFocus::Show(bool on) {
    if (m_camera) m_camera->SetDepthOfField({m_distance, on ? m_length : 0});
}
