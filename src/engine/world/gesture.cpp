/*
 * Hands touches to gestures, follows them frame by frame and calls a gesture's handler when its
 * state changes. In the input step the hub first gives new touches to the gestures that may take
 * them, then updates the gestures, and finally passes on the wheel. Gesture::Update() works out
 * focus, movement and velocity from the fingers, and the Follow() of each kind chooses the next
 * state from these. Gestures enter the hub when they are made and leave it when they are
 * destroyed, even in the middle of a walk.
 */
#include "engine/world/gesture.h"

#include "engine/input.h"
#include "engine/interface/pointer.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

// Knows all gestures and whom each touch belongs to.
class GestureHub {
public:
    static GestureHub& Get() {
        static GestureHub hub;
        return hub;
    }

    // m_place has to stay the gesture's index in the list, as Remove() clears that very place
    // without searching.
    void Add(Gesture* gesture) {
        gesture->m_place = m_gestures.size();
        m_gestures.push_back(gesture);
    }
    void Remove(const Gesture* gesture) { m_gestures[gesture->m_place] = nullptr; }  // it may be called just now

    void Update(float seconds) {
        // Handed out before the updates, so that a new touch is followed in the same frame.
        for (const Input::Touch& touch : Input::Touches())
            if (touch.phase == Input::Touch::Phase::Began) HandOut(touch);
        // What was touched hears of it before those who listen to every touch: they may change what it means.
        for (const bool hasTarget : {true, false})
            ForEach([&](Gesture& gesture) {
                if (gesture.m_hasTarget == hasTarget) gesture.Update(seconds);
            });
        const float notches = Input::Wheel();
        std::vector<Gesture*> wheeled;
        if (notches != 0) wheeled = TakersAt(Input::Pointer());
        // Fingers determine the focus themselves; only a gesture without any takes it from the
        // pointer.
        for (Gesture* gesture : wheeled)
            if (gesture->m_fingers.empty()) gesture->m_focus = Input::Pointer();
        // Those not under the pointer get 0 notches, which also lets a pinch by wheel come to its
        // end once the wheel rests.
        ForEach([&](Gesture& gesture) {
            gesture.FollowWheel(std::ranges::find(wheeled, &gesture) != wheeled.end() ? notches : 0);
        });
        // The gaps are closed only after the walks, which go by index, and the places are numbered
        // anew to match.
        if (std::erase(m_gestures, nullptr))
            for (size_t i = 0; i < m_gestures.size(); ++i) m_gestures[i]->m_place = i;
    }

    void Reset() { m_last = {}; }

    // Something has opened there while the finger rested. What floats over the world only drifts by.
    bool IsCovered(const Gesture& gesture) const {
        const SceneObject* above = control ? control(gesture.Focus()) : nullptr;
        return above && !above->GetInParents<Afloat>() && !(gesture.Target() && above->IsBelow(gesture.Target()));
    }

    const GestureSettings settings;
    Gestures::Finder control, world;

private:
    // Handlers may make and destroy gestures.
    template<class F> void ForEach(F&& call) {
        // Goes by index and reads the size each time, since a handler that makes a gesture may
        // move the vector's storage. The new gesture is still visited in the same walk.
        for (size_t i = 0; i < m_gestures.size(); ++i)
            if (m_gestures[i]) call(*m_gestures[i]);
    }

    void HandOut(const Input::Touch& touch) {
        // A touch that wakes isn't looked up, so it leaves m_last as it was.
        const bool isLate = !touch.wakes && IsForGoneControl(touch.position);
        // A late tap is treated like one that wakes: it passes over controls and reaches only
        // drags, so it can't tap what was behind the vanished control.
        const std::vector<Gesture*> takers = TakersAt(touch.position, touch.wakes || isLate);
        const bool isAlone = std::ranges::count_if(Input::Touches(), std::not_fn(&Input::Touch::IsOver)) == 1;
        // A further finger also takes the right to rest from those already down.
        if (!isAlone)
            ForEach([](Gesture& gesture) {
                for (Gesture::Finger& finger : gesture.m_fingers) finger.mayRest = false;
            });
        // Templates have gestures, too, to which nobody listens.
        const auto waits = [](const Gesture* gesture) { return gesture->IsLongPress() && gesture->OnChange; };
        // A finger that may rest can hold a single tap for longer. It may not where a long press
        // is listened for, as both would claim the same hold.
        const bool mayRest = isAlone && std::ranges::none_of(takers, waits);
        for (Gesture* gesture : takers) {
            if (gesture->FingersDown() >= gesture->MostFingers()) continue;
            // Lifted fingers stay listed until the next update, so those still down are counted. A
            // second finger that joins the first keeps the way and the steps so far.
            if (gesture->FingersDown() == 0) {
                gesture->m_way = glm::vec2(0);
                gesture->m_steps.clear();
            }
            gesture->m_fingers.push_back(
                {.id = touch.id, .position = touch.position, .seconds = 0, .mayRest = mayRest});
        }
    }

