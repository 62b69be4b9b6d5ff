/*
 * Checks how a list of steps is run: one is started at a time, and the next waits for the delay or
 * condition of the one before. The run closes with a callback that gets null on success or the
 * step that failed. The same rules are tried on a component, on a bare scheduler that borrows a
 * host, and on the static controller that carries on across scenes. Steps write notes, so the
 * order of the notes is the order of the run.
 */
#include "../engine/world_test.h"
#include "core/app_scheduler_controller.h"
#include "core/mono_scheduler.h"
#include "engine/log.h"
#include "engine/scene_object.h"

namespace {
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class SchedulerTest : public WorldTest {
protected:
    static std::shared_ptr<AppSchedulerUnitBase> Step(const std::string& name, float delay = 0) {
        return std::make_shared<AppSchedulerUnit>([name] { Note(name); }, delay, name);
    }
    // Ends as the state says.
    struct Ending : AppSchedulerUnitBase {
        explicit Ending(State state) : AppSchedulerUnitBase(0, "ending"), state(state) {}
        State Start() override { return state; }
        State state;
    };
    static MonoScheduler* Scheduler() { return SceneObject::Create("Guide")->Add<MonoScheduler>(); }
    static void Run(MonoScheduler* scheduler) {
        // The last callback tells the outcomes apart: "all" for null, otherwise the name of the
        // failed step.
        scheduler->OnStart(
            {}, {}, [](const AppSchedulerUnitBase* failed) { Note(failed ? failed->Name() + " failed" : "all"); });
    }
};
}  // namespace

TEST_F(SchedulerTest, StartsOneStepAFrame) {
    MonoScheduler* scheduler = Scheduler();
    for (const char* name : {"a", "b", "c"}) scheduler->RegisterScheduler(Step(name));
    Run(scheduler);
    // The first step starts within OnStart itself, before a frame has passed.
    EXPECT_THAT(Notes(), ElementsAre("a"));
    for (const char* expected : {"b", "c", "all"}) {
        Frames();
        // Notes() gives only what came since it was last asked, so each frame must add exactly one
        // entry. The end takes a frame of its own after the last step.
        EXPECT_THAT(Notes(), ElementsAre(expected));
    }
}

TEST_F(SchedulerTest, WaitsForDelaysAndConditions) {
    MonoScheduler* scheduler = Scheduler();
    bool isReady = false;
    scheduler->RegisterScheduler(Step("late", 0.5f));
    // The action runs first and the condition is asked afterwards, so "asked" is noted long before
    // the step is done.
    scheduler->RegisterScheduler([] { Note("asked"); }, [&] { return isReady; });
    Run(scheduler);
    // Fourteen frames are about 0.47 seconds, just under the delay of 0.5; three more pass it.
    Frames(14);
    EXPECT_THAT(Notes(), IsEmpty());
    Frames(3);
    EXPECT_THAT(Notes(), ElementsAre("late", "asked"));
    Frames(10);
    isReady = true;
    Frames(2);
    EXPECT_THAT(Notes(), ElementsAre("all"));
}

TEST_F(SchedulerTest, StepsSayWhatTheyAreAndTakeTheirFlagsAlong) {
    const auto note = [](bool first, bool second) { Note(std::to_string(first) + std::to_string(second)); };
    const auto noteOne = [](bool flag) { Note(std::to_string(flag)); };
    AppSchedulerUnit both(note, true, false, 0, "both"), one(noteOne, true, 0, "one");
    both.Start();
    one.Start();
    // Each flag reaches the function in its own position: true and false give "10".
    EXPECT_THAT(Notes(), ElementsAre("10", "1"));
    EXPECT_EQ(both.Description(), "AppSchedulerUnit - both");
    EXPECT_EQ(AppSchedulerUnitCondition({}, {}, 0, "door").Description(), "AppSchedulerUnitCondition - door");
}

