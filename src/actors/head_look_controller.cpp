/*
 * Bends chains of joints so that a body looks at a target, on top of the pose the clips have left.
 * OnStart records each chain and its rest directions; a late frame then undoes the last bend,
 * measures the angles to the target, eases towards them and spreads the turn over the chain. Of
 * nested segments the one nearer the body must come first, because the outer one reads its
 * parent's rotation after the inner one has bent.
 */
#include "actors/head_look_controller.h"

#include "engine/scene_object.h"
#include "engine/time.h"

REGISTER_COMPONENT(HeadLookController);

namespace {
constexpr float UpResponsiveness = 5;
constexpr glm::quat Unturned{1, 0, 0, 0};

// A way that may be none: what has no length has no direction either.
glm::vec3 Direction(const glm::vec3& way) {
    const float length = glm::length(way);
    return length > 1e-5f ? way / length : glm::vec3(0);
}

glm::vec3 Without(const glm::vec3& vector, const glm::vec3& axis) {
    const glm::vec3 along = Direction(axis);
    return vector - along * glm::dot(along, vector);
}

glm::quat ParentRotation(const SceneObject& object) { return object.Parent() ? object.Parent()->Rotation() : Unturned; }

glm::vec3 ToFirstChild(const SceneObject& joint) {
    return joint.Children().empty() ? glm::vec3(0) : Direction(joint.Children().front()->Position() - joint.Position());
}

// What turns one direction into another; nothing when one of them is none.
glm::quat FromTo(const glm::vec3& from, const glm::vec3& to) {
    // Once normalized, this is a turn about the right axis by the whole angle between the two.
    // Opposite directions give a length near 0 and no axis, so they count as unturned.
    const glm::quat twice(1 + glm::dot(from, to), glm::cross(from, to));
    return glm::length(from) < 0.5f || glm::length(to) < 0.5f || glm::length(twice) < 1e-4f ? Unturned
                                                                                            : glm::normalize(twice);
}

glm::vec3 Between(const glm::vec3& from, const glm::vec3& to, float share) {
    return glm::slerp(Unturned, FromTo(from, to), glm::clamp(share, 0.0f, 1.0f)) * from;
}

float Blend(float from, float to, float share) { return glm::mix(from, to, glm::clamp(share, 0.0f, 1.0f)); }

// How far to bend for a target that is so many degrees aside.
float BendFor(const BendingSegment& segment, float angle) {
    // The larger of two demands wins, and the limit cuts it. With threshold 0, multiplier 0.6,
    // difference 10 and limit 45, a target 20 degrees aside asks for 12 or 10 and gets 12; at 40
    // degrees it is 24 or 30, so 30; at 60 it is 36 or 50, cut to 45.
    const float beyond = std::max(0.0f, std::abs(angle) - segment.thresholdAngleDifference);
    const float bend =
        std::max(beyond * std::abs(segment.bendingMultiplier), std::abs(angle) - segment.maxAngleDifference);
    return glm::clamp(std::copysign(bend, angle * segment.bendingMultiplier), -segment.maxBendingAngle,
                      segment.maxBendingAngle);
}
}  // namespace

float HeadLookController::AngleAroundAxis(const glm::vec3& a, const glm::vec3& b, const glm::vec3& axis) {
    const glm::vec3 from = Without(a, axis), to = Without(b, axis);
    // Rounding can push the dot product past 1, where acos has no value. The angle comes without a
    // sign, so the cross product tells the side.
    const float angle = std::acos(glm::clamp(glm::dot(Direction(from), Direction(to)), -1.0f, 1.0f));
    return glm::degrees(glm::dot(axis, glm::cross(from, to)) < 0 ? -angle : angle);
}

HeadLookController* HeadLookController::FitTo(SceneObject& body, SceneObject* lookAt) {
    const auto segment = [&body](const char* first, const char* last, BendingSegment bending) {
        bending.firstTransform = body.Find(first);
        bending.lastTransform = body.Find(last);
        return bending;
    };
    const std::vector segments{
        segment("Bip001 Spine1", "Bip001 Spine2",
                {.bendingMultiplier = 0.6f, .maxAngleDifference = 10, .maxBendingAngle = 45, .responsiveness = 2}),
        segment("Bip001 Neck", "Bip001 Head",
                {.bendingMultiplier = 0.5f, .maxAngleDifference = 0, .maxBendingAngle = 10, .responsiveness = 4})};
    if (std::ranges::any_of(segments, [](const auto& each) { return !each.firstTransform || !each.lastTransform; }))
        return nullptr;
    auto* head = body.GetOrAdd<HeadLookController>();
    head->segments = segments;
    // An effect of 1 lets these joints follow the bend in full; a body may lack them.
    for (const char* name : {"Point001", "Point002"})
        if (SceneObject* joint = body.Find(name)) head->nonAffectedJoints.push_back({joint, 1});
    head->DefaultTarget = head->LookAtTarget = lookAt;
    head->effect = 0;
    return head;
}