    // The second of two quick taps means the control that the first one met, though that may have gone since.
    bool IsForGoneControl(glm::vec2 place) {
        const SceneObject* under = control ? control(place) : nullptr;
        // The new touch is stored whatever the answer, and last is the one before it. A third tap
        // is thus compared with the second, which met no control, and counts as an ordinary one.
        const Touched last = std::exchange(m_last, {under && !under->GetInParents<Afloat>(), place, Time::Running()});
        const double since = m_last.time - last.time;
        return !under && last.isControl && since < settings.tapSeconds &&
               glm::distance(last.place, place) < 3 * settings.tapReach * Gestures::PixelsPerUnit();
    }

    std::vector<Gesture*> TakersAt(const glm::vec2& position, bool wakes = false) {
        SceneObject* under = control && !wakes ? control(position) : nullptr;
        const bool isControl = under != nullptr;
        // Something afloat with a drag handler above it is not let through to drags without a
        // target.
        const bool isAfloat = under && under->GetInParents<Afloat>() && !under->GetInParents<DragHandler>();
        if (!under && world) under = world(position);

        std::vector<Gesture*> takers, bound;
        ForEach([&](Gesture& gesture) {
            if (!gesture.m_enabled || (wakes && !gesture.IsDrag())) return;
            if (!gesture.m_hasTarget) {
                // Gestures without a target get what met no control, and drags also what met
                // something merely afloat.
                if (!isControl || (isAfloat && gesture.IsDrag())) takers.push_back(&gesture);
            } else if (under && gesture.m_target && under->IsBelow(gesture.Target())) {
                bound.push_back(&gesture);
            }
        });
        // Of gestures of the same type, only those with the innermost target take the touch. If a
        // panel and a button in it both have a tap, the button's wins, while a pan on the panel
        // still gets the touch.
        for (Gesture* gesture : bound) {
            const auto isNearer = [&](Gesture* other) {
                return typeid(*other) == typeid(*gesture) && other->Target() != gesture->Target() &&
                       other->Target()->IsBelow(gesture->Target());
            };
            if (std::ranges::none_of(bound, isNearer)) takers.push_back(gesture);
        }
        return takers;
    }

    std::vector<Gesture*> m_gestures;
    struct Touched {
        bool isControl = false;
        glm::vec2 place{0};
        double time = 0;
    } m_last;
};

namespace {
[[maybe_unused]] const bool s_inFrame =
    (World::AddStep(World::Phase::Input, [] { Gestures::Update(Time::UnscaledDelta()); }),
     World::AddReset([] { GestureHub::Get().Reset(); }), true);
}  // namespace

const GestureSettings& Gestures::Settings() { return GestureHub::Get().settings; }
// Returns the finder set before, so that a caller can put it back later.
Gestures::Finder Gestures::SetControlFinder(Finder finder) {
    return std::exchange(GestureHub::Get().control, std::move(finder));
}
Gestures::Finder Gestures::SetWorldFinder(Finder finder) {
    return std::exchange(GestureHub::Get().world, std::move(finder));
}
void Gestures::Update(float seconds) { GestureHub::Get().Update(seconds); }

// A screen of 1080 by 1920 pixels gives 1080 / 2.7 = 400 pixels a unit. The shorter side counts,
// so turning the device changes nothing; a side of 0 counts as 1, which keeps the result above
// zero.
float Gestures::PixelsPerUnit() {
    constexpr float unitsAcross = 2.7f;  // the width of a hand-held device
    const glm::ivec2 size = Device::Size();
    return static_cast<float>(std::max(1, std::min(size.x, size.y))) / unitsAcross;
}

Gesture::Gesture() { GestureHub::Get().Add(this); }
Gesture::~Gesture() { GestureHub::Get().Remove(this); }

