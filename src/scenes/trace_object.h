#pragma once

#include "core/touchable_object.h"

// A tap puts the camera on it, for a ride: it sees what lies ahead of the object.
class TraceObject : public TouchableObject {
public:
    void OnTouchEvent(const glm::vec3& screenPoint) override;
};
