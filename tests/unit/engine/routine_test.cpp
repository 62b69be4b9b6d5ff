/*
 * Checks routines and delayed calls by the notes they leave. Frames moves the world on, by a
 * thirtieth of a second unless told otherwise, and Notes hands over what was noted since it was
 * last asked, so an expectation covers just the stretch before it. A routine belongs to the
 * component that started it, and its locals live in its frame, which lets a destructor show when
 * that is freed.
 */
#include "engine/routine.h"

#include "engine/log.h"
#include "world_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
class RoutineTest : public WorldTest {
protected:
    class Host : public Component {};

    void SetUp() override {
        WorldTest::SetUp();
        m_host = SceneObject::Create("host")->Add<Host>();
    }

    // Notes that a routine's frame was freed with all it held.
    struct Farewells {
        ~Farewells() { Note("freed"); }
    };

    Host* m_host = nullptr;
};

TEST_F(RoutineTest, RunsToItsFirstWaitAtOnceAndEndsWithItsLastStep) {
    const RoutineHandle handle = m_host->StartRoutine([]() -> Routine {
        Note("one");
        co_await NextFrame{};
        Note("two");
    });
    EXPECT_THAT(Notes(), ElementsAre("one"));
    EXPECT_TRUE(handle.IsRunning());
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("two"));
    EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, StartedWithinAFrameItWaitsForTheNextOne) {
    class Starter : public Component {
        void OnStart() override {
            StartRoutine([]() -> Routine {
                // The part up to the wait runs within OnStart. Were the routine resumed later in
                // the same frame, the difference would be 0.
                const int64_t frame = Time::Frame();
                co_await NextFrame{};
                Note(std::to_string(Time::Frame() - frame));
            });
        }
    };
    m_host->Owner()->Add<Starter>();
    Frames(2);
    EXPECT_THAT(Notes(), ElementsAre("1"));
}

TEST_F(RoutineTest, SecondsKeepTheirAverageRateAtAnyFrameRate) {
    // A wait has to begin where the last one was due, not at the frame that noticed it. Otherwise
    // 24 frames a second would give one step per frame, 240 in ten seconds instead of 300. At 10
    // frames a second three steps fall into one frame.
    for (const int rate : {10, 24, 30, 60, 144}) {
        int steps = 0;
        RoutineHandle handle = m_host->StartRoutine([&steps]() -> Routine {
            while (true) {
                co_await Seconds{1 / 30.0f};
                ++steps;
            }
        });
        Frames(rate * 10, 1.0 / rate);
        EXPECT_NEAR(steps, 300, 1) << rate;
        // The routine refers to steps, which goes at the end of this round.
        handle.Stop();
    }
}

TEST_F(RoutineTest, SwitchingOffOrDestroyingTheHostStopsIt) {
    const auto wait = []() -> Routine {
        const Farewells farewells;
        co_await Seconds{1};
        Note("never");
    };
    m_host->StartRoutine(wait);
    // Disabling the component alone leaves the routine waiting; switching its object off is what
    // frees it. While the object is off, a new start yields an empty handle.
    m_host->SetEnabled(false);
    EXPECT_THAT(Notes(), IsEmpty());
    m_host->Owner()->SetActive(false);
    EXPECT_THAT(Notes(), ElementsAre("freed"));
    EXPECT_FALSE(m_host->StartRoutine(wait));
    m_host->Owner()->SetActive(true);
    m_host->StartRoutine(wait);
    m_host->Owner()->DestroyNow();
    EXPECT_THAT(Notes(), ElementsAre("freed"));
    EXPECT_FALSE(m_host->StartRoutine(wait));
    // Two seconds, twice what the routines would have waited.
    Frames(60);
    EXPECT_THAT(Notes(), IsEmpty());
}

TEST_F(RoutineTest, StartingOneWhileBeingSwitchedOffIsHarmless) {
    Diary* diary = m_host->Owner()->Add<Diary>();
    // Both hooks run in the middle of the change. A routine begun there would belong to a host on
    // its way out, so the start has to be refused.
    diary->whenDisabled =
        diary->whenDestroyed = [=] { EXPECT_FALSE(diary->StartRoutine([]() -> Routine { co_await NextFrame{}; })); };
    m_host->Owner()->SetActive(false);
    m_host->Owner()->DestroyNow();
    Frames(2);
}

