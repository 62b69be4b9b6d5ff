/*
 * Drives taps, long presses, pans, pinches and twists with made-up touches and checks the states
 * they report to their `OnChange` handlers. The fixture swaps in finders of its own, so `control`
 * and `thing` decide what lies under a finger. A fed touch is followed by one frame, in which
 * time, input and gestures advance in that order by a thirtieth of a second. Handlers run within
 * those frames and write into lists, which a test compares and often empties before its next step.
 */
#include "engine/world/gesture.h"

#include <gmock/gmock.h>

#include "engine/input.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
using Phase = Input::Touch::Phase;
using State = Gesture::State;
using testing::Each;
using testing::ElementsAre;

// Fingers on an empty picture of 1080 × 1920, where a unit is 400 pixels. Whatever stands in `control` or `thing` lies
// under all of them.
class GestureTest : public testing::Test {
protected:
    GestureTest() {
        // Both finders capture `this` and are kept in static state, so the destructor has to put
        // the former ones back before the fixture goes.
        m_controlBefore = Gestures::SetControlFinder([this](glm::vec2) { return control; });
        m_worldBefore = Gestures::SetWorldFinder([this](glm::vec2) { return thing; });
    }
    ~GestureTest() override {
        Gestures::SetControlFinder(m_controlBefore);
        Gestures::SetWorldFinder(m_worldBefore);
    }

    // Gestures come last, after the clock and the input have moved on to the same frame.
    static void Frame(int count = 1) {
        constexpr float seconds = 1.0f / 30;
        for (int i = 0; i < count; ++i) {
            Time::Advance(seconds);
            Input::BeginFrame(seconds);
            Gestures::Update(seconds);
        }
    }
    static void Down(glm::vec2 at, int finger = 1) { Touch(finger, Phase::Began, at); }
    static void Move(glm::vec2 to, int finger = 1) { Touch(finger, Phase::Moved, to); }
    static void Up(glm::vec2 at, int finger = 1) { Touch(finger, Phase::Ended, at); }
    static void Touch(int finger, Phase phase, glm::vec2 at) {
        Input::FeedTouch(finger, phase, at);
        Frame();
    }
    // Takes three frames, a tenth of a second: one for each touch and one more after the finger
    // has gone.
    static void Tap(glm::vec2 at) {
        Down(at);
        Up(at);
        Frame();
    }
    // The returned handler holds a reference, so the list has to outlive the gesture it is given
    // to.
    static auto NoteIn(std::vector<State>& notes) {
        return [&notes](Gesture& gesture) { notes.push_back(gesture.Now()); };
    }

    // The finders read these two at the moment they are asked, so a test may change them while a
    // finger is down.
    SceneObject* control = nullptr;
    SceneObject* thing = nullptr;
    std::vector<State> notes;

private:
    Gestures::Finder m_controlBefore, m_worldBefore;
};

// The slip is measured against a unit of 400 pixels: {20, 20} is about 28 pixels or 0.07 units and
// still a tap, while 60 pixels or 0.15 units is a drag. As for time, 55 frames held are a bit
// under two seconds and 65 a bit over, and the limit lies between them.
TEST_F(GestureTest, ATapIsShortAndStaysInItsPlace) {
    struct Case {
        const char* what;
        int framesHeld;
        glm::vec2 slip;
        Phase end;
        State outcome;
    };
    const Case cases[] = {{"a tap", 3, {0, 0}, Phase::Ended, State::Ended},
                          {"a trembling finger", 3, {20, 20}, Phase::Ended, State::Ended},
                          {"a finger that rests", 55, {20, 20}, Phase::Ended, State::Ended},
                          {"a drag", 3, {60, 0}, Phase::Ended, State::Failed},
                          {"a finger that stays", 65, {0, 0}, Phase::Ended, State::Failed},
                          {"a call comes in", 3, {0, 0}, Phase::Cancelled, State::Failed}};
    TapGesture tap;
    tap.OnChange = NoteIn(notes);
    for (const Case& each : cases) {
        Down({500, 500});
        Move(glm::vec2(500, 500) + each.slip);
        Frame(each.framesHeld);
        Touch(1, each.end, glm::vec2(500, 500) + each.slip);
        // A second of quiet lets a late report show up too; the single expected element means that
        // exactly one state was told.
        Frame(30);
        EXPECT_THAT(std::exchange(notes, {}), ElementsAre(each.outcome)) << each.what;
    }
}

