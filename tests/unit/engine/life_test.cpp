/*
 * Pins down when the hooks of components run, and what happens when a hook itself changes the
 * tree. Most tests build objects with a Diary, which notes each hook under its owner's name, then
 * compare the notes with an exact order. Notes() empties the record as it returns it, so each
 * check sees just what came since the last one. Frames() plays one frame unless told a number.
 * AddAsleep builds objects whose hooks wait until Wake is called on the root.
 */
#include <thread>

#include "engine/log.h"
#include "world_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
class Life : public WorldTest {};

TEST_F(Life, ACreatingCallRunsOnCreateAndTheNextFrameOnStart) {
    SceneObject* object = SceneObject::Create("a");
    object->Add<Diary>();
    EXPECT_THAT(Notes(), ElementsAre("a create", "a enable"));
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("a start"));
    // Start comes once in a life: switching off and on brings disable and enable, and the frame
    // after it adds no second start.
    object->SetActive(false);
    object->SetActive(true);
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("a disable", "a enable"));
    object->DestroyNow();
    EXPECT_THAT(Notes(), ElementsAre("a disable", "a destroy"));
}

TEST_F(Life, ATreeComesToLifeInHierarchyOrderOnceItsBuilderIsDone) {
    Diary* a = AddAsleep("a");
    Diary* b = AddAsleep("b", a->Owner());
    AddAsleep("c", b->Owner());
    AddAsleep("hidden", a->Owner())->Owner()->SetActive(false);
    AddAsleep("d", a->Owner());
    EXPECT_THAT(Notes(), IsEmpty());
    // Waking goes through the tree twice, first to create and then to enable, so an enable hook
    // finds the whole active tree created. An inactive object is left out of both rounds and gets
    // its create when it is first switched on.
    a->Owner()->Wake();
    EXPECT_THAT(Notes(), ElementsAre("a create", "b create", "c create", "d create",  //
                                     "a enable", "b enable", "c enable", "d enable"));
    a->Owner()->Find("hidden")->SetActive(true);
    EXPECT_THAT(Notes(), ElementsAre("hidden create", "hidden enable"));
    a->Owner()->SetActive(false);
    EXPECT_THAT(Notes(), ElementsAre("a disable", "b disable", "c disable", "hidden disable", "d disable"));
}

TEST_F(Life, WhoeverIsReachedBeforeItsTurnIsCreatedFirst) {
    Diary* a = AddAsleep("a");
    Diary* b = AddAsleep("b", a->Owner());
    Diary* c = AddAsleep("c", a->Owner());
    Diary* d = AddAsleep("d", a->Owner());
    Diary* off = AddAsleep("off", a->Owner());
    off->Owner()->SetActive(false);
    // Runs while only a has been created. Using c through its reference and searching on d each
    // bring that object's create forward, which is why b, though earlier in the hierarchy, comes
    // after them. The inactive one may be used as well, but gets no create from it. The enabling
    // round still follows the hierarchy.
    a->whenCreated = [&, c = Ref(c), off = Ref(off)] {
        EXPECT_TRUE(c);                      // asking whether it is there does not reach it
        EXPECT_EQ(c->Owner()->Name(), "c");  // by reference
        d->Owner()->Get<Diary>();            // by search
        EXPECT_EQ(off->Owner()->Name(), "off");
    };
    // Here a is still inside its own create, so reaching it again must neither create it twice nor
    // go round for ever.
    c->whenCreated = [&, a = Ref(a)] { a->Owner(); };  // a circle ends where it began
    a->Owner()->Wake();
    EXPECT_THAT(Notes(), ElementsAre("a create", "c create", "d create", "b create",  //
                                     "a enable", "b enable", "c enable", "d enable"));
    // A search in the children counts the object itself: b has none below it and still finds one.
    EXPECT_EQ(b->Owner()->GetAllInChildren<Diary>().size(), 1u);
}

