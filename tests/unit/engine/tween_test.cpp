/*
 * Moves values and objects over time and checks where they stand after given seconds. No clock
 * runs: Pass hands the seconds to Tweens::Advance, and Note makes callbacks that write into
 * m_notes, so a test can read positions as well as the order of events. Tweens are shared by the
 * whole process, not held by the fixture, which is why several tests end by counting none left.
 */
#include "engine/tween.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/path.h"
#include "engine/scene_object.h"
#include "engine/sequence.h"

using testing::ElementsAre;

class TweenTest : public testing::Test {
protected:
    std::function<void()> Note(std::string what) {
        return [this, what] { m_notes.push_back(what); };
    }
    static void Pass(float seconds) { Tweens::Advance(seconds, seconds); }

    std::vector<std::string> m_notes;
};

TEST_F(TweenTest, EasesBeginAtNothingAndEndWhole) {
    // Runs up to OutBounce, so an ease added after it would not be tried. The values close to 0
    // and 1 catch a jump at either end.
    for (int i = 0; i <= static_cast<int>(Ease::OutBounce); ++i) {
        const auto ease = static_cast<Ease>(i);
        EXPECT_EQ(Eased(ease, 0), 0) << i;
        EXPECT_EQ(Eased(ease, 1), 1) << i;
        EXPECT_NEAR(Eased(ease, 0.0001f), 0, 0.01f) << i;
        EXPECT_NEAR(Eased(ease, 0.9999f), 1, 0.01f) << i;
    }
    EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_LT(Eased(Ease::InBack, 0.3f), 0);
}

TEST_F(TweenTest, MovesFromWhereTheObjectStandsAfterTheDelay) {
    SceneObject* boat = SceneObject::Create("Boat");
    Tweens::Move(boat, {10, 0, 0}, 1, {.ease = Ease::Linear, .delay = 0.5f, .onEnd = Note("there")});
    // Set after Move but within the delay, so the way begins at 2, not at 0. After one second half
    // of the movement is done: 2 + 8 / 2 = 6.
    boat->SetLocalPosition({2, 0, 0});
    Pass(0.4f);
    EXPECT_EQ(boat->LocalPosition().x, 2);
    Pass(0.6f);
    EXPECT_FLOAT_EQ(boat->LocalPosition().x, 6);
    EXPECT_TRUE(m_notes.empty());
    Pass(0.6f);
    EXPECT_EQ(boat->LocalPosition().x, 10);
    Pass(1);
    EXPECT_THAT(m_notes, ElementsAre("there"));
}

TEST_F(TweenTest, NoSecondsApplyInsideTheCallAndStillEnd) {
    SceneObject* boat = SceneObject::Create("Boat");
    const Tween tween = Tweens::Move(boat, {3, 0, 0}, 0, {.onStep = Note("step"), .onEnd = Note("end")});
    EXPECT_EQ(boat->LocalPosition().x, 3);
    EXPECT_FALSE(tween.IsRunning());
    EXPECT_THAT(m_notes, ElementsAre("step", "end"));
}

TEST_F(TweenTest, KillingStopsOrCompletesFirst) {
    SceneObject* boat = SceneObject::Create("Boat");
    const auto start = [&] {
        boat->SetLocalPosition({0, 0, 0});
        Tweens::Move(boat, {10, 0, 0}, 1, {.ease = Ease::Linear, .name = "Sail", .onEnd = Note("end")});
        Tweens::Scale(boat, {2, 2, 2}, 1, {.name = "Grow"});
        Pass(0.5f);
    };
    start();
    Tweens::Kill(boat, Finish::Stop, "Sail");
    EXPECT_FLOAT_EQ(boat->LocalPosition().x, 5);
    EXPECT_TRUE(m_notes.empty());
    EXPECT_TRUE(Tweens::IsRunning(boat)) << "the other one goes on";

    start();
    // Without a name it ends whatever runs on the boat. Complete sets the end values and calls
    // onEnd, where Stop above left the boat at 5 and called nothing.
    Tweens::Kill(boat, Finish::Complete);
    EXPECT_EQ(boat->LocalPosition().x, 10);
    EXPECT_EQ(boat->LocalScale().x, 2);
    EXPECT_THAT(m_notes, ElementsAre("end"));
    EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, DiesWithWhatItChangesAndWithItsOwner) {
    SceneObject* boat = SceneObject::Create("Boat");
    SceneObject* captain = SceneObject::Create("Captain");
    Tweens::Move(boat, {10, 0, 0}, 1, {.onEnd = Note("boat")});
    // This one changes nothing of the captain; only .of ties it to him.
    Tweens::Value(0, 1, 1, {}, {.of = captain, .onEnd = Note("captain")});
    boat->DestroyNow();
    captain->DestroyNow();
    Pass(2);
    EXPECT_TRUE(m_notes.empty());
    EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, CallbacksMayStartKillAndThrow) {
    SceneObject* boat = SceneObject::Create("Boat");
    Tweens::Value(0, 1, 1, [&](float) { Tweens::Kill("Self"); }, {.name = "Self", .onEnd = Note("never")});
    Tweens::Value(0, 1, 1, {}, {.of = boat, .onStep = [&] { boat->DestroyNow(); }, .onEnd = Note("end")});
    Tweens::Value(0, 1, 0.1f, {}, {.onEnd = [&] {
                      // A hundred tweens start from a callback, while Advance is still at work on
                      // the others.
                      for (int i = 0; i < 100; ++i) Tweens::Value(0, 1, 0.1f, {}, {.onEnd = Note("new")});
                  }});
    Tweens::Value(0, 1, 1, [](float) { throw std::runtime_error("a leak"); });
    Log::Capture log;
    Pass(0.1f);
    Pass(0.1f);
    EXPECT_EQ(std::ranges::count(m_notes, "new"), 100);
    // One error after two passes: a tween that throws is dropped, though most of its second was
    // left.
    EXPECT_THAT(log.Errors(), ElementsAre(testing::HasSubstr("a leak")));
    EXPECT_EQ(std::ranges::count(m_notes, "never"), 0);
    EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, RoundsGoThereAndBack) {
    float value = -1;
    const auto write = [&](float v) { value = v; };
    Tween tween = Tweens::Value(0, 10, 1, write, {.ease = Ease::Linear, .rounds = 2, .yoyo = true});
    Pass(1.25f);
    // A quarter into the way back: 10 - 2.5 = 7.5.
    EXPECT_FLOAT_EQ(value, 7.5f);
    Pass(0.75f);
    EXPECT_FLOAT_EQ(value, 0);
    EXPECT_FALSE(tween.IsRunning());

    tween = Tweens::Value(0, 10, 1, write, {.ease = Ease::Linear, .rounds = 0});
    // rounds = 0 has no end: 1000 whole rounds and half of another give 5.
    Pass(1000.5f);
    EXPECT_NEAR(value, 5, 0.01f);
    EXPECT_TRUE(tween.IsRunning());
}

