/*
 * Moves the camera in one of several modes: free flight over the village, around somebody, around
 * a pivot, or fixed to an object. Gestures don't move it themselves; they add to velocities and to
 * the arm's length, which OnLateFrame turns into a place. Flights are tweens that share m_flight
 * and m_focusNormalized, so a new one ends the one before. Whatever leaves free flight saves its
 * pose first, and the way back leads there. Init sets the mode and clears what the former one left
 * behind.
 */
#include "core/game_camera_3d.h"

#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/game_camera_3d_auto_focus.h"
#include "core/layers.h"
#include "core/outline_effect.h"
#include "engine/input.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/sea.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"

REGISTER_COMPONENT(GameCamera3D);

namespace {
constexpr int Surface = 1 << Layers::CameraSurface;
constexpr glm::vec3 Up{0, 1, 0}, Down{0, -1, 0}, Left{-1, 0, 0}, Right{1, 0, 0}, Forward{0, 0, 1}, Back{0, 0, -1};
constexpr float FullSpeedHeight = 20;  // above the surface; nearer to it the camera slows down
constexpr float LeastSpeed = 0.0125f;
constexpr float MetresANotch = 10;  // of the wheel, at full speed
constexpr float ReturnSeconds = 0.5f;
constexpr float HurrySeconds = 0.2f;  // what is left of a glide when the player touches the screen
constexpr float FarthestGround = 1000;

// Ways into the middle of the picture, the same ones in a window of any shape. While there is ground on one of them,
// the player sees where they are.
constexpr glm::vec3 MiddleOfPicture[]{{0, 0, 1}, {0, 0.14f, 1}, {0, -0.14f, 1}, {0.08f, 0, 1}, {-0.08f, 0, 1}};

// In free flight, how far it looks down at that height above the bottom of its box: from above the village is a map,
// and among the houses a street with sea and sky behind.
float FlightPitch(float height) {
    // These are radians, about 14 and 29 degrees. At a height of 23.5, midway, smoothstep gives a
    // half and the pitch is 0.375; below 3 and above 44 it stays the same.
    constexpr float Street = 0.244f, Map = 0.506f, StreetHeight = 3, MapHeight = 44;
    return glm::mix(Street, Map, glm::smoothstep(StreetHeight, MapHeight, height));
}

// The sine of how steeply it looks down, at most, to see over a slope.
constexpr float HighOverSlopes = 0.7f;

// Above the footer and its strip stands the island, whale's smile and all; out at sea there is more sky than sheet. A
// photograph has no sheets at all, and a portrait wants more room for what is behind somebody than for their shoes.
float ShiftOf(GameCamera3D::Mode mode, bool isPhotograph = false) {
    using enum GameCamera3D::Mode;
    switch (mode) {
    case Local:
        return isPhotograph ? 0 : 0.065f;
    case Landscape:
        return -0.07f;
    case Focus:
        return isPhotograph ? -0.11f : 0;
    default:
        return 0;
    }
}

glm::quat LookRotation(const glm::vec3& direction) {
    // Along Up itself there is no telling which side is right, so a steep way takes Forward as its
    // upper side. The direction must have a length, or normalizing it gives NaN.
    const bool isSteep = std::abs(direction.y) > 0.9999f * glm::length(direction);
    return glm::quatLookAtLH(glm::normalize(direction), isSteep ? Forward : Up);
}

void LookFrom(SceneObject& eye, const Orbit& orbit) {
    eye.SetPosition(orbit.Eye());
    eye.SetRotation(LookRotation(orbit.middle - orbit.Eye()));
}

// The angle around Up, from Forward towards Right: (0, 0, 1) gives 0 and (1, 0, 0) a quarter turn.
// Turning Forward by it around Up gives the level part of the way again.
float Heading(const glm::vec3& way) { return std::atan2(way.x, way.z); }

// Level from side to side, and so far down.
glm::quat LookDown(float heading, float pitch) { return glm::angleAxis(heading, Up) * glm::angleAxis(pitch, Right); }

glm::quat Blend(const glm::quat& from, glm::quat to, float share) {
    // A quaternion and its negative are the same rotation. With the nearer of the two the blend
    // takes the shorter way round.
    if (glm::dot(from, to) < 0) to = -to;
    return glm::normalize(from * (1 - share) + to * share);
}

// On which side of a target it is.
glm::vec3 SideOf(const glm::vec3& target, const glm::vec3& eye) {
    // Normalizing no way at all would give NaN, so a camera right in its target counts as behind
    // it.
    return eye == target ? Back : glm::normalize(eye - target);
}

// How long the camera glides on when the fingers leave it.
float GlideAfter(const Gesture& gesture, float least) {
    // The result is no time but the share of a velocity that is left after each frame. At 0.75 a
    // third is left after four frames, at 0.9 two thirds; the limit below 1 lets every glide come
    // to an end.
    const glm::vec2 speed = glm::abs(gesture.Velocity()) / Gestures::PixelsPerUnit();
    return glm::clamp(speed.x + speed.y, least, 0.9f);
}

// How low one can look from: a swimmer's head is over the waves, and nobody looks up from below the ground.
std::optional<float> LowestPlace(const glm::vec3& pivot) {
    constexpr float AboveWater = 8, AboveGround = 0.03f;
    // The sea goes before the ground: where there is one, no ray is cast. Without sea or ground
    // there is no limit at all.
    if (const Sea* sea = Sea::Current()) return sea->Owner()->Position().y + AboveWater * sea->Scale();
    const auto ground =
        Physics::Raycast({pivot + Up * GameDefine::MaxHeight, Down}, Physics::Unlimited, 1 << Layers::Ground);
    return ground ? std::optional(ground->point.y + AboveGround) : std::nullopt;
}

// A way down to somebody, though never from straight above, where the picture would spin at their every move.
glm::vec3 NotTooSteep(const glm::vec3& way) {
    constexpr float Steepest = 1.4f;  // an angle
    // 1.4 is about 80 degrees. A way that is too steep comes back with a length of 1 and the
    // others with their own, so whoever calls this has to normalize it.
    return -way.y > std::sin(Steepest) * glm::length(way) ? LookDown(Heading(way), Steepest) * Forward : way;
}

// The place itself, or the nearest as far from the pivot that isn't too low.
glm::vec3 NotTooLow(const glm::vec3& pivot, const glm::vec3& place) {
    const std::optional<float> lowest = LowestPlace(pivot);
    if (!lowest || place.y >= *lowest) return place;
    const glm::vec2 aside(place.x - pivot.x, place.z - pivot.z);
    const float arm = glm::distance(place, pivot), rise = *lowest - pivot.y;
    // No place at that height is within the arm's reach, or there is no side to go to. Then the
    // low place stays.
    if (arm <= std::abs(rise) || glm::length(aside) < 1e-3f) return place;
    // By Pythagoras, so that the arm keeps its length: with an arm of 5 and the limit 3 above the
    // pivot, it goes 4 aside.
    const glm::vec2 reach = glm::normalize(aside) * std::sqrt(arm * arm - rise * rise);
    return {pivot.x + reach.x, *lowest, pivot.z + reach.y};
}
}  // namespace