TEST_F(SchedulerTest, EndsEarlyWhenAStepSaysSo) {
    using State = AppSchedulerUnitBase::State;
    // Fail hands the step to the closing callback, while Break ends the run without calling it. In
    // both cases the step behind is not started.
    const std::pair<State, std::vector<std::string>> cases[] = {{State::Fail, {"ending failed"}}, {State::Break, {}}};
    for (const auto& [state, notes] : cases) {
        MonoScheduler* scheduler = Scheduler();
        scheduler->RegisterScheduler(std::make_shared<Ending>(state));
        scheduler->RegisterScheduler(Step("never"));
        Run(scheduler);
        Frames(3);
        EXPECT_EQ(Notes(), notes);
    }
    Run(Scheduler());  // nothing to do is done at once
    EXPECT_THAT(Notes(), ElementsAre("all"));
}

TEST_F(SchedulerTest, AStepThatThrowsHasFailed) {
    const Log::Capture log;
    for (const bool isLater : {false, true}) {
        MonoScheduler* scheduler = Scheduler();
        const auto fail = [] { throw std::runtime_error("no way"); };
        // The later case throws from its condition: left falls from 2 to 1 and 0, which answer
        // false, and the third question throws.
        if (isLater)
            scheduler->RegisterScheduler(std::make_shared<AppSchedulerUnitCondition>(
                [] {}, [left = 2]() mutable { return --left < 0 ? throw std::runtime_error("no way") : false; }, 0.0f,
                "late"));
        else
            scheduler->RegisterScheduler(std::make_shared<AppSchedulerUnit>(fail, 0.0f, "early"));
        scheduler->RegisterScheduler(Step("never"));
        Run(scheduler);
        Frames(3);
        EXPECT_THAT(Notes(), ElementsAre(isLater ? "late failed" : "early failed"));
    }
    EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("no way"), HasSubstr("no way")));
}

TEST_F(SchedulerTest, StartedAnewTheRunBeforeEnds) {
    MonoScheduler* host = Scheduler();
    AppScheduler scheduler;
    const auto start = [&](std::string name, AppSchedulerUnits units) {
        // The new list takes the place of the old one even while a run is going on, which is what
        // this test puts to the proof.
        scheduler.SetMember(std::move(units));
        scheduler.Start(*host, {}, {}, [name](const AppSchedulerUnitBase*) { Note(name); });
    };
    start("first", {Step("a"), Step("b"), Step("c"), Step("d")});
    Frames();
    // The first run has done two steps and the new list has one, so a position kept from the old
    // run would lie past its end. The closing callback of "first" is not called.
    start("second", {Step("e")});  // shorter than what has been done of the first
    Frames(4);
    EXPECT_THAT(Notes(), ElementsAre("a", "b", "e", "second"));

    // By one of its own steps, be it the first, and by its end.
    const auto again = [&](const char* name) {
        // The step replaces the list that it is itself part of, while it is still running.
        return std::make_shared<AppSchedulerUnit>([&, name] { start(name, {Step("f")}); });
    };
    start("third", {again("fourth"), Step("never")});
    Frames(4);
    // Here the restart comes from the second step, so the run before has already moved on by one.
    start("fifth", {Step("g"), again("sixth"), Step("never")});
    Frames(4);
    scheduler.SetMember({Step("h")});
    // A restart from the closing callback: "seventh" begins after "h" is done, and its own end is
    // still reported.
    scheduler.Start(*host, {}, {}, [&](const AppSchedulerUnitBase*) { start("seventh", {Step("i")}); });
    Frames(4);
    EXPECT_THAT(Notes(), ElementsAre("f", "fourth", "g", "f", "sixth", "h", "i", "seventh"));
}

TEST_F(SchedulerTest, GoesOnThroughASceneChangeAndMayBeFollowedByAnother) {
    AppSchedulerController::Load({Step("a"), Step("b")}, [] {
        // The load already counts as over when its callback runs, which is why the callback may
        // begin the next one.
        EXPECT_FALSE(AppSchedulerController::IsLoading());
        AppSchedulerController::Load({Step("c")}, [] { Note("end"); });
    });
    // The scene goes away while steps are still waiting; "b" must come all the same.
    Scenes::Replace("Second");
    Frames(2);
    EXPECT_TRUE(AppSchedulerController::IsLoading());
    Frames(2);
    EXPECT_FALSE(AppSchedulerController::IsLoading());
    EXPECT_THAT(Notes(), ElementsAre("a", "b", "c", "end"));
}
