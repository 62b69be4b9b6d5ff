#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

// On the model of a decoration: how it stands on the turntable of its preview, and which ways players may turn it.
class AxisAndCenter : public Component {
public:
    glm::quat m_axis{1, 0, 0, 0};
    glm::vec3 m_center{0};
    bool m_useAxisX = true, m_useAxisY = true, m_useAxisZ = true;
    FIELDS(m_axis, m_center, m_useAxisX, m_useAxisY, m_useAxisZ)
};
