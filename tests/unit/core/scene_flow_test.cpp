/*
 * Drives scene changes, the main controller's ticks and the countdown timer frame by frame, and
 * compares what was noted or logged. A change first raises a cover, then swaps the scene, lets the
 * new scene's head run its steps and lowers the cover again. The fixture swaps in its own scene
 * builder, so every scene holds just a head that reports its progress. Requests and callbacks can
 * overlap or fail, and the tests check that a change still reaches its end.
 */
#include "../engine/world_test.h"
#include "core/app_controller.h"
#include "core/countdown_timer.h"
#include "core/i_update.h"
#include "core/scene_controller.h"
#include "engine/interface/opacity_group.h"
#include "engine/log.h"
#include "net/server_sync_time.h"
#include "scenes/main_controller.h"
#include "ui/loading_indicator.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

// Scenes of these names, each with a head that notes when it is ready.
class SceneFlowTest : public WorldTest {
protected:
    struct Head : AppController {
        void InitScheduler() override {
            AppController::InitScheduler();
            RegisterScheduler("set up", [] { Note("set up"); });
        }
        void OnSchedulerFinished() override { Note(Scenes::Active().Name() + " ready"); }
    };

    void SetUp() override {
        WorldTest::SetUp();
        // SetBuilder returns the builder it replaces, which TearDown puts back so that other tests
        // don't get these scenes.
        m_before = Scenes::SetBuilder([](const std::string& name) {
            SceneObject* head = SceneObject::Create(name + " head");
            // The two calls give different pointer types, so both are cast to void to fit one
            // conditional expression.
            name == "Main" ? static_cast<void>(head->Add<MainController>()) : static_cast<void>(head->Add<Head>());
            return true;
        });
        Scenes::Replace("Splash");
    }
    void TearDown() override {
        Scenes::SetBuilder(std::move(m_before));
        WorldTest::TearDown();
    }

    static void FinishChange() {
        // The limit of 300 frames turns a change that never ends into a failed check instead of an
        // endless loop.
        for (int i = 0; i < 300 && SceneController::IsLoading(); ++i) Frames();
        EXPECT_FALSE(SceneController::IsLoading());
    }
    static float OpacityOf(const char* cover) {
        const SceneObject* object = Scenes::Find(cover);
        // A cover that is missing or inactive counts as fully clear.
        return object && object->IsActive() ? object->GetInChildren<OpacityGroup>()->Opacity() : 0;
    }

private:
    Scenes::Builder m_before;
};
}  // namespace

TEST_F(SceneFlowTest, ChangesBehindItsCover) {
    SceneController::Landscape(true, [] { Note("covered"); }, [] { Note("done"); });
    // Six frames reach the middle of the fade, when the old scene must still be the active one; it
    // may be swapped only behind the cover.
    Frames(6);
    EXPECT_GT(OpacityOf("SceneLoading"), 0.3f);
    EXPECT_LT(OpacityOf("SceneLoading"), 1);
    EXPECT_EQ(Scenes::Active().Name(), "Splash");
    Frames(11);
    EXPECT_EQ(Scenes::Active().Name(), "Landscape");
    EXPECT_GT(OpacityOf("SceneLoading"), 0.5f);
    FinishChange();
    EXPECT_EQ(OpacityOf("SceneLoading"), 0);
    // The order matters: "done" comes only after the new scene's head has finished its own steps.
    EXPECT_THAT(Notes(), ElementsAre("covered", "set up", "Landscape ready", "done"));
}

TEST_F(SceneFlowTest, AnotherSceneCanComeBesideTheOneThatIsThere) {
    const Ref<SceneObject> shell = SceneObject::Create("Shell");
    SceneController::Offline(false, {}, {}, {}, SceneController::Mode::Additive);
    FinishChange();
    EXPECT_EQ(Scenes::Active().Name(), "Offline");
    // An additive change leaves the objects of the scene before in place; the plain change below
    // clears them away.
    EXPECT_TRUE(shell);
    SceneController::Landscape(false);
    FinishChange();
    EXPECT_EQ(Scenes::All().size(), 2u) << "this one and what is kept";
    EXPECT_FALSE(shell);
}