void HeadLookController::OnStart() {
    if (!rootNode) rootNode = Owner();
    for (BendingSegment& segment : segments) {
        // Takes directions from the root's space into that of the first joint's parent, where Bend
        // compares them with the target.
        const glm::quat toParent = glm::inverse(ParentRotation(*segment.firstTransform)) * rootNode->Rotation();
        segment.referenceLookDir = toParent * glm::normalize(headLookVector);
        segment.referenceUpDir = segment.dirUp = toParent * glm::normalize(headUpVector);
        segment.angleH = segment.angleV = 0;
        segment.joints.clear();
        segment.origRotations.clear();
        // Climbs from the last joint and inserts at the front, so the lists run downwards. The
        // first joint must be an ancestor of the last, or the climb goes on to the root.
        for (SceneObject* joint = segment.lastTransform.Get(); joint; joint = joint->Parent()) {
            segment.joints.insert(segment.joints.begin(), joint);
            segment.origRotations.insert(segment.origRotations.begin(), joint->LocalRotation());
            if (joint == segment.firstTransform.Get()) break;
        }
        segment.chainLength = static_cast<int>(segment.joints.size());
        segment.bent.assign(segment.joints.size(), {});
    }
}

void HeadLookController::OnLateFrame() {
    const Ref<SceneObject>& seen = LookAtTarget ? LookAtTarget : DefaultTarget;
    if (!seen) return;
    target = seen->Position();
    // When the effect falls to 0, one more pass runs to take the last bend back before frames are
    // skipped.
    if (Time::Delta() <= 0 || (effect <= 0 && !m_isBent)) return;
    m_isBent = effect > 0;

    for (BendingSegment& segment : segments) TakeBack(segment);
    // Measured after taking back and before bending, for these are the directions that an effect
    // of 0 restores.
    std::vector<glm::vec3> directions;
    for (const NonAffectedJoints& each : nonAffectedJoints) directions.push_back(ToFirstChild(*each.joint));
    for (BendingSegment& segment : segments) Bend(segment);
    for (size_t i = 0; i < nonAffectedJoints.size(); ++i) {
        SceneObject& joint = *nonAffectedJoints[i].joint;
        const glm::vec3 bent = ToFirstChild(joint);
        const glm::vec3 combined = Between(directions[i], bent, nonAffectedJoints[i].effect);
        if (combined != bent) joint.SetRotation(FromTo(bent, combined) * joint.Rotation());
    }
}

// What no clip moves would bend further with each frame.
void HeadLookController::TakeBack(BendingSegment& segment) const {
    for (size_t i = 0; i < segment.joints.size(); ++i) {
        SceneObject& joint = *segment.joints[i];
        // A rotation still equal to what the last bend left means that nothing has moved the joint
        // since, so the one from before is put back. Any other rotation becomes the new base.
        if (overrideAnimation)
            joint.SetLocalRotation(segment.origRotations[i]);
        else if (joint.LocalRotation() == segment.bent[i].to)
            joint.SetLocalRotation(segment.bent[i].from);
        segment.bent[i].from = joint.LocalRotation();
    }
}

void HeadLookController::Bend(BendingSegment& segment) const {
    const glm::quat parent = ParentRotation(*segment.firstTransform);
    const glm::vec3 look = segment.referenceLookDir, up = segment.referenceUpDir;
    const glm::vec3 goal = glm::inverse(parent) * Direction(target - segment.lastTransform->Position());
    const float aside = AngleAroundAxis(look, goal, up);
    // A target above gives a negative angle, and a negative turn about the right axis lifts the
    // look, so the signs agree.
    const float above = AngleAroundAxis(Without(goal, up), goal, glm::cross(up, goal));
    const float seconds = Time::Delta();
    // The share of the remaining way is time times responsiveness: 0.02 seconds at 5 make a tenth.
    // Blend caps it at 1, so a long frame arrives without overshooting.
    segment.angleH = Blend(segment.angleH, BendFor(segment, aside), seconds * segment.responsiveness);
    segment.angleV = Blend(segment.angleV, BendFor(segment, above), seconds * segment.responsiveness);

    const glm::vec3 right = glm::cross(up, look);
    const glm::vec3 newLook =
        glm::angleAxis(glm::radians(segment.angleH), up) * glm::angleAxis(glm::radians(segment.angleV), right) * look;
    segment.dirUp = Direction(
        Without(Between(segment.dirUp, Direction(Without(up, newLook)), seconds * UpResponsiveness), newLook));

    const glm::quat turn =
        parent * glm::quatLookAtLH(newLook, segment.dirUp) * glm::inverse(parent * glm::quatLookAtLH(look, up));
    // Each joint turns by its share and carries those below along. With two joints, effect 1 and a
    // turn of 30 degrees, each adds 15 and the last one ends up turned by 30.
    const glm::quat each = glm::slerp(Unturned, turn, effect / static_cast<float>(segment.chainLength));
    for (size_t i = segment.joints.size(); i-- > 0;) {
        SceneObject& joint = *segment.joints[i];
        if (effect > 0) joint.SetRotation(each * joint.Rotation());
        segment.bent[i].to = joint.LocalRotation();
    }
}