void GameCamera3D::OnCreate() {
    m_autoFocus = Get<GameCamera3DAutoFocus>();
    m_collider = Owner()->GetInParents<BoxCollider>();
    // Velocities are added to and damped once a frame. At 120 Hz a finger's way is split over
    // twice as many frames, and speeds doubled by a rate of 2 make up for that. They are
    // multiplied in place, so this must run once.
    const float rate = Device::RefreshRate() / 60;
    m_panSpeed *= rate;
    m_zoomSpeed *= rate;

    m_panGesture.SetThreshold(0.2f);
    m_panGesture.OnChange = [this](Gesture& gesture) { OnPan(gesture); };
    m_scaleGesture.SetThreshold(0);
    m_scaleGesture.OnChange = [this](Gesture& gesture) { OnPinch(gesture); };
}

void GameCamera3D::Init(Mode mode, SceneObject* target, const glm::vec2& armRange) {
    // The order matters: a gaze or a glide that was still going on would give SavePose below the
    // wrong pose, or keep it from saving one.
    EndFlight();
    EndGaze();
    m_isGliding = false;
    Outline(nullptr);
    m_focusTarget = nullptr;
    m_mode = mode;
    m_lock = m_dragging = m_zooming = false;
    SetPanAndScaleRatio(mode);
    // Before the shift is set, or a tween that still runs would write over it.
    m_shift.Kill();
    auto* camera = Get<Camera>();
    camera->SetShowsOutlines(true);
    camera->SetShift(ShiftOf(mode));
    m_moveVelocity = m_zoomVelocity = glm::vec3(0);
    m_wheelWay = 0;
    if (m_autoFocus) m_autoFocus->SetFocusTarget(nullptr);
    switch (mode) {
    case Mode::Focus:
        // The mode is Focus already, so FlyToTarget saves no pose: the way back stays the one that
        // was saved last.
        OnFocusing(target, armRange.x, armRange.y);
        break;
    case Mode::Landscape:
    case Mode::Aquarium:
    case Mode::AquariumRest:
        m_globalPivot = target;
        m_cameraArmDistance = armRange.y;
        m_cameraArmRange = armRange;
        break;
    case Mode::Trace:
        m_traceTarget = target;
        break;
    case Mode::Local:
        SavePose();  // so that there is always a way back
        CameraManager::Instance().OnMainSceneFilterToggle(true);
        break;
    default:
        break;
    }
    m_panGesture.Reset();
    m_scaleGesture.Reset();
}

void GameCamera3D::SetShift(float share) {
    constexpr float Seconds = 0.25f;
    auto* camera = &Need<Camera>();
    // The new tween begins at the shift of this moment, so a change halfway doesn't jump.
    m_shift.Kill();
    m_shift = Tweens::Value(camera->Shift(), share, Seconds, [camera](float now) { camera->SetShift(now); },
                            {.ease = Ease::InOutSine, .of = this});
}

void GameCamera3D::OnPhotographing(bool begins) {
    Need<Camera>().SetShowsOutlines(!begins);
    // On the way back from somebody the mode is still Focus until Arrive, though the picture is
    // already that of free flight.
    SetShift(ShiftOf(IsComingBack() ? Mode::Local : m_mode, begins));
}

// The camera's outlines are the one mark of a photograph. So Init, and OnFocusing without a
// target, which show them again, end it as well.
bool GameCamera3D::IsPhotographing() const { return !Need<Camera>().ShowsOutlines(); }