TEST_F(Life, HooksMaySwitchMoveAndDestroyAnything) {
    Diary* a = AddAsleep("a");
    Diary* selfish = AddAsleep("selfish", a->Owner());
    AddAsleep("below", selfish->Owner());
    Diary* victim = AddAsleep("victim", a->Owner());
    Diary* moved = AddAsleep("moved", a->Owner());
    AddAsleep("last", a->Owner());
    // Switching its owner off inside its own enable means that the child below is never enabled,
    // and so gets no disable later.
    selfish->whenEnabled = [=] { selfish->Owner()->SetActive(false); };
    // Changes the tree while the enabling round is under way. The victim is destroyed before its
    // turn, so it has a destroy without enable or disable. The moved one becomes the first root,
    // yet is still enabled exactly once, in its old place in the round.
    a->whenEnabled = [=] {
        victim->Owner()->DestroyNow();
        moved->Owner()->SetParent(nullptr);
        moved->Owner()->SetSiblingIndex(0);
    };
    a->Owner()->Wake();
    EXPECT_THAT(Notes(), ElementsAre("a create", "selfish create", "below create", "victim create", "moved create",
                                     "last create",                                   //
                                     "a enable", "victim destroy", "selfish enable",  //
                                     "selfish disable", "moved enable", "last enable"));
    // Destroys the tree while it is being switched off. Last has not had its disable by then, so
    // it gets it just before its destroy, while selfish and below, already off, get a destroy
    // alone.
    a->whenDisabled = [=] { a->Owner()->DestroyNow(); };
    Ref<Diary> remembered = a;
    a->Owner()->SetActive(false);
    EXPECT_FALSE(remembered);
    EXPECT_THAT(Notes(), ElementsAre("a disable", "a destroy", "selfish destroy", "below destroy", "last disable",
                                     "last destroy"));
    Frames();
    // The one root left is the object that moved out before its old parent went.
    EXPECT_EQ(Scenes::Active().Roots().size(), 1u);
}

TEST_F(Life, ARescuedChildOutlivesItsParent) {
    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* child = SceneObject::Create("child", parent);
    // Disable reaches the whole tree before the first destroy, so a child can still move out in
    // that hook. As a root it is no longer held down by its parent, and is enabled again instead
    // of destroyed.
    child->Add<Diary>()->whenDisabled = [=] { child->SetParent(nullptr); };
    // Drops the notes of creating and enabling, so that the check below starts with the
    // destruction.
    Notes();
    parent->DestroyNow();
    EXPECT_TRUE(child->IsActive());
    EXPECT_THAT(Notes(), ElementsAre("child disable", "child enable"));
}

TEST_F(Life, NobodyIsMovedBelowWhatIsBeingDestroyed) {
    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* below = SceneObject::Create("below", parent);
    SceneObject* guest = SceneObject::Create("guest");
    guest->Add<Diary>();
    // Tries it at both stages, from the disable hook of the parent and from the destroy hook of
    // the child. Each attempt logs one error and leaves the guest an active root; otherwise it
    // would hang below something that is about to go.
    parent->Add<Diary>()->whenDisabled = [=] { guest->SetParent(parent); };
    below->Add<Diary>()->whenDestroyed = [=] { guest->SetParent(below); };
    Notes();
    const Log::Capture log;
    parent->DestroyNow();
    EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("cannot be moved"), HasSubstr("cannot be moved")));
    EXPECT_TRUE(guest->IsActive());
    guest->DestroyNow();
    EXPECT_THAT(Notes(), ElementsAre("parent disable", "below disable", "parent destroy", "below destroy",
                                     "guest disable", "guest destroy"));
}

TEST_F(Life, ReferencesReadAbsentAtOnceAndThrowWhenUsed) {
    Ref<SceneObject> object = SceneObject::Create("a");
    const Ref<Diary> diary = object->Add<Diary>();
    const int32_t id = diary.Id();
    // During the destroy hook the reference still reads as present, so a component can use itself
    // while it cleans up. Only after DestroyNow has returned is it checked as absent.
    diary->whenDestroyed = [&] { EXPECT_TRUE(diary); };
    object->DestroyNow();
    EXPECT_FALSE(object);
    EXPECT_FALSE(diary);
    EXPECT_EQ(diary, nullptr);
    Frames();
    Ref<SceneObject> next = SceneObject::Create("next");  // may lie where the old one lay
    // A reference goes by its id, not by the address: even if the new object lies in the same
    // memory, the old reference stays absent. The id can still be read afterwards, while using the
    // reference throws.
    EXPECT_FALSE(object);
    EXPECT_NE(next.Id(), object.Id());
    EXPECT_EQ(diary.Id(), id);
    EXPECT_THROW(diary->Owner(), AbsentReference);
}

