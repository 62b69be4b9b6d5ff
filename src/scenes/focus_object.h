#pragma once

#include "core/touchable_object.h"
#include "engine/reflect.h"

// A tap takes the camera to it.
class FocusObject : public TouchableObject {
public:
    void OnTouchEvent(const glm::vec3& screenPoint) override;

    FIELDS(m_cameraArms)

private:
    glm::vec2 m_cameraArms{5, 30};  // the nearest and farthest that the camera goes
};
