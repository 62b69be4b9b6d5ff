#pragma once

#include <optional>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "core/camera_flight.h"
#include "core/clear_view.h"
#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/tween.h"
#include "engine/world/gesture.h"

class BoxCollider;
class GameCamera3DAutoFocus;

// Moves the camera of the world: by the player's fingers, with some inertia, inside a box; to a thing and around it; or
// wherever a show wants it. Sits beside the Camera; CameraManager starts it in each scene.
class GameCamera3D : public Component {
public:
    enum class Mode : uint8_t {
        Focus,      // flies to a target and turns around it
        Local,      // flies freely over the world
        Landscape,  // these three turn around a place that stays
        Aquarium,
        AquariumRest,
        Trace,      // rides on a target
        Autopilot,  // climbs while it turns around a target
        Fixed,      // stands where a show has put it
    };

    // The target and the nearest and farthest distance from it are those of the modes that have one.
    void Init(Mode mode, SceneObject* target, const glm::vec2& armRange);

    // Flies to a target and turns around it between the two distances. The outline goes around another object, usually
    // the whole of which the target is a point. Without a target it flies back to where it was. Quick: at once.
    void OnFocusing(SceneObject* target, float rangeMin, float rangeMax, SceneObject* outlineTarget = nullptr,
                    bool topview = false, bool quick = false);
    // Has the flight to the target end on that side of it (a direction from there), not on the one that it comes from,
    // and take that long, if not as long as usual.
    void ApproachFrom(const glm::vec3& side, std::optional<float> seconds = {});
    // The way around a target from one side of it to another (directions from there, of length 1): by the shorter arc
    // or the longer one, and over so much of what is in between.
    struct Arc {
        glm::vec3 from, to;
        bool isLonger = false;
        float over = 0;

        glm::vec3 At(float share) const;
        float Length() const;  // an angle
    };
    // Goes around the target as far from it as before, until a finger touches the picture.
    void ComeAround(const Arc& arc);
    bool MayComeAround() const;
    // Flies to somebody, or comes around them: what it sees meanwhile isn't what it will show.
    bool IsOnItsWay() const { return m_mode == Mode::Focus && m_traceTarget && (m_flight || m_turn); }
    // How somebody at that place faces it once it is there: it would end beside whoever turned to where it is now.
    glm::quat FrontAt(const glm::vec3& place) const;
    // Who stands for a picture with whom it looks at, and is to be seen as well; none: they are alone again.
    void SetCompany(std::vector<Ref<const SceneObject>> company) { m_clearView.SetCompany(std::move(company)); }
    // So many metres around whom it looks at nobody else is seen, until it looks at another.
    void SetRoom(float metres) { m_clearView.SetRoom(metres); }
    // The player has chosen the side by themselves.
    bool IsSteered() const { return m_isSteered; }
    // Stands there and looks at something, or along with the view point, which may go on moving.
    void OnFixedCamera(SceneObject* cameraTf, SceneObject* lookAt);
    void OnFixedCamera(SceneObject* cameraTf);
    // Whom the show is about for which it stands there: nothing is drawn that hides them, until it stands elsewhere or
    // flies on. They may have yet to appear.
    void SetHero(const SceneObject* hero) { m_hero = hero; }
    const SceneObject* Hero() const { return m_hero.Get(); }
    // Flies to a view point, which comes from where the camera is to its own place, and goes on along with it.
    Tween OnFlyingTo(SceneObject& view, float metresASecond, std::function<void()> onEnd = {});
    void OnAutopilot(SceneObject* target, float armDistance, float duration);
    // Glides to a place of the free flight, which goes on there. A touch hurries it.
    void OnGliding(const SceneObject& place, float seconds);

    // In free flight: turns to a thing, while fingers move it as before; or with none, back to the view that it had.
    // Whatever else takes the camera ends that.
    void OnGazing(const SceneObject* thing, float seconds);

    // Glides to where the picture stands that much higher, as a share of its height, so that what a view is about is in
    // the middle of what the screen leaves free. Each mode has its own; whatever takes the camera returns to that.
    void SetShift(float share);

    // Photographs show nothing but the world: no line goes around anything, and no sheet takes a part of the
    // picture. That lasts until it ends, or whoever is looked at is left.
    void OnPhotographing(bool begins);
    // Whoever is looked at stays meanwhile, until the player has closed picture and film, too.
    bool IsPhotographing() const;

    void SetPanAndScaleRatio(Mode mode);
    void SetCameraDistance(float distance);
    float CameraDistance() const { return m_cameraArmDistance; }
    // By the player's hand, and not on its way to some place.
    bool IsFlyingFreely() const { return m_mode == Mode::Local && !m_isGliding; }
    // A screen looks closely at something with it, and nothing else may. On the way back it is free again.
    bool IsTaken() const { return (m_mode == Mode::Focus || m_mode == Mode::Fixed) && !IsComingBack(); }
    bool IsFocusingObject(int32_t instanceID) const;
    const ClearView& ItsClearView() const { return m_clearView; }  // of whom it looks at closely
    bool OnTriggerCharacterShowing(const glm::vec3& position);

