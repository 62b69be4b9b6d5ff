#pragma once

#include <functional>
#include <vector>

#include <glm/glm.hpp>

#include "engine/ref.h"

class SceneObject;

// Recognises one kind of finger movement, from its making to its end. Keep one as a member:
//
//     m_tap.SetTarget(Owner());
//     m_tap.OnChange = [this](Gesture& tap) { if (tap.Now() == Gesture::State::Ended) Open(tap.Focus()); };
//
// A touch belongs to the topmost thing under it when it begins: the controls of the interface come first, then the
// nearest collider of the world on the default ray-cast layers. A gesture with a target takes the touches of the target
// and of everything below it that has no gesture of the same kind. One without takes all touches that no control took.
// A touch that wakes the game passes through the controls, which aren't seen yet, and can only drag.
// The mouse is a finger, and its wheel pinches.
class Gesture {
public:
    // Gestures that take one moment (a tap) go to Ended at once. Failed: the fingers did something else.
    enum class State { Possible, Began, Executing, Ended, Failed };

    Gesture();
    virtual ~Gesture();
    Gesture(const Gesture&) = delete;
    Gesture& operator=(const Gesture&) = delete;

    // Called for every change of the state, and for every movement while it executes.
    std::function<void(Gesture&)> OnChange;

    SceneObject* Target() const { return m_target.Get(); }
    void SetTarget(SceneObject* target);
    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    // Recognises nothing more in what the present fingers do; it still reports Failed when they have gone.
    void Reset();

    State Now() const { return m_state; }
    // One of its fingers is down, whether or not that will become the movement.
    bool IsTouched() const { return FingersDown() > 0; }
    // The middle of the fingers, in pixels of the picture, y up.
    const glm::vec2& Focus() const { return m_focus; }
    const glm::vec2& Delta() const { return m_delta; }        // since the last frame, in pixels
    const glm::vec2& Velocity() const { return m_velocity; }  // of the last moments, in pixels a second

protected:
    friend class GestureHub;

    struct Finger {
        int32_t id;
        glm::vec2 position;
        float seconds;  // since it went down
        bool isDown = true;
        bool isCancelled = false;
        bool mayRest = true;  // it is alone, and no long press waits for it
    };
    virtual size_t MostFingers() const { return 1; }
    virtual bool IsDrag() const { return false; }  // fingers that wake the game do nothing else
    virtual bool IsLongPress() const { return false; }
    // Called every frame while it has fingers, and once when the last ones go. Calls Change last, if at all.
    virtual void Follow() = 0;
    virtual void FollowWheel(float /*notches*/) {}
    virtual void Forget() {}

    void Change(State state);
    bool HasBegun() const { return m_state == State::Began || m_state == State::Executing; }
    bool HasMoved(float units) const;  // since the first finger came
    const std::vector<Finger>& Fingers() const { return m_fingers; }
    size_t FingersDown() const;

private:
    struct Step {
        glm::vec2 delta;
        float seconds;
    };
    void Update(float seconds);

    Ref<SceneObject> m_target;
    bool m_hasTarget = false;
    bool m_enabled = true;
    bool m_spent = false;
    State m_state = State::Possible;
    size_t m_place = 0;  // among all gestures
    std::vector<Finger> m_fingers;
    std::vector<Step> m_steps;
    glm::vec2 m_focus{0}, m_delta{0}, m_velocity{0}, m_way{0};
};

// Lengths are in units that are the same on every device: an inch of a hand-held one.
struct GestureSettings {
    float tapSeconds = 0.5f;
    float restSeconds = 2;         // of a tap where a finger that rests can mean nothing else
    float tapReach = 0.1f;         // how far a finger may slip in a tap or a long press
    float nextTapSeconds = 0.35f;  // between the taps of a double tap
    float longPressSeconds = 0.5f;
    float panThreshold = 0.1f;
    float pinchThreshold = 0.1f;
    float twistThreshold = 5;      // degrees
    float flickSpeed = 3;          // units a second
    float velocitySeconds = 0.1f;  // what the last moments are
    float wheelFactor = 1.1f;      // a notch of the wheel spreads the fingers by
};

namespace Gestures {
const GestureSettings& Settings();
float PixelsPerUnit();

// What is under a place of the picture: the topmost control, and the topmost thing of the world. Answered by the
// interface and the camera; tests put their own in. Both answer the finder before.
using Finder = std::function<SceneObject*(glm::vec2 position)>;
Finder SetControlFinder(Finder finder);
Finder SetWorldFinder(Finder finder);

// Hands this frame's touches to the gestures. Part of the engine's input phase.
void Update(float seconds);
}  // namespace Gestures

// A tap, during which a finger may rest, or several quick ones at one place.
class TapGesture : public Gesture {
public:
    explicit TapGesture(int taps = 1) : m_wanted(taps) {}

protected:
    void Follow() override;
    void Forget() override { m_taps = 0; }

private:
    int m_wanted;
    int m_taps = 0;
    double m_lastTap = 0;
    glm::vec2 m_lastPlace{0};
};

// Began when the finger has rested long enough, Ended when it lifts.
class LongPressGesture : public Gesture {
protected:
    bool IsLongPress() const override { return true; }
    void Follow() override;
};

class PanGesture : public Gesture {
public:
    // In units; 0 begins with the touch itself.
    void SetThreshold(float units) { m_threshold = units; }
    void SetMostFingers(size_t fingers) { m_mostFingers = fingers; }
    // Whether it ended with a flick.
    bool IsFlick() const;

protected:
    size_t MostFingers() const override { return m_mostFingers; }
    bool IsDrag() const override { return true; }
    void Follow() override;

private:
    float m_threshold = Gestures::Settings().panThreshold;
    size_t m_mostFingers = 2;
};

// Two fingers that change their distance or turn around each other.
class TwoFingerGesture : public Gesture {
protected:
    size_t MostFingers() const override { return 2; }
    bool IsDrag() const override { return true; }
    void Follow() override;
    void Forget() override { m_wasPair = false; }
    // Takes over the way from the second finger to the first. Answers whether it has moved far enough to begin.
    virtual void Start(const glm::vec2& between) = 0;
    virtual bool Move(const glm::vec2& before, const glm::vec2& between) = 0;

private:
    bool m_wasPair = false;
    glm::vec2 m_between{0};
};

class PinchGesture : public TwoFingerGesture {
public:
    void SetThreshold(float units) { m_threshold = units; }
    // How many times as far apart the fingers are as at the last call.
    float Factor() const { return m_factor; }
    // How far the wheel has turned for that; 0 when it was fingers.
    float Notches() const { return m_told; }

protected:
    void Start(const glm::vec2& between) override;
    bool Move(const glm::vec2& before, const glm::vec2& between) override;
    void FollowWheel(float notches) override;

private:
    float m_threshold = Gestures::Settings().pinchThreshold;
    float m_start = 0;
    float m_factor = 1;
    float m_notches = 0;  // of the wheel, still to be told
    float m_told = 0;
    bool m_wheeling = false;
};

class TwistGesture : public TwoFingerGesture {
public:
    // Degrees since the last call, counter-clockwise.
    float Angle() const { return m_angle; }

protected:
    void Start(const glm::vec2&) override { m_turned = 0; }
    bool Move(const glm::vec2& before, const glm::vec2& between) override;

private:
    float m_turned = 0;
    float m_angle = 0;
};
