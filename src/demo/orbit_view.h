#pragma once

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/world/gesture.h"

// Lets a finger turn the view around a point and two fingers bring it closer. It follows softly and glides on after a
// flick.
class OrbitView : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

    struct View {
        float turn = 0;       // degrees around the point
        float height = 20;    // degrees above the horizon
        float distance = 20;  // metres
        FIELDS(turn, height, distance)
    };
    FIELDS(m_middle, m_view, m_least, m_most)

private:
    void Keep(View& view) const;  // within what is allowed
    void Look() const;

    glm::vec3 m_middle{0};
    View m_view;
    View m_least{-1e9f, 5, 5};
    View m_most{1e9f, 80, 100};

    View m_wanted;
    glm::vec2 m_glide{0};  // degrees a second
    PanGesture m_pan;
    PinchGesture m_pinch;
};