TEST_F(SceneFlowTest, TheLastChangeAskedForWins) {
    SceneController::Aquarium(false, {}, [] { Note("aquarium"); });
    // One frame lets the first change get under way, so that the next two arrive while it is
    // running.
    Frames(1);
    SceneController::Landscape(false, {}, [] { Note("landscape"); });
    SceneController::Title(false, {}, [] { Note("title"); });
    FinishChange();
    EXPECT_EQ(Scenes::Active().Name(), "Title");
    // Callers that were overtaken are still called back. Their order is left open, and the heads
    // may add notes of their own.
    EXPECT_THAT(Notes(), testing::IsSupersetOf({"aquarium", "landscape", "title"}));
}

TEST_F(SceneFlowTest, AChangeWhoseCallerFailsHoldsUpNoOther) {
    const Log::Capture log;
    const auto fail = [] { throw std::runtime_error("lost the way"); };
    // Both callbacks throw, the one at the cover and the one at the end, which makes the two
    // errors counted below.
    SceneController::Aquarium(false, fail, fail);
    SceneController::Restart();
    FinishChange();
    EXPECT_EQ(Scenes::Active().Name(), "Title");
    EXPECT_EQ(log.Errors().size(), 2u);
}

TEST_F(SceneFlowTest, AStepThatEndsEarlyHoldsUpNoChange) {
    struct Ending : AppSchedulerUnitBase {
        State Start() override { return State::Break; }
    };
    const Log::Capture log;
    SceneController::Aquarium(false, {}, {}, {std::make_shared<Ending>()});
    SceneController::Landscape(
        false, {}, {}, {std::make_shared<AppSchedulerUnit>([] { throw std::runtime_error("nothing to pack"); })});
    FinishChange();
    EXPECT_EQ(Scenes::Active().Name(), "Landscape");
    // Ending with Break is no error, so the single entry comes from the step that throws.
    EXPECT_EQ(log.Errors().size(), 1u);
}

TEST_F(SceneFlowTest, TheFirstWayIntoTheGameHasItsOwnCover) {
    SceneController::Restart();
    FinishChange();
    EXPECT_TRUE(SceneController::AppFirst);
    SceneController::Main();
    Frames(18);
    EXPECT_EQ(Scenes::Active().Name(), "Main");
    // The usual cover stays out of it: on the first way into the game the title's own cover does
    // the work.
    EXPECT_EQ(OpacityOf("SceneLoading"), 0);
    EXPECT_GT(OpacityOf("TitleLoading"), 0);
    Frames(50);
    EXPECT_FALSE(Scenes::Find("TitleLoading")->IsActive());
    // The flag falls once the way into the game is complete, so later changes are no longer the
    // first.
    EXPECT_FALSE(SceneController::AppFirst);
}

TEST_F(SceneFlowTest, ARestartOnTheFirstWayUncoversTheTitle) {
    SceneController::Restart();
    FinishChange();
    SceneController::Main(true, {}, [] {});
    // Eight frames are too few to finish the change, so the restart comes while the title's cover
    // is in use.
    Frames(8);
    SceneController::Restart();
    FinishChange();
    EXPECT_EQ(Scenes::Active().Name(), "Title");
    EXPECT_FALSE(Scenes::Find("TitleLoading")->IsActive());
    // The game was never reached, so the next try still counts as the first.
    EXPECT_TRUE(SceneController::AppFirst);
}

TEST_F(SceneFlowTest, TheWorldMovesInEvenSteps) {
    struct Sprout : Component, IUpdate {
        void OnUpdate(float dt) override {
            // The age grows before the throw, so an ill sprout stays level with its neighbour as
            // long as both are ticked.
            age += dt;
            if (isIll) throw std::runtime_error("wilted");
        }
        float age = 0;
        bool isIll = false;
    };
    Log::Capture log;
    SceneController::Main(false);
    FinishChange();
    auto* sprout = SceneObject::Create("Sprout")->Add<Sprout>();
    auto* neighbour = SceneObject::Create("Neighbour")->Add<Sprout>();
    // Both sprouts were added after the scene had loaded, so the controller is refreshed before
    // they are expected to tick.
    MainController::Instance()->Refresh();
    Frames(20, 0.1);
    // Twenty frames of 0.1 seconds make 2 seconds.
    EXPECT_NEAR(sprout->age, 2, 0.07);
    EXPECT_THAT(log.Errors(), IsEmpty());

    sprout->isIll = true;  // what one throws is logged with its name, and all others go on in the same tick
    Frames(3);
    EXPECT_FLOAT_EQ(neighbour->age, sprout->age);
    EXPECT_GT(sprout->age, 2.03f);
    EXPECT_THAT(log.Errors(), testing::Each(testing::HasSubstr("Sprout: wilted")));
    EXPECT_FALSE(log.Errors().empty());
}