void GameCamera3D::SetPanAndScaleRatio(Mode mode) {
    const auto set = [this](float pan, float zoom) { m_panScale = pan, m_zoomScale = zoom; };
    switch (mode) {
    case Mode::Focus:
        set(15, 10);
        break;
    case Mode::Local:
        set(20, 1000);
        break;
    case Mode::Landscape:
        set(500, 1000);
        break;
    case Mode::Aquarium:
        set(10, 5);
        break;
    case Mode::AquariumRest:
        set(1, 0.1f);
        break;
    // Trace, Fixed and Autopilot keep the factors of the mode before them.
    default:
        break;
    }
}

// With a target it flies there, without one back to free flight. The flight is ended first, as
// what it left in m_approach belongs to the former target.
void GameCamera3D::OnFocusing(SceneObject* target, float rangeMin, float rangeMax, SceneObject* outlineTarget,
                              bool topview, bool quick) {
    EndFlight();
    Outline(nullptr);
    SetRoom(0);
    auto* camera = Get<Camera>();
    if (!target) camera->SetShowsOutlines(true);
    // After the outlines are back, since they tell whether this is still a photograph.
    SetShift(ShiftOf(target ? Mode::Focus : Mode::Local, !camera->ShowsOutlines()));
    m_hero = nullptr;
    m_traceTarget = target;
    m_cameraArmRange = {rangeMin, rangeMax};
    // Without an outline target the former m_focusTarget stays, unless the camera flies back,
    // which clears it.
    if (outlineTarget) {
        m_focusTarget = outlineTarget;
        Outline(outlineTarget);
    }
    if (target)
        FlyToTarget(topview, quick);
    else
        FlyBack(quick);
}

void GameCamera3D::FlyToTarget(bool topview, bool quick) {
    SetPanAndScaleRatio(Mode::Focus);
    // From one body to the next nothing is saved, so the way back still leads to free flight and
    // not to the body before.
    if (m_mode == Mode::Local) SavePose();
    // What m_middle says holds while the mode is Focus; from another mode it would be the middle
    // of an old picture.
    if (m_mode != Mode::Focus) m_middle.reset();
    if (topview) {
        const glm::vec3 target = m_traceTarget->Position();
        Owner()->SetPosition({target.x, Owner()->Position().y, target.z - 30});
    }
    m_mode = Mode::Focus;
    // Without this, OnLateFrame would take the way from the former target to this one for a step
    // of the target, and move the camera by it.
    m_lastTarget = m_traceTarget->Position();
    m_isSteered = false;
    // Halfway in its range: from 2 to 6 it begins at 4.
    m_cameraArmDistance = (m_cameraArmRange.x + m_cameraArmRange.y) / 2;
    if (quick) {
        // There is no flight then, so the next late frame puts the camera at its arm's length at
        // once, and KeepViewClear takes it for having arrived.
        m_focusNormalized = 1;
        return;
    }
    CameraManager::Instance().OnMainSceneFilterToggle(false);
    if (m_autoFocus) m_autoFocus->SetFocusTarget(nullptr);  // nothing is blurred on the way
    Approach(m_focusPlayDt);
}

void GameCamera3D::Approach(float seconds) {
    // The steps do nothing but move m_focusNormalized on; FocusFrom reads it in each late frame
    // and moves the camera, since the target may move meanwhile.
    StartFlight(seconds, {}, [this] { SharpenTarget(); }, Ease::InOutSine);
    // After StartFlight, which forgets the side of the flight before.
    m_approach = SideOf(m_traceTarget->Position(), Owner()->Position());
}

// The side is a direction of length 1 from the target to the camera. Once the flight is over this
// does nothing; ComeAround is for then.
void GameCamera3D::ApproachFrom(const glm::vec3& side, std::optional<float> seconds) {
    if (!m_flight) return;
    // Starts the flight anew from where the camera is now. It sets a side of its own, so the
    // wanted one comes after it.
    if (seconds) Approach(*seconds);
    m_approach = side;
}

bool GameCamera3D::MayComeAround() const {
    return m_mode == Mode::Focus && m_traceTarget && !m_flight && !m_turn && Input::Touches().empty();
}

glm::vec3 GameCamera3D::Arc::At(float share) const {
    // The remainder is the shorter way, at most half a turn: from 170 to -170 degrees the
    // difference of -340 becomes 20. The longer way is the rest of the circle in the other
    // direction, here -340.
    float turn = std::remainder(Heading(to) - Heading(from), glm::two_pi<float>());
    if (isLonger) turn -= std::copysign(glm::two_pi<float>(), turn);
    const float heading = Heading(from) + turn * share;
    // Both ends must have a length of 1 for asin to give their height as an angle. The sine adds
    // nothing at the ends and all of over in the middle, so the arc begins and ends where it
    // should.
    const float rise = glm::mix(std::asin(from.y), std::asin(to.y), share) + over * std::sin(glm::pi<float>() * share);
    return LookDown(heading, -rise) * Forward;
}

float GameCamera3D::Arc::Length() const {
    // Rounding can bring the product of two equal directions just above 1, where acos gives NaN.
    const float shorter = std::acos(glm::clamp(glm::dot(from, to), -1.0f, 1.0f));
    return isLonger ? glm::two_pi<float>() - shorter : shorter;
}