TEST_F(GestureTest, AFingerRestsInNoTapWhereThatMeansSomethingElse) {
    SceneObject* whale = SceneObject::Create("Whale");
    SceneObject* somebody = SceneObject::Create("Somebody");
    TapGesture onWhale, onSomebody;
    // `ofTemplate` has neither target nor handler. It is there to show that such a long press
    // doesn't spoil the tap on `somebody`.
    LongPressGesture pressWhale, ofTemplate;
    onWhale.SetTarget(whale);
    pressWhale.SetTarget(whale);
    pressWhale.OnChange = [](Gesture&) {};
    onSomebody.SetTarget(somebody);
    onWhale.OnChange = onSomebody.OnChange = NoteIn(notes);
    // Holds a finger still for about 0.7 seconds and runs `meanwhile` halfway. It clears `control`
    // afterwards but leaves `thing` as it is, which is why `thing` is set again between the cases.
    const auto rest = [this](auto&& meanwhile) {
        Down({500, 500});
        Frame(10);
        meanwhile();
        Frame(10);
        Up({500, 500});
        control = nullptr;
        return std::exchange(notes, {});
    };
    thing = whale;
    EXPECT_THAT(rest([] {}), ElementsAre(State::Failed)) << "it has a long press";
    thing = somebody;
    // The target is settled when the finger comes down: the whale that slides under it later
    // neither takes over the tap nor brings in its long press.
    EXPECT_THAT(rest([&] { thing = whale; }), ElementsAre(State::Ended)) << "who has walked on";
    thing = somebody;
    const auto pinch = [] {
        Down({900, 900}, 2);
        Up({900, 900}, 2);
    };
    // `Each` leaves open how many gestures report a failure, and would accept an empty list as
    // well.
    EXPECT_THAT(rest(pinch), Each(State::Failed)) << "a pinch whose other finger rests";
    EXPECT_THAT(rest([&] { control = SceneObject::Create("Sheet"); }), ElementsAre(State::Failed));
    control = nullptr;
    Tap({500, 500});
    EXPECT_THAT(notes, ElementsAre(State::Ended));
}

// Ten pixels and a few frames apart make one double tap with one report. After 30 quiet frames the
// earlier tap no longer counts, and a near enough moment doesn't help a tap that is 400 pixels off
// in both directions.
TEST_F(GestureTest, TwoTapsMakeADoubleTapWhenTheyAreCloseTogether) {
    TapGesture tap(2);
    tap.OnChange = NoteIn(notes);
    Tap({500, 500});
    Tap({510, 500});
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre(State::Ended));
    Tap({500, 500});
    Frame(30);
    Tap({500, 500});  // too late: it is the first of the next two
    EXPECT_THAT(notes, ElementsAre());
    Tap({900, 900});  // elsewhere
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(GestureTest, TheSecondOfTwoQuickTapsDoesntReachWhatLiesBehindAControlThatHasGone) {
    SceneObject* button = SceneObject::Create("Button");
    TapGesture tap;
    tap.OnChange = NoteIn(notes);
    control = button;
    Tap({500, 500});
    control = nullptr;
    // The control took the first tap and is gone by now, so this one is swallowed. The next tap in
    // the same place is heard, because the tap before it fell on no control.
    Tap({510, 500});
    EXPECT_THAT(notes, ElementsAre());
    Tap({500, 500});
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre(State::Ended));
    control = button;
    Tap({500, 500});
    control = nullptr;
    Tap({900, 500});
    EXPECT_THAT(notes, ElementsAre(State::Ended)) << "it was elsewhere";
}

