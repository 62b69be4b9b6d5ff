#pragma once

#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/component.h"

// A chain of joints that bends towards what the head looks at.
struct BendingSegment {
    Ref<SceneObject> firstTransform;  // nearest the body
    Ref<SceneObject> lastTransform;
    float thresholdAngleDifference = 0;  // degrees that are left to the eyes
    float bendingMultiplier = 0.6f;      // of the angle, unless more is needed …
    float maxAngleDifference = 30;       // … to stay within so many degrees of the target
    float maxBendingAngle = 80;
    float responsiveness = 5;

    // Where it has got to.
    float angleH = 0, angleV = 0;
    glm::vec3 dirUp{0}, referenceLookDir{0}, referenceUpDir{0};
    int chainLength = 0;
    std::vector<Ref<SceneObject>> joints;  // from the first to the last
    std::vector<glm::quat> origRotations;  // of these, as they were before the first frame
    struct Turned {
        glm::quat from{1, 0, 0, 0}, to{1, 0, 0, 0};
    };
    std::vector<Turned> bent;  // what the last frame has made of them
};

// A joint that shall not bend along: it keeps that much of its direction.
struct NonAffectedJoints {
    Ref<SceneObject> joint;
    float effect = 0;
};

// Turns a head towards something after the clips have moved the body.
class HeadLookController : public Component {
public:
    // The angle from a to b about an axis, in degrees.
    static float AngleAroundAxis(const glm::vec3& a, const glm::vec3& b, const glm::vec3& axis);

    // Has the joints that all folk share follow the head, and look at what is before it. It begins without effect. Null
    // for a body that lacks the joints.
    static HeadLookController* FitTo(SceneObject& body, SceneObject* lookAt);

    void OnStart() override;
    void OnLateFrame() override;

    Ref<SceneObject> rootNode;  // this object unless another one is named
    std::vector<BendingSegment> segments;
    std::vector<NonAffectedJoints> nonAffectedJoints;
    glm::vec3 headLookVector{0, 0, 1};
    glm::vec3 headUpVector{0, 1, 0};
    glm::vec3 target{0};
    Ref<SceneObject> DefaultTarget;
    Ref<SceneObject> LookAtTarget;
    float effect = 1;
    bool overrideAnimation = false;  // looks from the pose at rest instead of that of the clips

private:
    void TakeBack(BendingSegment& segment) const;
    void Bend(BendingSegment& segment) const;

    bool m_isBent = false;
};