void Gesture::SetTarget(SceneObject* target) {
    m_target = target;
    // Remembered apart from the target, so that a gesture whose target has been destroyed isn't
    // taken for one that listens everywhere.
    m_hasTarget = target != nullptr;
}

// Disabling drops the fingers without calling the handler.
void Gesture::SetEnabled(bool enabled) {
    m_enabled = enabled;
    if (enabled) return;
    m_fingers.clear();
    m_state = State::Possible;
    m_spent = false;
    Forget();
}

// Calls no handler. While there are fingers the gesture is spent: Update() no longer calls
// Follow(), and reports Failed once the last one is lifted.
void Gesture::Reset() {
    m_spent = !m_fingers.empty();
    m_state = State::Possible;
    Forget();
}

void Gesture::Update(float seconds) {
    // Fingers lifted in the last update were kept until now, so that Follow() and the handlers
    // could still look at them.
    std::erase_if(m_fingers, [](const Finger& finger) { return !finger.isDown; });
    if (m_hasTarget && !m_target) m_fingers.clear();
    if (m_fingers.empty()) return;

    // Both are means over the fingers: if one of two moves by 10 pixels, the delta is 5. It comes
    // from the touches' own deltas, so the jump of the focus when a finger joins or leaves isn't
    // taken for movement.
    m_delta = m_focus = glm::vec2(0);
    for (Finger& finger : m_fingers) {
        const Input::Touch* touch = Input::FindTouch(finger.id);
        if (touch) {
            m_delta += touch->delta / static_cast<float>(m_fingers.size());
            finger.position = touch->position;
            finger.seconds = touch->time;
        }
        finger.isDown = touch && !touch->IsOver();
        // A touch that can't be found any more counts as cancelled, and its finger keeps the last
        // known position.
        finger.isCancelled = !touch || touch->phase == Input::Touch::Phase::Cancelled;
        m_focus += finger.position / static_cast<float>(m_fingers.size());
    }
    m_way += m_delta;

    m_steps.push_back({m_delta, seconds});
    const float window = Gestures::Settings().velocitySeconds;
    glm::vec2 way(0);
    float time = 0;
    size_t used = 0;
    // Goes back from the newest step until the window is filled. With a window of 0.1 and steps of
    // 0.03 seconds it takes four, and divides by their 0.12 seconds. Older steps are then erased,
    // which keeps the list short.
    while (used < m_steps.size() && time < window) {
        const Step& step = m_steps[m_steps.size() - 1 - used++];
        way += step.delta;
        time += step.seconds;
    }
    m_steps.erase(m_steps.begin(), m_steps.end() - static_cast<ptrdiff_t>(used));
    m_velocity = time > 0 ? way / time : glm::vec2(0);

    if (!m_spent) return Follow();
    if (FingersDown() > 0) return;
    m_spent = false;
    Change(State::Failed);
}

void Gesture::Change(State state) {
    m_state = state;
    // A copy, since the handler may replace OnChange or destroy the gesture while it runs. Callers
    // therefore set their members before Change() and touch none after it.
    const auto handler = OnChange;  // it may end the gesture
    if (handler) World::Try(m_target.Get(), "the handler of a gesture", [&] { handler(*this); });
}

// Measures the sum of the movements, not the length of the path: 30 pixels to the right and 30
// back are no movement.
bool Gesture::HasMoved(float units) const { return glm::length(m_way) >= units * Gestures::PixelsPerUnit(); }

size_t Gesture::FingersDown() const { return static_cast<size_t>(std::ranges::count_if(m_fingers, &Finger::isDown)); }

void TapGesture::Follow() {
    const GestureSettings& settings = Gestures::Settings();
    const Finger& finger = Fingers().front();
    const float longest = finger.mayRest && m_wanted == 1 ? settings.restSeconds : settings.tapSeconds;
    // A finger still down fails silently through Reset() and is reported when it lifts; one
    // already lifted is reported at once.
    if (finger.isCancelled || finger.seconds > longest || HasMoved(settings.tapReach))
        return finger.isDown ? Reset() : Change(State::Failed);
    if (finger.isDown) return;
    // Only a finger that rested longer than a usual tap is checked for something that has opened
    // above the target.
    if (finger.seconds > settings.tapSeconds && GestureHub::Get().IsCovered(*this)) return Change(State::Failed);

    // Both times are taken at the lift, so the time the finger was down is added to the pause
    // allowed. With a pause of 0.3 seconds and a second tap held for 0.1, the lifts may be 0.4
    // apart.
    const bool follows = m_taps > 0 && Time::Running() - m_lastTap <= settings.nextTapSeconds + finger.seconds &&
                         glm::distance(m_lastPlace, Focus()) < 3 * settings.tapReach * Gestures::PixelsPerUnit();
    m_taps = follows ? m_taps + 1 : 1;
    m_lastTap = Time::Running();
    m_lastPlace = Focus();
    if (m_taps < m_wanted) return;
    // Starts the count anew, or the tap after a double tap would count as a third.
    m_taps = 0;
    Change(State::Ended);
}