    void OnCreate() override;
    void OnLateFrame() override;

    Mode m_mode = Mode::Local;
    float m_panSpeed = -1;  // the world follows the finger
    float m_panScale = 1;
    float m_zoomSpeed = 10;
    float m_zoomScale = 10;
    float m_focusPlayDt = 2;  // seconds of a flight to a target and back
    bool m_lock = false;      // neither fingers nor inertia move it

    FIELDS(m_panSpeed, m_panScale, m_zoomSpeed, m_zoomScale, m_focusPlayDt)

private:
    void StandStill();
    void KeepViewClear();
    bool IsComingBack() const { return m_mode != Mode::Local && !m_traceTarget && m_flight; }
    void OnPan(Gesture& gesture);
    void OnPinch(Gesture& gesture);
    void Rest();  // ends all inertia

    void FlyToTarget(bool topview, bool quick);
    void Approach(float seconds);
    void FlyBack(bool quick);
    void SharpenTarget();
    void Glide(float seconds, Ease ease);
    void Arrive();
    void FlyFreely(float wheeled);
    glm::quat ViewFrom(const glm::vec3& place) const;  // once it has flown there
    float HeightOf(const glm::vec3& place) const;      // above the bottom of the free flight's box
    void ComeBack(const glm::vec3& from);
    glm::vec3 PlaceToComeBackTo(const glm::vec3& from) const;
    void FocusFrom(const glm::vec3& start, bool turns);
    Orbit OrbitNow() const;
    void Follow(const CameraFlight& way, const Orbit& to);
    void TurnAroundPivot();
    void LookAlong(const SceneObject& target);
    float PivotShare() const;
    void NoteInbound();
    // Free flight ends at the walls of its box, and where the picture would show nothing but sea.
    bool IsInBounds(const glm::vec3& place) const;
    bool SeesGround(const glm::vec3& place) const;

    glm::quat View() const;  // in free flight, whatever it gazes at
    void EndGaze();
    void SavePose();
    void Outline(SceneObject* body);  // and nobody else
    // Takes m_focusNormalized from 0 to 1, in place of a flight under way.
    void StartFlight(float seconds, std::function<void()> onStep, std::function<void()> onEnd,
                     Ease ease = Ease::OutQuad);
    void EndFlight();
    void EndTurn();

    Ref<GameCamera3DAutoFocus> m_autoFocus;
    Ref<BoxCollider> m_collider;  // the box in which it flies
    Ref<SceneObject> m_traceTarget;
    Ref<SceneObject> m_focusTarget;  // who is in focus, or the view point of a show
    Ref<SceneObject> m_outlined;     // who is seen in their place
    Ref<SceneObject> m_globalPivot;
    PanGesture m_panGesture;
    PinchGesture m_scaleGesture;

    Tween m_flight;
    Tween m_turn;            // around the target
    glm::vec3 m_turnsTo{0};  // that side of it
    Tween m_shift;
    Tween m_gaze;
    std::optional<glm::quat> m_viewBeforeGaze;
    std::optional<glm::vec3> m_approach;  // as long as the flight or the turn goes on
    std::optional<CameraFlight> m_way;    // of the flight to a target
    std::optional<glm::vec3> m_middle;    // of its picture, in focus and on the way
    float m_focusNormalized = 0;          // how far the flight is
    bool m_disabledMove = false;          // on its way back into its bounds, or gliding
    bool m_hasOutline = false;
    bool m_isGliding = false;  // to the pose that was saved
    bool m_isSteered = false;  // around its target, by a finger
    bool m_dragging = false;
    bool m_zooming = false;
    ClearView m_clearView;
    Ref<const SceneObject> m_hero;
    bool m_hasJumped = false;   // to where a show wants it, or home, in this frame
    glm::vec3 m_lastTarget{0};  // where it was, so as to go along with it
    glm::vec3 m_lastInboundPosition{0};
    glm::vec3 m_moveVelocity{0};
    glm::vec3 m_zoomVelocity{0};
    float m_wheelWay = 0;          // in free flight, what is left of its notches: metres
    float m_moveDampening = 0.9f;  // what is left of it after each frame
    float m_zoomDampening = 0.5f;
    glm::vec3 m_restorePosition{0};  // of the free flight, for the way back
    glm::quat m_restoreRotation{1, 0, 0, 0};
    float m_cameraArmDistance = 0;
    glm::vec2 m_cameraArmRange{0.1f, 15};
    glm::vec3 m_point{0};
};
