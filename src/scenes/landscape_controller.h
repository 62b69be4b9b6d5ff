#pragma once

#include "core/app_controller.h"

// The head of the scene at sea, where one sees the whole whale.
class LandscapeController : public AppController {
public:
    // None outside that scene.
    static LandscapeController* Instance();

    Ref<SceneObject> m_cameraResetPoint;  // where the camera begins
    Ref<SceneObject> m_landscapePivot;    // what it turns around

    FIELDS_AFTER(AppController, m_cameraResetPoint, m_landscapePivot)
};
