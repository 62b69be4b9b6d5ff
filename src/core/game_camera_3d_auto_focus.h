#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

class Camera;

// Keeps the thing that the camera looks at sharp and lets the rest of the world soften. Sits beside the Camera.
class GameCamera3DAutoFocus : public Component {
public:
    void SetFocusTarget(SceneObject* target);
    void SetDepthOfField(bool on);

    void OnCreate() override;
    void OnLateFrame() override;

    FIELDS(m_minDistance, m_focusSpeed, m_updateFrequency, m_maxLength)

private:
    float DistanceToTarget() const;
    void Show(bool on);

    Ref<Camera> m_camera;
    Ref<SceneObject> m_target;
    float m_distance = 0;  // that is sharp, on its way to the target's
    float m_length = 0;    // how much the rest softens, on its way to the most
    float m_maxLength = 1.6f;
    float m_minDistance = 1;
    float m_focusSpeed = 0.25f;     // the share of the way that each step goes
    int32_t m_updateFrequency = 2;  // one step in so many frames
};
