#pragma once

#include <deque>
#include <string>
#include <vector>

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/routine.h"
#include "engine/world/navigation.h"

class DummyModel;

// Somebody who lives elsewhere: comes as soon as a facility switches them on, does one thing, and is gone. They stand
// on the object of a puppet, which is where they begin.
class PasserBy : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;     // from the beginning
    virtual void OnTouchEvent();  // the camera comes

    // Looks that way soon. A direction of length 0 turns nobody.
    static void TurnTowards(SceneObject& body, const glm::vec3& direction);
    // Moves somebody through the points, from where they are, in so many seconds. They look where they go.
    static Routine Walk(Ref<SceneObject> body, std::vector<glm::vec3> points, float seconds);

    std::string travelerID;  // their row of the table Traveler
    Ref<DummyModel> m_model;
    std::deque<glm::vec3> m_navigation;  // from a mark to where they began
    glm::vec3 m_start{0};
    glm::quat m_identity{1, 0, 0, 0};  // how they stood there

protected:
    virtual Routine Stay() = 0;  // all that they do
    // Looks for the way from a mark to where they are. Where there is none, they stand on the ground below.
    bool FindWayFrom(const SceneObject& mark);
    bool IsLookedAt() const;
    Routine Leave();  // with the look at them, once they aren't filmed any more

private:
    NavigationPath m_pathCalculator;
};