void GameCamera3D::ComeAround(const Arc& arc) {
    if (!MayComeAround()) return;
    // No way at all takes half of m_focusPlayDt, half a circle all of it, and nearly a full circle
    // one and a half.
    const float seconds = m_focusPlayDt * (1 + arc.Length() / glm::pi<float>()) / 2;
    m_turnsTo = arc.to;
    // Just the side is moved; OnLateFrame places the camera from it, so the target may walk during
    // the turn.
    m_turn = Tweens::Value(0, 1, seconds, [this, arc](float share) { m_approach = arc.At(share); },
                           {.ease = Ease::InOutSine, .of = this});
}

void GameCamera3D::EndTurn() {
    // Without a turn, m_approach may be the side of a flight, which has to keep it.
    if (!m_turn) return;
    m_turn.Kill();
    m_approach.reset();
}

void GameCamera3D::FlyBack(bool quick) {
    m_focusTarget = nullptr;
    SetPanAndScaleRatio(Mode::Local);
    // m_traceTarget is empty by now, so this takes the focus away from whoever had it.
    SharpenTarget();
    CameraManager::Instance().OnMainSceneFilterToggle(true);
    if (!quick) return Glide(m_focusPlayDt, Ease::InOutSine);
    m_focusNormalized = 1;
    // Lets KeepViewClear show the new view at once in the next frame, as nothing was flown
    // through.
    m_hasJumped = true;
    Arrive();
}

void GameCamera3D::SharpenTarget() {
    if (m_autoFocus) m_autoFocus->SetFocusTarget(m_traceTarget.Get());
}

void GameCamera3D::OnGliding(const SceneObject& place, float seconds) {
    EndFlight();
    EndGaze();
    SetShift(ShiftOf(Mode::Local));
    m_mode = Mode::Local;
    m_restorePosition = place.Position();
    m_restoreRotation = place.LocalRotation();
    // While this is set, SavePose keeps the goal of the glide and not some place halfway.
    m_isGliding = true;
    Glide(seconds, Ease::InOutSine);
}

// Back to free flight, around what it sees, which stays in the picture all the way.
void GameCamera3D::Glide(float seconds, Ease ease) {
    const Orbit to = Orbit::Of(m_restorePosition, m_restoreRotation);
    const CameraFlight flight(OrbitNow(), to);
    StartFlight(seconds, [this, flight, to] { Follow(flight, to); }, [this] { Arrive(); }, ease);
    // After StartFlight, which clears it. Until Arrive the steps of the flight alone move the
    // camera.
    m_disabledMove = true;
}

void GameCamera3D::Arrive() {
    // Exactly the saved pose, whatever rounding the flight ended with.
    Owner()->SetPosition(m_restorePosition);
    Owner()->SetRotation(m_restoreRotation);
    m_mode = Mode::Local;
    m_isGliding = m_disabledMove = false;
}

void GameCamera3D::OnGazing(const SceneObject* thing, float seconds) {
    if (!thing && !m_viewBeforeGaze) return;
    SceneObject* eye = Owner();
    // If it gazes at something already, View still gives the view from before the first gaze, so
    // it can go from thing to thing and find its way back.
    m_viewBeforeGaze = View();
    m_gaze.Kill();
    m_gaze = Tweens::Value(0, 1, seconds,
                           [this, eye, from = eye->Rotation(), thing = Ref(thing)](float share) {
                               // Asked anew at each step, as camera and thing may both move.
                               // Without a thing it turns back to the view that free flight has
                               // kept up meanwhile.
                               const glm::quat to = thing ? LookRotation(thing->Position() - eye->Position()) : View();
                               eye->SetRotation(Blend(from, to, share));
                           },
                           {.ease = Ease::InOutSine, .of = this, .onEnd = [this, isOver = !thing] {
                                // A gaze at a thing stays after its tween has ended, and is over
                                // when the camera has turned back.
                                if (isOver) EndGaze();
                            }});
}

// Where the camera would look without a gaze. Free flight and the saved pose go by this and not by
// the rotation itself.
glm::quat GameCamera3D::View() const { return m_viewBeforeGaze.value_or(Owner()->Rotation()); }

void GameCamera3D::EndGaze() {
    m_gaze.Kill();
    m_viewBeforeGaze.reset();
}

void GameCamera3D::OnFixedCamera(SceneObject* cameraTf, SceneObject* lookAt) {
    StandStill();
    m_focusTarget = nullptr;  // nothing moves it from there
    Owner()->SetPosition(cameraTf->Position());
    Owner()->LookAt(lookAt->Position());
}

void GameCamera3D::OnFixedCamera(SceneObject* cameraTf) {
    StandStill();
    // OnLateFrame looks along it in each frame, so the camera goes wherever it is moved.
    m_focusTarget = cameraTf;
    LookAlong(*cameraTf);
}

void GameCamera3D::StandStill() {
    EndFlight();
    // Before the mode changes, as the pose of free flight alone is worth coming back to.
    if (m_mode == Mode::Local) SavePose();
    Outline(nullptr);
    Rest();
    m_mode = Mode::Fixed;
    SetShift(ShiftOf(m_mode));
    m_hero = nullptr;
    m_hasJumped = true;
}