// `knob` has no gesture, so a touch on it climbs to its parents until one has a gesture of that
// kind that is enabled. A gesture without a target hears the touch as well, unless a control lies
// on top.
TEST_F(GestureTest, TouchesGoToTheNearestThingThatWantsThemAndNeverThroughAControl) {
    SceneObject* house = SceneObject::Create("House");
    SceneObject* door = SceneObject::Create("Door", house);
    SceneObject* knob = SceneObject::Create("Knob", door);
    SceneObject* button = SceneObject::Create("Button");
    std::vector<std::string> heard;
    const auto listen = [&](Gesture& gesture, SceneObject* target) {
        gesture.SetTarget(target);
        gesture.OnChange = [&heard, target](Gesture& each) {
            if (each.Now() == State::Ended) heard.push_back(target ? target->Name() : "World");
        };
    };
    TapGesture onHouse, onDoor, onButton, anywhere;
    LongPressGesture pressHouse;
    listen(onHouse, house);
    listen(onDoor, door);
    listen(onButton, button);
    listen(anywhere, nullptr);
    listen(pressHouse, house);

    thing = knob;
    Tap({5, 5});
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Door", "World"));
    onDoor.SetEnabled(false);
    Tap({5, 5});
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("House", "World"));
    Down({5, 5});
    Frame(20);
    Up({5, 5});  // the door has no long press of its own
    // One name means that one gesture ended: the long press. The tap on the house and the one
    // without a target both give way to it.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("House"));
    control = button;
    Tap({5, 5});
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Button"));
}

TEST_F(GestureTest, APanBeginsBeyondItsThresholdAndEndsWithItsSpeed) {
    PanGesture pan;
    pan.SetThreshold(0.2f);  // 80 pixels
    glm::vec2 way(0);
    pan.OnChange = [&](Gesture& gesture) {
        notes.push_back(gesture.Now());
        if (gesture.Now() == State::Executing) way += gesture.Delta();
    };
    // The first 70 pixels stay below the threshold and 90 exceed it, which brings `Began`. That
    // stretch isn't part of any `Delta`, so `way` counts from x = 190: 40 + 100 across and 10
    // down.
    Down({100, 100});
    Move({170, 100});
    EXPECT_THAT(notes, ElementsAre());
    Move({190, 100});
    Move({230, 110});
    Frame(2);  // resting is no movement
    Move({330, 110});
    EXPECT_EQ(way, glm::vec2(140, 10));
    Move({430, 110});
    Move({530, 110});
    Up({530, 110});
    EXPECT_THAT(std::exchange(notes, {}), ElementsAre(State::Began, State::Executing, State::Executing,
                                                      State::Executing, State::Executing, State::Ended));
    EXPECT_NEAR(pan.Velocity().x, 2000, 1);  // 200 pixels in the last tenth of a second
    EXPECT_TRUE(pan.IsFlick());

    // Far beyond the threshold, but ten frames of rest before the finger lifts leave no speed, so
    // it is no flick.
    Down({100, 100});
    Move({500, 100});
    Frame(10);
    Up({500, 100});
    EXPECT_EQ(pan.Velocity(), glm::vec2(0));
    EXPECT_FALSE(pan.IsFlick());
}