TEST_F(Life, ACallForAThingComesAsLongAsItIsThere) {
    Diary* diary = AddAsleep("diary");
    std::string told;
    // The wrapped call destroys its own target, so it works once: "shells 3" is told, and "pearls
    // 4" finds nobody and does nothing.
    const auto tell = WhileThere(diary, [&](const std::string& what, int count) {
        told += what + std::to_string(count);
        diary->Owner()->DestroyNow();
    });
    // A method can be wrapped as well, and is then called on the diary. Wrapping does not count as
    // reaching it: the notes stay empty until Wake.
    const std::function<void(bool)> enable = WhileThere(diary, &Diary::SetEnabled);
    EXPECT_THAT(Notes(), IsEmpty());
    diary->Owner()->Wake();
    enable(false);
    EXPECT_THAT(Notes(), ElementsAre("diary create", "diary enable", "diary disable"));
    // By now the diary is disabled, so its destruction notes no second disable.
    tell("shells ", 3);
    tell("pearls ", 4);
    enable(true);
    EXPECT_EQ(told, "shells 3");
    EXPECT_THAT(Notes(), ElementsAre("diary destroy"));
}

TEST_F(Life, DestructionComesWhenItWasOrdered) {
    Ref<SceneObject> atEnd = SceneObject::Create("atEnd");
    Ref<SceneObject> later = SceneObject::Create("later");
    // Without a delay the object outlives the call and goes with the next frame. With 0.1 seconds
    // it is still there after two frames and gone after the third.
    atEnd->Destroy();
    later->Destroy(0.1f);
    EXPECT_TRUE(atEnd);
    Frames();
    EXPECT_FALSE(atEnd);
    Frames(1);
    EXPECT_TRUE(later);
    Frames(1);
    EXPECT_FALSE(later);
}

TEST_F(Life, AComponentAloneCanBeDisabledAndRemoved) {
    SceneObject* object = SceneObject::Create("a");
    Diary* diary = object->Add<Diary>();
    // Disabled before its first frame, the component misses its start there. The start is only put
    // off, and comes in the first frame after it is enabled again.
    diary->SetEnabled(false);
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("a create", "a enable", "a disable"));
    diary->SetEnabled(true);
    Frames();
    // Removing it once more from inside its own removal must not lead to a second disable or
    // destroy.
    diary->whenDestroyed = [=] { object->Remove(diary); };
    object->Remove(diary);
    EXPECT_THAT(Notes(), ElementsAre("a enable", "a start", "a disable", "a destroy"));
    EXPECT_EQ(object->Get<Diary>(), nullptr);
}

TEST_F(Life, WhatAHookThrowsIsLoggedWithItsPlaceAndTheFrameGoesOn) {
    class Clumsy : public Component {
        void OnFrame() override { throw std::runtime_error("dropped the can"); }
    };
    class Counter : public Component {
    public:
        int frames = 0;
        void OnFrame() override { ++frames; }
    };
    SceneObject* bed = SceneObject::Create("Bed", SceneObject::Create("Garden"));
    bed->Add<Clumsy>();
    // Sits on the same object as Clumsy and was added after it, so a count of 1 shows that an
    // exception ends only the hook that threw it, not the round of hooks.
    const Counter* counter = bed->Add<Counter>();
    const Log::Capture log;
    Frames();
    EXPECT_EQ(counter->frames, 1);
    // The message is built from the hook, the type of the component, the path from the root down
    // to its owner, and the text of the exception.
    EXPECT_THAT(log.Errors(), ElementsAre("OnFrame of Clumsy on Garden/Bed: dropped the can"));
}