Tween GameCamera3D::OnFlyingTo(SceneObject& view, float metresASecond, std::function<void()> onEnd) {
    constexpr float Shortest = 1, Longest = 5;
    const SceneObject& eye = *Owner();
    // Its place below its parent, since the view itself is moved for the flight and put back at
    // the end.
    const glm::vec3 place = view.LocalPosition();
    const glm::quat rotation = view.LocalRotation();
    const float way = glm::distance(eye.Position(), view.Position());
    // The goal and the way are taken before the view is moved to the camera, or the flight would
    // end where it begins.
    const Orbit to = Orbit::Of(view.Position(), view.Rotation());
    const CameraFlight flight(OrbitNow(), to);
    view.SetPosition(eye.Position());
    view.SetRotation(eye.Rotation());
    // From here on the camera is fixed to the view, and the tween moves the view along the way.
    OnFixedCamera(&view);
    const auto follow = [flight, to, view = &view](float share) { LookFrom(*view, flight.At(share, to)); };
    const auto arrive = [place, rotation, view = &view, onEnd = std::move(onEnd)] {
        view->SetLocalPosition(place);
        view->SetLocalRotation(rotation);
        if (onEnd) onEnd();
    };
    // 20 metres at 10 metres a second take 2 seconds; 60 would take 6, and are flown in 5.
    return Tweens::Value(0, 1, std::clamp(way / metresASecond, Shortest, Longest), follow,
                         {.ease = Ease::InOutSine, .of = &view, .onEnd = arrive});
}

void GameCamera3D::OnAutopilot(SceneObject* target, float armDistance, float duration) {
    m_traceTarget = target;
    if (!target) {
        // Without a target the autopilot ends as a focus does, with the way back to free flight.
        OnFocusing(nullptr, m_cameraArmRange.x, m_cameraArmRange.y);
        return;
    }
    if (m_mode == Mode::Local) SavePose();
    m_mode = Mode::Autopilot;
    SetShift(ShiftOf(m_mode));
    m_cameraArmDistance = armDistance;
    CameraManager::Instance().OnMainSceneFilterToggle(false);
    Approach(duration);
}

glm::quat GameCamera3D::FrontAt(const glm::vec3& place) const {
    glm::vec3 eye = Owner()->Position();
    // While it flies or turns, the place where the camera will end counts, so whoever is turned by
    // this needn't turn again when it gets there.
    if (m_traceTarget && m_approach)
        eye = m_traceTarget->Position() + (m_turn ? m_turnsTo : *m_approach) * m_cameraArmDistance;
    return glm::angleAxis(Heading(eye - place), Up);
}

void GameCamera3D::SetCameraDistance(float distance) {
    m_cameraArmDistance = distance;
    // In a flight the new distance is picked up by the next late frame. Otherwise the camera moves
    // at once on its line to the target, and its rotation stays.
    if (m_traceTarget && !m_flight) FocusFrom(Owner()->Position(), false);
}

bool GameCamera3D::IsFocusingObject(int32_t instanceID) const {
    return m_focusTarget && m_focusTarget->Id() == instanceID;
}

bool GameCamera3D::OnTriggerCharacterShowing(const glm::vec3& position) {
    // Both are at one height now, so the radius counts just the way aside, and a hill between them
    // doesn't matter.
    m_point.y = position.y;
    return glm::distance(position, m_point) <= GameDefine::CharacterShowingRadius;
}

// First what must happen even while the camera is locked: the wheel runs out, a touch hurries a
// glide or ends a turn, and the view is kept clear. Then the mode decides how it moves.
void GameCamera3D::OnLateFrame() {
    constexpr float WheelSeconds = 0.08f;  // most of a notch takes so long
    // The share depends on the time passed and not on the number of frames: about a fifth in one
    // at 60 Hz, 63 percent after 0.08 seconds. What is taken here is gone even if the camera may
    // not move.
    const float wheeled = m_wheelWay * (1 - std::exp(-Time::Delta() / WheelSeconds));
    m_wheelWay -= wheeled;
    const auto begins = [](const Input::Touch& touch) { return touch.phase == Input::Touch::Phase::Began; };
    if ((m_isGliding || IsComingBack()) && std::ranges::any_of(Input::Touches(), begins))
        Glide(HurrySeconds, Ease::OutSine);
    if (m_panGesture.IsTouched()) EndTurn();  // before the finger has moved far enough to turn it
    KeepViewClear();
    if (m_lock || m_disabledMove) return;
    SceneObject* eye = Owner();
    switch (m_mode) {
    case Mode::Focus:
    case Mode::Autopilot: {
        if (!m_traceTarget) break;
        // How far the target has moved since the last frame; the camera goes along by as much.
        const glm::vec3 target = m_traceTarget->Position(), step = target - std::exchange(m_lastTarget, target);
        glm::vec3 from = m_approach ? target + *m_approach * m_cameraArmDistance : eye->Position() + step;
        // A finger turns the side to which it flies as well, but nothing that is left of the free flight does.
        if (m_mode == Mode::Autopilot)
            from += Up * Time::Delta();
        else if (!m_approach || m_isSteered)
            from += m_moveVelocity * Time::Delta();
        // Rises until the sine of its angle is 0.7, about 44 degrees, or the ground no longer
        // hides them. FocusFrom pulls it back to the arm's length, so it climbs around them. Once
        // the player has steered, their view stays.
        if (!m_isSteered && from.y - target.y < HighOverSlopes * m_cameraArmDistance && m_clearView.IsBehindGround())
            from += Up * (m_cameraArmDistance * Time::Delta());
        FocusFrom(from, true);
        // With flight and turn over, the side is dropped, and the camera's own place leads from
        // the next frame on.
        if (!m_flight && !m_turn) m_approach.reset();
        break;
    }
    case Mode::Trace:
        if (m_traceTarget) LookAlong(*m_traceTarget);
        break;
    case Mode::Fixed:
        if (!m_focusTarget) return;
        LookAlong(*m_focusTarget);
        break;
    case Mode::Landscape:
    case Mode::Aquarium:
    case Mode::AquariumRest:
        if (m_globalPivot) TurnAroundPivot();
        break;
    case Mode::Local:
        FlyFreely(wheeled);
        // FlyFreely has damped the velocities itself, so it mustn't happen again below.
        return;
    }
    m_moveVelocity *= m_moveDampening;
    m_zoomVelocity *= m_zoomDampening;
}

