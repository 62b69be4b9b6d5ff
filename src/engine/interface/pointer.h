#pragma once

#include <cstdint>
#include <limits>

#include <glm/glm.hpp>

#include "engine/ref.h"

class SceneObject;

// A finger on the interface. A component that implements one of the interfaces below gets what happens on its object
// and, unless something further down wants it first, on everything below it.
struct PointerEvent {
    int32_t id = 0;
    glm::vec2 position{0};  // pixels of the picture, from the bottom left
    glm::vec2 delta{0};     // since the last event
    glm::vec2 start{0};
    float held = 0;  // seconds since it was put down
    // When this place was chosen, as Time::Running() says: at the first tap of a quick double tap.
    double aimed = std::numeric_limits<double>::infinity();
    Ref<SceneObject> pressed;  // the topmost thing under it when it was put down
    Ref<SceneObject> over;     // and now
};

struct PressHandler {
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(const PointerEvent&) = 0;
    // Lifted, taken away, or turned into a drag of somebody else.
    virtual void OnPointerUp(const PointerEvent&) = 0;
};

// Put down and lifted over the same thing without dragging it.
struct ClickHandler {
    virtual ~ClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent&) = 0;
};

// From the moment that the finger has moved further than Interface::DragThreshold().
struct DragHandler {
    virtual ~DragHandler() = default;
    // A finger was put down on it, or on something further down, that may become a drag.
    virtual void OnTouched() {}
    virtual void OnBeginDrag(const PointerEvent&) = 0;
    virtual void OnDrag(const PointerEvent&) = 0;
    virtual void OnEndDrag(const PointerEvent&) = 0;
};

struct WheelHandler {
    virtual ~WheelHandler() = default;
    // Notches, positive away from the player. False hands it on to what lies around.
    virtual bool OnWheel(float notches) = 0;
};

// A control that floats over the world rather than lying before it: taps on it are its own, but who puts a finger there
// and drags moves the world, as if it weren't there. One that is a handle to drag keeps that to itself, too.
struct Afloat {
    virtual ~Afloat() = default;
};
