#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// What a view looks at, and from where around it.
struct Orbit {
    glm::vec3 middle{0};
    float heading = 0;  // from the eye to the middle
    float distance = 0;
    float height = 0;

    Orbit() = default;
    Orbit(const glm::vec3& eye, const glm::vec3& middle);
    glm::vec3 Eye() const;
    glm::vec3 Ahead() const;  // level, of length 1

    // Around what is in the middle of its picture: a thing, or the ground.
    static Orbit Of(const glm::vec3& eye, const glm::quat& view);
};

// The way of a camera from one view to another: around what it sees, which stays in the picture all the way, and over
// the roofs.
class CameraFlight {
public:
    CameraFlight(const Orbit& from, const Orbit& to);
    // Where it is after that share of the way. The other view may have moved meanwhile.
    Orbit At(float share, const Orbit& to) const;

private:
    // What gets before the eye on the way, or soon as much as is enough.
    float MeasureCover(const Orbit& to, float enough) const;

    Orbit m_from;
    float m_rise = 0;  // over what is in between
};