void GameCamera3D::KeepViewClear() {
    using Eye = ClearView::Eye;
    // A jump counts for one frame, and is then forgotten.
    const bool hasJumped = std::exchange(m_hasJumped, false);
    if (m_mode == Mode::Fixed && !m_flight) {
        m_clearView.Update(Need<Camera>(), m_hero.Get(), hasJumped ? Eye::Jumps : Eye::Stands);
        return;
    }
    // In the first half of a flight nobody is seen yet, so nothing before them is taken out of the
    // picture too early.
    const bool isThere = m_mode == Mode::Focus && m_traceTarget && m_focusNormalized > 0.5f;
    SceneObject* seen = WhoIsSeen(m_focusTarget.Get(), m_traceTarget.Get());
    // When somebody else has taken their place, the outline goes over to them.
    if (m_hasOutline && m_traceTarget) Outline(seen);
    const Eye eye = hasJumped ? Eye::Jumps : !m_flight ? Eye::Looks : m_traceTarget ? Eye::Flies : Eye::Leaves;
    m_clearView.Update(Need<Camera>(), isThere ? seen : nullptr, eye);
}

void GameCamera3D::FlyFreely(float wheeled) {
    SceneObject* eye = Owner();
    const glm::vec3 here = eye->Position();
    const auto below = Physics::Raycast({here, Down}, Physics::Unlimited, Surface);
    // 5 metres above the surface it flies at a quarter of its speed, above 20 or with no surface
    // below at all of it. The least speed keeps it from sticking to the ground.
    const float speed = below ? glm::clamp(below->distance / FullSpeedHeight, LeastSpeed, 1.0f) : 1.0f;
    // Reads the velocities when it is called, so the second call below gives the braked step.
    const auto next = [&] { return here + (m_moveVelocity + m_zoomVelocity) * (speed * Time::Delta()); };

    glm::vec3 place = next();
    // The wheel doesn't lead out. Ever smaller steps bring it up to there.
    if (const glm::vec3 step = eye->Forward() * (speed * wheeled); wheeled != 0 && IsInBounds(place + step))
        place += step;
    if (IsInBounds(place)) {
        const glm::quat view = ViewFrom(place);
        eye->SetPosition(place);
        // During a gaze the rotation belongs to the gaze, and just the view beneath it moves on.
        if (m_viewBeforeGaze)
            m_viewBeforeGaze = view;
        else
            eye->SetRotation(view);
        m_lastInboundPosition = place;
        m_moveVelocity *= m_moveDampening;
        m_zoomVelocity *= m_zoomDampening;
        return;
    }
    // Out of bounds with no finger on it: it goes back by itself.
    if (!m_dragging && !m_zooming) {
        ComeBack(place);
        return;
    }
    // The farther out, the harder it is to pull.
    const float brake = glm::clamp(1 / glm::distance(place, m_lastInboundPosition), 0.0f, 1.0f);
    // Within a metre of the last good place nothing is braked by the distance; 4 metres out a
    // quarter is left.
    m_moveVelocity *= m_moveDampening * brake;
    m_zoomVelocity *= m_zoomDampening * brake;
    const glm::vec3 braked = next();
    if (m_dragging || glm::distance(braked, m_lastInboundPosition) <= 2) eye->SetPosition(braked);
}

// It looks the flatter the lower it gets. What the view of a place had more or less of it wears off on the way.
glm::quat GameCamera3D::ViewFrom(const glm::vec3& place) const {
    constexpr float WearsOffWithin = 15;
    const glm::vec3 here = Owner()->Position(), ahead = View() * Forward;
    // No way, no change: a camera at rest keeps its view exactly.
    if (place == here) return View();
    // By how much it looks down more or less than FlightPitch wants here. ViewFrom carries that
    // on, and after 15 metres 37 percent of it is left.
    const float own = std::asin(-ahead.y) - FlightPitch(HeightOf(here));
    const float pitch = FlightPitch(HeightOf(place)) + own * std::exp(-glm::distance(here, place) / WearsOffWithin);
    return LookDown(Heading(ahead), pitch);
}

float GameCamera3D::HeightOf(const glm::vec3& place) const {
    // Above the bottom of the box, or above 0 in a world without one.
    return m_collider ? place.y - m_collider->Around().low.y : place.y;
}