void LongPressGesture::Follow() {
    const GestureSettings& settings = Gestures::Settings();
    const Finger& finger = Fingers().front();
    if (!finger.isDown) return Change(HasBegun() && !finger.isCancelled ? State::Ended : State::Failed);
    // Once it has begun, the finger may wander without ending the press.
    if (HasBegun()) return;
    if (HasMoved(settings.tapReach)) return Reset();
    if (finger.seconds >= settings.longPressSeconds) Change(State::Began);
}

void PanGesture::Follow() {
    if (FingersDown() == 0) return Change(HasBegun() ? State::Ended : State::Failed);
    if (!HasBegun()) {
        if (HasMoved(m_threshold)) Change(State::Began);
    } else if (Delta() != glm::vec2(0)) {
        // A finger at rest causes no call.
        Change(State::Executing);
    }
}

// The velocity covers only the last moments before the lift, so a finger that stops first doesn't
// flick.
bool PanGesture::IsFlick() const {
    return Now() == State::Ended &&
           glm::length(Velocity()) >= Gestures::Settings().flickSpeed * Gestures::PixelsPerUnit();
}

void TwoFingerGesture::Follow() {
    if (FingersDown() < 2) {
        // The exchange makes sure that the loss of the pair is told once, though one finger may
        // stay down for long.
        if (std::exchange(m_wasPair, false)) Change(HasBegun() ? State::Ended : State::Failed);
        return;
    }
    const glm::vec2 between = Fingers()[0].position - Fingers()[1].position;
    const glm::vec2 before = std::exchange(m_between, between);
    // In the first frame of a pair, before doesn't belong to these fingers, so there is nothing to
    // compare yet.
    if (!std::exchange(m_wasPair, true)) return Start(between);
    // Move() has to stand first: it also works out the factor or angle of this frame, which is
    // needed after the gesture has begun.
    if (Move(before, between) && !HasBegun())
        Change(State::Began);
    else if (HasBegun() && before != between)
        Change(State::Executing);
}

void PinchGesture::Start(const glm::vec2& between) {
    m_start = glm::length(between);
    m_factor = 1;
}

bool PinchGesture::Move(const glm::vec2& before, const glm::vec2& between) {
    // Fingers closer than a pixel stand on each other.
    const float apart = std::max(1.0f, glm::length(between));
    // The change since the last frame, not since the start: from 100 to 110 pixels it is 1.1. Only
    // the threshold is measured from the start.
    m_factor = apart / std::max(1.0f, glm::length(before));
    return std::abs(apart - m_start) >= m_threshold * Gestures::PixelsPerUnit();
}

// Spreads a turn of the wheel over several frames. Two notches in one frame give Began and are
// kept, the next frame gives Executing with wheelFactor squared, and a frame without new notches
// gives Ended.
void PinchGesture::FollowWheel(float notches) {
    m_notches += notches;
    if (!m_wheeling && m_notches == 0) return;
    if (!std::exchange(m_wheeling, true)) return Change(State::Began);
    m_told = std::exchange(m_notches, 0.0f);
    if (m_told == 0) {
        m_wheeling = false;
        return Change(State::Ended);
    }
    m_factor = std::pow(Gestures::Settings().wheelFactor, m_told);
    Change(State::Executing);
}

bool TwistGesture::Move(const glm::vec2& before, const glm::vec2& between) {
    // Cross and dot product give the signed angle between the two directions: from (1, 0) to (0,
    // 1) it is 90. It stays within half a turn, so there is no jump where an absolute angle would
    // wrap round.
    m_angle = glm::degrees(std::atan2(before.x * between.y - before.y * between.x, glm::dot(before, between)));
    // Turns in opposite directions cancel out, so trembling fingers don't add up to a twist.
    m_turned += m_angle;
    return std::abs(m_turned) >= Gestures::Settings().twistThreshold;
}