TEST_F(Life, AFrameKeepsItsOrder) {
    class Worker : public Component {
    public:
        void OnStart() override { Note("start"); }
        void OnFixedStep() override { Note("fixed"); }
        void OnFrame() override { Note("frame"); }
        void OnLateFrame() override { Note("late"); }
        Routine Poll() {
            co_await NextFrame{};
            Note("routine");
            co_await EndOfFrame{};
            Note("end");
        }
    };
    Worker* worker = SceneObject::Create("worker")->Add<Worker>();
    worker->StartRoutine(worker->Poll());
    // A delay of 0 does not mean at once: the call waits for its turn in the frame, after the
    // frame hooks and before waiting routines go on.
    worker->CallLater("call", 0, [] { Note("call"); });
    Frames();
    EXPECT_THAT(Notes(), ElementsAre("start", "fixed", "frame", "call", "routine", "late", "end"));
}

TEST_F(Life, WhatIsCreatedInAFrameStartsBeforeItsFirstUpdate) {
    class Child : public Component {
    public:
        int prepared = 0;
        void OnStart() override { Note("start " + std::to_string(prepared)); }
        void OnFrame() override { Note("frame"); }
        void OnLateFrame() override { Note("late"); }
    };
    class Mother : public Component {
        void OnFrame() override {
            // The value is set after Add has returned, and the start still sees it, because it
            // runs later in the same frame. The child has missed this frame's round of OnFrame, so
            // its first one comes in the second frame, but it already takes part in the late
            // round.
            if (!Owner()->Get<Child>()) Owner()->Add<Child>()->prepared = 5;
        }
    };
    SceneObject::Create("mother")->Add<Mother>();
    Frames(2);
    EXPECT_THAT(Notes(), ElementsAre("start 5", "late", "frame", "late"));
}

TEST_F(Life, AFrameIsOneMomentOnTheClockThatPlayersHave) {
    Time::UsePlayersClock();
    std::vector<double> moments;
    // Sleeps after each look, so that a clock running on within the frame would show a difference
    // between the start hook and the end of the frame.
    const auto look = [&] {
        moments.push_back(Time::Running());
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    Diary* diary = SceneObject::Create("watch")->Add<Diary>();
    diary->whenStarted = look;
    diary->StartRoutine([=]() -> Routine {
        co_await EndOfFrame{};
        look();
    });
    look();
    Frames();
    look();
    // In order: before the frame, in the start hook, at the end of the frame, and after it. The
    // two in the middle must be equal to the last digit.
    ASSERT_EQ(moments.size(), 4u);
    EXPECT_LT(moments[0], moments[1]);
    EXPECT_EQ(moments[1], moments[2]);
    EXPECT_LT(moments[2], moments[3]) << "what happens between two frames happens later";
    // The 600 seconds away are added to the clock at once, with no frame in between.
    World::Pause(false, 600);
    EXPECT_GT(Time::Running(), moments[3] + 600);
}

TEST_F(Life, AfterASleepTheFocusEventKnowsTheTimeAndTheFrameIsShort) {
    class Watch : public Component {
    public:
        double left = 0, away = 0;
        int seconds = 0;
        void OnPause(bool asleep) override {
            // Taken when falling asleep. OnFocus subtracts it before any frame has been played, so
            // waking must already have moved the clock on by the 600 seconds.
            if (asleep) left = Time::Running();
        }
        void OnFocus(bool gained) override {
            if (gained) away = Time::Running() - left;
        }
        Routine Count() {
            while (true) {
                co_await Seconds{1};
                ++seconds;
            }
        }
    };
    Watch* watch = SceneObject::Create("watch")->Add<Watch>();
    watch->StartRoutine(watch->Count());
    Frames(29);
    World::Focus(false);
    World::Pause(true);
    World::Pause(false, 600);
    World::Focus(true);
    EXPECT_NEAR(watch->away, 600, 1e-6);
    // The frame claims to have lasted 600 seconds but is cut to Time::FrameLimit. The routine,
    // which waits a second at a time, therefore counts one second and not hundreds.
    Frames(1, 600);  // as measured by somebody who was asleep, too
    EXPECT_EQ(watch->seconds, 1);
    EXPECT_FLOAT_EQ(Time::UnscaledDelta(), Time::FrameLimit);
}
}  // namespace