void GameCamera3D::ComeBack(const glm::vec3& from) {
    // Or what is left of the velocities would carry it out again after its return.
    Rest();
    // The end of the tween clears this, and so does EndFlight if something else begins before.
    m_disabledMove = true;
    m_flight = Tweens::MoveInWorld(Owner(), PlaceToComeBackTo(from), ReturnSeconds,
                                   {.ease = Ease::OutSine, .onEnd = [this] { m_disabledMove = false; }});
}

glm::vec3 GameCamera3D::PlaceToComeBackTo(const glm::vec3& from) const {
    // The first way that meets the surface counts. Above or below it, the last good place is
    // taken; beside it, a place one metre behind the point that was hit: met at x = 50 on the way
    // right, it is 51.
    for (const glm::vec3& way : {Up, Down, Left, Right, Forward, Back})
        if (const auto hit = Physics::Raycast({from, way}, Physics::Unlimited, Surface))
            return way.y != 0 ? m_lastInboundPosition : hit->point + way;
    return m_lastInboundPosition;
}

void GameCamera3D::FocusFrom(const glm::vec3& start, bool turns) {
    SceneObject* eye = Owner();
    const glm::vec3 target = m_traceTarget->Position();
    glm::vec3 from = start;
    // At least a metre above the place of the target, so it doesn't look up at them from their
    // feet. The autopilot goes without this.
    if (m_mode != Mode::Autopilot) from.y = std::max(from.y, target.y + 1);
    const glm::vec3 way = NotTooSteep(target - from);
    if (glm::length(way) < 1e-4f) return;
    // The side is noted as it was allowed, so the next frame doesn't begin again from one that was
    // too low or too steep.
    if (m_approach) m_approach = -glm::normalize(way);
    const glm::vec3 place = target - glm::normalize(way) * m_cameraArmDistance;
    if (m_flight) {
        // The goal moves with the target, but the way is made once, from where the camera was at
        // the first step; made anew each time, it would begin at the camera again and again.
        const Orbit there(place, target);
        if (!m_way) m_way.emplace(OrbitNow(), there);
        return Follow(*m_way, there);
    }
    eye->SetPosition(place);
    if (turns) eye->SetRotation(LookRotation(target - place));
    m_middle = target;
}

// Around whom it looks at, even if something stands before them that isn't drawn.
Orbit GameCamera3D::OrbitNow() const {
    const glm::vec3 eye = Owner()->Position();
    return m_mode == Mode::Focus && m_middle ? Orbit(eye, *m_middle) : Orbit::Of(eye, Owner()->Rotation());
}

void GameCamera3D::Follow(const CameraFlight& way, const Orbit& to) {
    const Orbit now = way.At(m_focusNormalized, to);
    LookFrom(*Owner(), now);
    // So a flight that is broken off halfway goes on around the same point.
    m_middle = now.middle;
}

void GameCamera3D::TurnAroundPivot() {
    SceneObject* eye = Owner();
    const glm::vec3 pivot = m_globalPivot->Position();
    // The velocity leads off the sphere around the pivot, and the arm's length brings it back,
    // which makes a turn of it.
    const glm::vec3 way = pivot - (eye->Position() + m_moveVelocity * (PivotShare() * Time::Delta()));
    if (glm::length(way) < 1e-4f) return;
    const glm::vec3 place = NotTooLow(pivot, pivot - glm::normalize(way) * m_cameraArmDistance);
    eye->SetPosition(place);
    eye->SetRotation(LookRotation(pivot - place));
}

// How far out it is between its distances from the pivot. It is the faster there.
float GameCamera3D::PivotShare() const {
    const float length = m_cameraArmRange.y - m_cameraArmRange.x;
    if (!m_globalPivot || length <= 0) return 1;
    const float distance = glm::distance(Owner()->Position(), m_globalPivot->Position());
    // With a range from 10 to 30, a distance of 20 gives a half. A tenth is left at the near end,
    // or it couldn't be moved out again.
    return glm::clamp((distance - m_cameraArmRange.x) / length, 0.1f, 1.0f);
}

void GameCamera3D::LookAlong(const SceneObject& target) {
    Owner()->SetPosition(target.Position());
    // Just the way forward is taken, so a target that is tilted to the side doesn't tilt the
    // picture.
    Owner()->SetRotation(LookRotation(target.Forward()));
}

void GameCamera3D::OnPan(Gesture& gesture) {
    // Set again below if the finger still moves, so any other state of the gesture ends the
    // dragging.
    m_dragging = false;
    if (gesture.Now() == Gesture::State::Began) {
        m_zoomVelocity = glm::vec3(0);
        m_wheelWay = 0;
    }
    if (gesture.Now() == Gesture::State::Ended) m_moveDampening = GlideAfter(gesture, 0.75f);
    if (gesture.Now() != Gesture::State::Executing) return;
    if (m_lock || m_disabledMove) {
        // What was left of a movement would otherwise go on as soon as the lock is gone.
        Rest();
        return;
    }
    m_dragging = m_isSteered = true;
    m_moveDampening = 0.75f;
    const glm::vec2 way = gesture.Delta() / Gestures::PixelsPerUnit() * (m_panSpeed * m_panScale);
    // The heading alone: though the camera looks down, a finger moves it level over the ground.
    const glm::quat heading = glm::angleAxis(Heading(Owner()->Forward()), Up);
    switch (m_mode) {
    case Mode::Focus:
    case Mode::Landscape:
    case Mode::Aquarium:
    case Mode::AquariumRest:
        // Aside and up, as it turns around a point here; the arm's length is put right in
        // OnLateFrame.
        m_moveVelocity += heading * Right * way.x + Up * way.y;
        break;
    case Mode::Local:
        m_moveVelocity += heading * Right * way.x + heading * Forward * way.y;
        NoteInbound();
        break;
    default:
        break;
    }
}