TEST_F(GestureTest, TwoFingersPinchAndTwist) {
    PinchGesture pinch;
    TwistGesture twist;
    // With no threshold the pinch begins while the fingers are still 200 pixels apart. The two
    // moves then give 300 / 200 and 600 / 300, together 3.
    pinch.SetThreshold(0);
    float factor = 1, angle = 0;
    pinch.OnChange = [&](Gesture& gesture) {
        notes.push_back(gesture.Now());
        if (gesture.Now() == State::Executing) factor *= pinch.Factor();
    };
    twist.OnChange = [&](Gesture& gesture) {
        if (gesture.Now() == State::Executing) angle += twist.Angle();
    };
    Down({400, 500}, 1);
    EXPECT_THAT(notes, ElementsAre());
    Down({600, 500}, 2);
    Frame();
    Move({700, 500}, 2);
    Move({1000, 500}, 2);
    EXPECT_FLOAT_EQ(factor, 3);
    // Both points are 600 pixels from the first finger, so the twist turns without changing the
    // factor.
    Move({400, 1100}, 2);  // a quarter of a circle, with the first step taken to begin
    Move({-200, 500}, 2);
    EXPECT_NEAR(angle, 90, 0.01f);
    EXPECT_FLOAT_EQ(factor, 3);
    Up({-200, 500}, 2);
    EXPECT_EQ(notes.front(), State::Began);
    EXPECT_EQ(notes.back(), State::Ended);
    notes.clear();
    // The pinch ended with the first finger lifted; the one left over has nothing more to tell it.
    Up({400, 500}, 1);
    EXPECT_THAT(notes, ElementsAre());
}

TEST_F(GestureTest, TheWheelPinches) {
    PinchGesture pinch;
    float factor = 1;
    pinch.OnChange = [&](Gesture& gesture) {
        notes.push_back(gesture.Now());
        if (gesture.Now() == State::Executing) factor *= pinch.Factor();
    };
    // No finger is involved, so the pinch has to end by itself. The whole turn of 2 arrives in one
    // step, and 1.21 is 1.1 × 1.1.
    Input::FeedWheel(2, {500, 500});
    Frame(5);
    EXPECT_THAT(notes, ElementsAre(State::Began, State::Executing, State::Ended));
    EXPECT_FLOAT_EQ(factor, 1.21f);
}

TEST_F(GestureTest, ALongPressThatWasResetStillTellsWhenTheFingerGoes) {
    LongPressGesture press;
    press.OnChange = [&](Gesture& gesture) {
        notes.push_back(gesture.Now());
        // Resetting from within the handler must not let the press begin again under the same
        // finger, however long it stays.
        if (gesture.Now() == State::Began) gesture.Reset();
    };
    Down({5, 5});
    Frame(60);
    EXPECT_THAT(notes, ElementsAre(State::Began));
    Up({5, 5});
    EXPECT_THAT(notes, ElementsAre(State::Began, State::Failed));
}

TEST_F(GestureTest, HandlersMayEndGesturesAndMakeNewOnes) {
    auto first = std::make_unique<PanGesture>();
    std::unique_ptr<PanGesture> second;
    first->SetThreshold(0);
    // The handler destroys the gesture that is calling it and goes on using its captures, so the
    // closure has to stay alive until it returns.
    first->OnChange = [&](Gesture&) {
        first.reset();
        second = std::make_unique<PanGesture>();
        second->OnChange = NoteIn(notes);
        second->SetThreshold(0);
    };
    Down({5, 5});
    Up({5, 5});
    Down({5, 5});
    EXPECT_FALSE(first);
    // `second` came into being while the finger was down and takes no part in that touch. Its
    // single `Began` belongs to the next one.
    EXPECT_THAT(notes, ElementsAre(State::Began));
}

TEST_F(GestureTest, TheThingThatWasTouchedHearsOfItFirst) {
    std::string order;
    // Made before the gesture on the thing, so the order checked below can't come from the order
    // of making.
    PanGesture anywhere;
    anywhere.OnChange = [&](Gesture&) { order += "anywhere "; };
    TapGesture onThing;
    onThing.SetTarget(thing = SceneObject::Create("Thing"));
    onThing.OnChange = [&](Gesture&) { order += "thing "; };
    Tap({100, 100});
    EXPECT_EQ(order, "thing anywhere ");
}
}  // namespace
