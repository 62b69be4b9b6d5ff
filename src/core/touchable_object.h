#pragma once

#include <optional>

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/world/gesture.h"

// A thing of the world that answers a tap: it needs a collider, on its own object or below it. Nothing is touched while
// a screen holds the lock.
//
//     void Oven::OnTouchEvent(const glm::vec3& screenPoint) { Open(); }
class TouchableObject : public Component {
public:
    // Overrides call the base first.
    void OnCreate() override;

    // In pixels of the picture; z is 0.
    virtual void OnTouchEvent(const glm::vec3& /*screenPoint*/) {}

protected:
    // Whoever isn't drawn for now is out of fingers' reach. Then they are back on the layer that they had before.
    void SetInReach(bool isInReach);

private:
    std::optional<int> m_layerInReach;  // while they are out of it
    TapGesture m_tapGesture;
};