void GameCamera3D::OnPinch(Gesture& gesture) {
    m_zooming = false;
    if (gesture.Now() == Gesture::State::Ended) m_zoomDampening = GlideAfter(gesture, 0.65f);
    if (gesture.Now() != Gesture::State::Executing) return;
    if (m_lock || m_disabledMove) {
        Rest();
        return;
    }
    EndTurn();
    m_zooming = true;
    const float factor = m_scaleGesture.Factor();
    // Apart and together are equally strong: a factor of 1.25 gives 1.25 and one of 0.8 gives
    // -1.25. At 1 nothing happens.
    const float way = factor > 1 ? factor : factor < 1 ? -1 / factor : 0;
    const float zoom = way * Time::Delta() * m_zoomSpeed * m_zoomScale;
    const auto setArm = [this](float distance) {
        m_cameraArmDistance = glm::clamp(distance, m_cameraArmRange.x, m_cameraArmRange.y);
    };
    switch (m_mode) {
    case Mode::Local:
        if (m_scaleGesture.Notches() != 0) {
            // The wheel gives metres and no velocity; OnLateFrame spreads them over the next
            // frames, and FlyFreely stops them at the bounds.
            m_wheelWay += MetresANotch * m_scaleGesture.Notches();
            break;
        }
        m_zoomDampening = 0.65f;
        m_zoomVelocity += Owner()->Forward() * zoom;
        NoteInbound();
        break;
    case Mode::Focus:
        // Fingers that go apart bring the camera closer.
        setArm(m_cameraArmDistance - zoom);
        break;
    case Mode::Landscape:
    case Mode::Aquarium:
    case Mode::AquariumRest:
        setArm(m_cameraArmDistance - PivotShare() * zoom);
        break;
    default:
        break;
    }
}

void GameCamera3D::NoteInbound() {
    const glm::vec3 here = Owner()->Position();
    // Notes where it is and not where it goes, and just if the coming step stays within bounds, so
    // there is a place to return to.
    if (IsInBounds(here + (m_moveVelocity + m_zoomVelocity) * Time::Delta())) m_lastInboundPosition = here;
}

bool GameCamera3D::IsInBounds(const glm::vec3& place) const {
    return (!m_collider || m_collider->Around().Contains(place)) && SeesGround(place);
}

bool GameCamera3D::SeesGround(const glm::vec3& place) const {
    constexpr int Ground = 1 << Layers::Ground | 1 << Layers::Sights;
    const glm::quat view = ViewFrom(place);
    for (const glm::vec3& way : MiddleOfPicture)
        if (Physics::Raycast({place, glm::normalize(view * way)}, FarthestGround, Ground)) return true;
    // Room for one is enough, as the question is whether there is any ground within reach. If
    // there is none, it can't be lost from sight and the place is allowed.
    Collider* any = nullptr;
    return Physics::Overlap(place, FarthestGround, {&any, 1}, Ground) == 0;  // there is none to be seen
}

void GameCamera3D::Rest() {
    // Without any dampening left, a velocity lasts one frame until a gesture sets a new one.
    m_moveDampening = m_zoomDampening = m_wheelWay = 0;
    m_moveVelocity = m_zoomVelocity = glm::vec3(0);
}

void GameCamera3D::SavePose() {
    if (std::exchange(m_isGliding, false)) return;  // the way back leads to where it was going
    m_restorePosition = Owner()->Position();
    // The view without the gaze, taken before EndGaze forgets it.
    m_restoreRotation = View();
    EndGaze();
}

void GameCamera3D::Outline(SceneObject* body) {
    // Before the early return, as KeepViewClear asks this and not m_outlined whether an outline is
    // wanted.
    m_hasOutline = body != nullptr;
    if (m_outlined.Get() == body) return;
    // The old one goes before the new one comes, so this camera outlines one body at a time.
    if (m_outlined) OutlineEffect::Remove(m_outlined.Get());
    m_outlined = body;
    if (body) body->GetOrAdd<OutlineEffect>();
}

void GameCamera3D::StartFlight(float seconds, std::function<void()> onStep, std::function<void()> onEnd, Ease ease) {
    // Clears the side, the way and m_disabledMove as well, so whoever needs them sets them after
    // this call.
    EndFlight();
    m_focusNormalized = 0;
    m_flight = Tweens::Value(0, 1, seconds,
                             [this, onStep = std::move(onStep)](float share) {
                                 m_focusNormalized = share;
                                 if (onStep) onStep();
                             },
                             {.ease = ease, .of = this, .onEnd = std::move(onEnd)});
}

// Leaves the camera where it is and gives it back to the player. The mode and m_isGliding stay as
// they are, which is how SavePose knows of a glide that was cut short.
void GameCamera3D::EndFlight() {
    EndTurn();
    m_approach.reset();
    m_way.reset();
    m_flight.Kill();
    m_disabledMove = false;
}