TEST_F(RoutineTest, MayDestroyItsOwnHostOrStopItself) {
    m_host->StartRoutine([this]() -> Routine {
        const Farewells farewells;
        co_await NextFrame{};
        // The running routine must not be freed under its own feet. It goes on to its next wait
        // and is freed there, so "still here" comes before "freed".
        m_host->Owner()->DestroyNow();
        Note("still here");
        co_await NextFrame{};
        Note("never");
    });
    Host* other = SceneObject::Create("other")->Add<Host>();
    other->StartRoutine([=]() -> Routine {
        // The condition is asked at once and then in later frames. It answers false at first so
        // that the stop comes from within a later check. The true it then returns must not wake
        // the stopped routine.
        co_await Until{[=, frame = Time::Frame()] {
            if (Time::Frame() == frame) return false;
            other->StopRoutines();
            return true;
        }};
        Note("never");
    });
    Frames(3);
    EXPECT_THAT(Notes(), ElementsAre("still here", "freed"));
}

TEST_F(RoutineTest, AnAwaitedOneDiesWithItsWaiterAndAStartedOneDoesNot) {
    Host* elsewhere = SceneObject::Create("elsewhere")->Add<Host>();
    // The name is passed by value, since the routine goes on after the call, when a string passed
    // by reference could be gone.
    const auto step = [](std::string name) -> Routine {
        const Farewells farewells;
        co_await Seconds{0.1f};
        Note(name);
    };
    // A routine awaited directly is part of its waiter and is freed with it. One that went through
    // StartRoutine has its own host and is merely watched, so it finishes after its waiter is
    // stopped.
    RoutineHandle owner = m_host->StartRoutine([=]() -> Routine { co_await step("owned"); });
    RoutineHandle waiter = m_host->StartRoutine([=]() -> Routine {
        co_await elsewhere->StartRoutine(step("started"));
        Note("never");
    });
    owner.Stop();
    EXPECT_THAT(Notes(), ElementsAre("freed"));
    waiter.Stop();
    Frames(5);
    EXPECT_THAT(Notes(), ElementsAre("started", "freed"));
}

TEST_F(RoutineTest, TheEndOfAStartedOneWakesItsWaiterInTheSameFrame) {
    m_host->StartRoutine([this]() -> Routine {
        co_await m_host->StartRoutine([]() -> Routine { co_await NextFrame{}; });
        Note("ended");
        RoutineHandle stopped = m_host->StartRoutine([]() -> Routine { co_await Seconds{100}; });
        // A delay of 0 still means the next frame. By then the routine is waiting for the very one
        // that this call stops.
        m_host->CallLater("stop", 0, [stopped]() mutable { stopped.Stop(); });
        co_await stopped;
        Note("stopped");
    });
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("ended"));
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("stopped"));
}

TEST_F(RoutineTest, WhoWaitedForAStoppedOneGoesOnFromThatMoment) {
    RoutineHandle endless = m_host->StartRoutine([]() -> Routine { co_await Seconds{100}; });
    m_host->StartRoutine([=]() -> Routine {
        co_await endless;
        co_await Seconds{1};
        Note("a second later");
    });
    // Two seconds pass before the stop. The wait for one second must count from there: after 29
    // frames it is not over, after 31 it is.
    Frames(60);
    endless.Stop();
    Frames(29);
    EXPECT_THAT(Notes(), IsEmpty());
    Frames(2);
    EXPECT_THAT(Notes(), ElementsAre("a second later"));
}