TEST_F(SceneFlowTest, ADutyThatFailsIsNamedAndHoldsUpNoOther) {
    struct Busy : AppController {
        void OnSchedulerFinished() override { StartRoutine(Work()); }
        Routine Work() {
            // This one fails at once, while the dishes fail a frame later inside an awaited
            // routine. Both ways must leave the rest of the work going.
            Do("the laundry", [] { throw std::runtime_error("no soap"); });
            co_await Do("the dishes", Wash());
            Do("the floor", [] { Note("swept"); });
        }
        static Routine Wash() {
            co_await NextFrame{};
            throw std::runtime_error("no water");
        }
    };
    const Log::Capture log;
    SceneObject::Create("House")->Add<Busy>();
    Frames(3);
    EXPECT_THAT(Notes(), testing::Contains("swept"));
    EXPECT_THAT(log.Errors(), ElementsAre(testing::HasSubstr("the laundry"), testing::HasSubstr("the dishes")));
}

class CountdownTimerTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        // The timer counts by the server's time, so that clock is set before a timer is made.
        ServerSyncTime::Instance().Set(now);
        timer = SceneObject::Create("Offer")->Add<CountdownTimer>();
    }
    void Start(double secondsLeft) {
        ticks.clear();
        timer->Setup(
            now.AddSeconds(secondsLeft), [this](float remain) { ticks.push_back(remain); }, [] { Note("over"); });
        timer->StartTimer();
    }
    const DateTime now = DateTime::FromDate(2026, 5, 1, 12);
    CountdownTimer* timer = nullptr;
    std::vector<float> ticks;
};

TEST_F(CountdownTimerTest, TicksTheLessOftenTheMoreTimeIsLeft) {
    for (const auto& [left, interval] : {std::pair(600.0, 0.15), {7200.0, 1.5}, {3 * 86400.0, 15.0}}) {
        // The rounds before have moved the clock on, so it is set back to make the time left
        // exact.
        ServerSyncTime::Instance().Set(now);
        Start(left);
        Frames(10);  // the first interval is short, until it knows
        const size_t before = ticks.size();
        // This is the number of frames for ten intervals at 30 frames a second: 1.5 seconds give
        // 450.
        Frames(static_cast<int>(interval * 30 * 10));
        EXPECT_NEAR(static_cast<double>(ticks.size() - before), 10, 1) << left;
    }
}

TEST_F(CountdownTimerTest, TakesSecondsOf1970) {
    float left = 0;
    timer->Setup(static_cast<uint32_t>(now.ToWholeUnixSeconds() + 90), [&](float remain) { left = remain; });
    timer->StartTimer();
    // The timer reports one second more than is left: 90 becomes 91.
    EXPECT_NEAR(left, 91, 0.1);
}

TEST_F(CountdownTimerTest, ShowsTheLastSecondInFull) {
    Start(-0.5);
    // The end was half a second ago, and with the added second 0.5 remains.
    EXPECT_THAT(ticks, ElementsAre(testing::FloatNear(0.5f, 0.01f)));
    // Thirteen frames are about 0.43 seconds, still short of that half second; four more make
    // about 0.57 and pass it.
    Frames(13);
    EXPECT_THAT(Notes(), IsEmpty());
    Frames(4);
    EXPECT_THAT(Notes(), ElementsAre("over"));
    // Two seconds past the end exceed the added second, so one tick and the closing call are all
    // that comes.
    Start(-2);
    Frames(5);
    EXPECT_THAT(Notes(), ElementsAre("over"));
    EXPECT_EQ(ticks.size(), 1u);
}

TEST_F(CountdownTimerTest, CatchesUpAfterSleepWithOneTick) {
    Start(7200);
    Frames(10);
    const size_t before = ticks.size();
    World::Pause(true);
    // At an interval of 1.5 seconds the 600 seconds asleep would hold 400 ticks, but only one is
    // made up for.
    World::Pause(false, 600);
    EXPECT_EQ(ticks.size(), before + 1);
    // 7200 + 1 - 600 gives 6601, less the fraction of a second that the ten frames took.
    EXPECT_NEAR(ticks.back(), 6601, 1);
}
