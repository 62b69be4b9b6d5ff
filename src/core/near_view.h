#pragma once

#include "core/clear_view.h"

// Has a camera that goes along with somebody come nearer before a wall, a roof or a tree fills its picture, and go back
// once it is past them.
class NearView {
public:
    // Once in each frame, with the way from the target to where the camera would stand.
    void Update(const Figure& somebody, const glm::vec3& target, const glm::vec3& way);
    // How much of that way is left.
    float Share() const { return m_share; }

private:
    float m_share = 1;
    float m_height = 0;  // of who may dive, or vanish for a moment
    Motion m_walking, m_turning;
};