TEST_F(TweenTest, SequencesPassOnWhatIsLeftOfAFrame) {
    float first = 0, second = 0;
    const auto to = [](float& value) {
        // Gives a function that makes the tween, not the tween itself, so that it starts only when
        // its turn comes.
        return [&value] { return Tweens::Value(0, 1, 1, [&value](float v) { value = v; }, {.ease = Ease::Linear}); };
    };
    Tween tween = Sequence()
                      .Then(to(first))
                      .Wait(0.5f)
                      .Call(Note("middle"))
                      .Then(to(second))
                      .With([this] { return Tweens::Value(0, 1, 0.1f, {}, {.onEnd = Note("beside")}); })
                      .Play({.onEnd = Note("end")});
    Pass(0.75f);
    EXPECT_FLOAT_EQ(first, 0.75f);
    // 1.75 seconds in all. The first step and the wait take 1.5, and the 0.25 left over go to the
    // second value in the same frame. The tween beside it needs 0.1 and so ends here, too.
    Pass(1);
    EXPECT_FLOAT_EQ(second, 0.25f);
    EXPECT_THAT(m_notes, ElementsAre("middle", "beside"));
    Pass(0.75f);
    EXPECT_THAT(m_notes, ElementsAre("middle", "beside", "end"));
    EXPECT_FALSE(tween.IsRunning());
}

TEST_F(TweenTest, ACompletedSequenceRunsEveryStepInOrder) {
    const auto play = [&] {
        return Sequence()
            .Then([this] { return Tweens::Value(0, 1, 1, {}, {.onEnd = Note("a")}); })
            .Wait(5)
            .Call(Note("b"))
            .Play({.onEnd = Note("end")});
    };
    // Steps that haven't begun run as well, and nobody waits for the five seconds. The plain Kill
    // below adds no note, so there are still three.
    play().Kill(Finish::Complete);
    EXPECT_THAT(m_notes, ElementsAre("a", "b", "end"));
    play().Kill();
    Pass(10);
    EXPECT_EQ(m_notes.size(), 3u);
    EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, PathsPassTheirPointsAtConstantSpeed) {
    const glm::vec3 points[] = {{0, 0, 0}, {1, 0, 0}, {5, 0, 0}, {5, 5, 0}};
    const Path path(points);
    EXPECT_EQ(path.At(0), points[0]);
    EXPECT_EQ(path.At(1), points[3]);
    const float step = path.Length() / 100;
    // The points lie 1, 4 and 5 apart, yet each hundredth of the path has to cover the same
    // distance, give or take a fifth.
    for (int i = 0; i < 100; ++i) {
        const glm::vec3 from = path.At(static_cast<float>(i) / 100), to = path.At(static_cast<float>(i + 1) / 100);
        EXPECT_NEAR(glm::distance(from, to), step, step / 5) << i;
    }

    SceneObject* walker = SceneObject::Create("Walker");
    std::vector<size_t> reached;
    Tweens::Follow(walker, path, 1, {.ease = Ease::Linear}, [&](size_t point) { reached.push_back(point); });
    Pass(0.9f);
    Pass(0.2f);
    EXPECT_THAT(reached, ElementsAre(0, 1, 2, 3));
    EXPECT_EQ(walker->LocalPosition(), points[3]);

    EXPECT_EQ(Path().At(0.5f), glm::vec3(0));
    EXPECT_EQ(Path(std::span(points, 1)).At(0.5f), points[0]);
    const glm::vec3 same[] = {{1, 1, 1}, {1, 1, 1}};
    EXPECT_EQ(Path(same).At(0.5f), same[0]);
    // Two equal points give no length to divide by; the direction is 0 and not NaN.
    EXPECT_EQ(Path(same).DirectionAt(0.5f), glm::vec3(0));
}
