#pragma once

#include "core/i_update.h"
#include "core/touchable_object.h"
#include "engine/reflect.h"

// Stands wherever the player moves it, on the ground below. A tap brings the camera to its ViewPoint, and the screen
// that moves it.
class Statue : public TouchableObject, public IUpdate {
public:
    void OnCreate() override;
    void OnUpdate(float dt) override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;

    Ref<SceneObject> m_object;  // what is seen of it
};