// Routines that wait for different things, are stopped by one another and start others, in the order of their waits.
TEST_F(RoutineTest, KeepTheirOrderWhateverHappensInBetween) {
    std::vector<RoutineHandle> all;
    for (int i = 0; i < 6; ++i)
        all.push_back(m_host->StartRoutine([&all, i, this]() -> Routine {
            co_await NextFrame{};
            Note(std::to_string(i));
            // Number 3 is due later in this same frame and must not have its turn any more.
            if (i == 1) all[3].Stop();
            if (i == 2)
                m_host->StartRoutine([]() -> Routine {
                    Note("started");
                    co_await NextFrame{};
                    Note("new");
                });
            // A condition that holds at once costs no frame, so the odd routines keep step with
            // the even ones.
            if (i % 2) co_await Until{[] { return true; }};
            bool isAsked = false;
            co_await Until{[&] { return std::exchange(isAsked, true); }};
            Note(std::to_string(i) + "!");
        }));
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("0", "1", "2", "started", "4", "5"));
    Frames();
    // "new" precedes "2!" because the started routine reached its wait before number 2, which had
    // started it, reached its own.
    EXPECT_THAT(Notes(), ElementsAre("0!", "1!", "new", "2!", "4!", "5!"));
}

// Calls itself once per stage and adds one on the way back, so Grow(12) is 12. Starting from 5000
// it waits a frame at 5000, 4900 and so on down to 100, 50 in all, and then throws at 13.
RoutineOf<int> Grow(int stages) {
    if (stages == 0) co_return 0;
    if (stages == 13) throw std::runtime_error("a bad omen");
    if (stages % 100 == 0) co_await NextFrame{};
    co_return co_await Grow(stages - 1) + 1;
}

TEST_F(RoutineTest, ValuesAndExceptionsPassToTheWaiterHoweverDeep) {
    const Log::Capture log;
    m_host->StartRoutine([]() -> Routine {
        try {
            // The exception climbs through nearly 5000 waiting routines to this one. Such a depth
            // would strain the stack if each resumption were nested in the one before.
            co_await Grow(5000);
        } catch (const std::exception& error) {
            Note(error.what());
        }
        Note(std::to_string(co_await Grow(12)));
        // An exception that leaves the outermost routine goes to the log with the names of
        // component and object, and the world runs on.
        co_await Until{[]() -> bool { throw std::runtime_error("nobody catches"); }};
    });
    Frames(51);
    EXPECT_THAT(Notes(), ElementsAre("a bad omen", "12"));
    EXPECT_THAT(log.Errors(), ElementsAre("a routine of Host on host: nobody catches"));
}

class DelayedCalls : public RoutineTest {};

TEST_F(DelayedCalls, SurviveDeactivationAndDieWithTheirComponent) {
    m_host->CallLater("unlock", 0.1f, [] { Note("unlock"); });
    m_host->CallLater("again", 0.05f, [] { Note("again"); }, 0.1f);
    // This would end a routine, but calls keep running.
    m_host->Owner()->SetActive(false);
    EXPECT_TRUE(m_host->IsCalling("unlock"));
    Frames(5);
    // Five frames are 0.167 seconds. "again" is due at 0.05 and 0.15, "unlock" at 0.1 between
    // them.
    EXPECT_THAT(Notes(), ElementsAre("again", "unlock", "again"));
    EXPECT_FALSE(m_host->IsCalling("unlock"));
    EXPECT_TRUE(m_host->IsCalling("again"));
    m_host->Owner()->DestroyNow();
    Frames(10);
    EXPECT_THAT(Notes(), IsEmpty());
}

TEST_F(DelayedCalls, MayCancelThemselvesOrDestroyTheirOwner) {
    int left = 3;
    m_host->CallLater(
        "countdown", 0.1f,
        [this, &left, alive = std::make_shared<int>(1)] {
            // The call cancels itself and then still reads alive, which the lambda owns. It must
            // therefore be kept until it returns. The notes are 2 + 1, 1 + 1 and 0 + 1.
            if (--left == 0) m_host->CancelCall("countdown");
            Note(std::to_string(left + *alive));
        },
        0.1f);
    Frames(30);
    EXPECT_THAT(Notes(), ElementsAre("3", "2", "1"));
    m_host->CallLater("end", 0.1f, [this] { m_host->Owner()->DestroyNow(); }, 0.1f);
    // Due at the same moment as "end", which comes first and takes the owner away.
    m_host->CallLater("never", 0.1f, [] { Note("never"); });
    Frames(30);
    EXPECT_THAT(Notes(), IsEmpty());
}
}  // namespace
