/*
 * Gives people things to do through CharacterBehaviorUnit and lets the ticks carry them out. A
 * thing waits in its AI's queue, begins in one tick and is updated in those after it until it
 * reports its end; an AI with an empty queue chooses something by BehaviorSetting. The tests read
 * the order of events from Notes, which is emptied by reading, and count ticks to check durations.
 * The later ones let several people meet: waypoints, feeding, pairs of host and guest, and the
 * manager's list of everybody.
 */
#include "actors/character_ai.h"
#include "actors/npc_ai.h"
#include "actors/path_finder_manager.h"
#include "actors_test.h"
#include "engine/picture/camera.h"

namespace {
using testing::AllOf;
using testing::Each;
using testing::ElementsAre;
using testing::Ge;
using testing::IsEmpty;
using testing::Le;
using Unit = CharacterBehaviorUnit;

class CharacterBehavior : public ActorsTest {
protected:
    // Notes its begin, and each tick until it has lasted that many.
    static void Do(CharacterBaseAI* ai, const std::string& name, bool priority = false, int ticks = 1) {
        Unit::OnCustomAction(
            ai, [name] { Note(name); },
            [name, ticks](float) mutable {
                // Counts down its own copy: with 2 the second update is the last. It must start at
                // 1 or more, as a 0 would be stepped over.
                Note(name + "…");
                return --ticks == 0;
            },
            priority);
    }
};

TEST_F(CharacterBehavior, OneThingComesAfterAnother) {
    auto* ai = Actor("Ann");
    Do(ai, "now", false, 2);
    Ticks();
    Do(ai, "last");
    Do(ai, "second", true);
    // Priority puts a thing at the head of the queue, so of two such things the later one comes
    // first.
    Do(ai, "first", true);
    // Beginning takes a tick of its own: "now" began in the tick before, two ticks update it, and
    // the third begins "first".
    Ticks(3);
    EXPECT_THAT(Notes(), ElementsAre("now", "now…", "now…", "first"));
    // False drops only what is being done, so "first" gets no update and "second" follows. True,
    // below, empties the queue too, and "last" never comes.
    ai->ResetDoingNow(false);
    Ticks();
    EXPECT_THAT(Notes(), ElementsAre("second"));
    ai->ResetDoingNow(true);
    EXPECT_TRUE(ai->DoNothing());
    Ticks(2);
    EXPECT_THAT(Notes(), IsEmpty());
}

TEST_F(CharacterBehavior, NothingGoesOnDuringAPause) {
    auto* ai = Actor("Ann");
    Do(ai, "now", false, 2);
    Ticks(2);
    ai->SetPause(true);
    EXPECT_FALSE(ai->Interactable());
    // The pause falls between the two updates of "now". The second one must neither come during it
    // nor be lost.
    Ticks(5);
    EXPECT_THAT(Notes(), ElementsAre("now", "now…"));
    ai->SetPause(false);
    Ticks();
    EXPECT_THAT(Notes(), ElementsAre("now…"));
}

TEST_F(CharacterBehavior, WhatIsDoneMayDropItselfAndBeginAnew) {
    auto* ai = Actor("Ann");
    Unit::OnCustomAction(
        ai, {},
        [ai, name = std::string("a name that is too long to be kept in place")](float) {
            // Drops the very thing whose function is running. The function and the name it holds
            // must outlive this call, since the name is used on the next line. The true that it
            // returns must not end the new thing either: after the two ticks of this one, two more
            // bring its begin and its update, hence two notes.
            ai->ResetDoingNow(true);
            Do(ai, name);
            return true;
        },
        false);
    Ticks(4);
    EXPECT_EQ(Notes().size(), 2u);
}

TEST_F(CharacterBehavior, NobodyStandsOnTheSpotWhenTheClockIsSetBack) {
    auto* ai = Actor("Ann");
    Unit::OnIdle(ai, 20, State::Jump1, false);
    Unit::OnWalk(ai, State::Idle, {2, 0.5f, 0}, 2, {}, {}, false);
    Ticks(5);
    // A wait that compares with a fixed moment on the clock would now take an hour longer. The
    // idle and the delayed walk behind it must still be over in less than 200 ticks.
    SetNow(Now().AddHours(-1));
    EXPECT_LT(TicksUntil([&] { return ai->DoNothing(); }), 200);
}

TEST_F(CharacterBehavior, AnIdleLastsATickLessThanItsClip) {
    auto* ai = Actor("Ann");
    Unit::OnIdle(ai, State::Jump1, false);
    Unit::OnIdle(ai, 0.5f, State::Jump1, false);
    Ticks();
    EXPECT_TRUE(Shows(ai, State::Jump1));
    // The clip of two seconds takes 60 ticks. The first has begun it, and it ends after 59 more,
    // before the clip has run out and Idle could show. With a time given, that time counts: 0.5
    // seconds are 15 ticks.
    EXPECT_EQ(TicksUntil([&] { return !ai->m_doingNow; }), 59);
    Ticks();
    EXPECT_EQ(TicksUntil([&] { return !ai->m_doingNow; }), 15);
}

// However late a frame comes, nothing else is shown between two things that follow each other.
TEST_F(CharacterBehavior, NothingFlashesUpBetweenTwoThings) {
    class Jumper : public CharacterBaseAI {
        void BehaviorSetting() override { Unit::OnIdle(this, State::Jump1, false); }
    };
    Actor<Jumper>("Ann")->m_owner->m_animation->m_stateNames.erase(State::Idle);  // showing it would be logged
    // Lets the first jump begin, so that errors from before it are not captured.
    Ticks(3);
    const Log::Capture log;
    for (int i = 0; i < 200; ++i) {
        // One frame of 0.1 seconds followed by three ticks: the clips move on by a large step
        // before the AI has a chance to react.
        Frames(1, 0.1);
        for (int tick = 0; tick < 3; ++tick) CharacterManager::Instance().OnUpdate(1 / 30.0f);
    }
    EXPECT_THAT(log.Errors(), IsEmpty());
}

TEST_F(CharacterBehavior, AWalkEndsWhereItWasToEnd) {
    auto* ai = Actor("Ann");
    ai->m_velocity = 2;
    Unit::OnWalk(ai, {4, 0, 0}, false);
    Ticks(16);
    EXPECT_TRUE(Shows(ai, State::Walk));
    // The first tick begins the walk and 15 move it: half a second at a speed of 2 is 1. The
    // remaining 3 take 1.5 seconds, or about 45 ticks.
    EXPECT_NEAR(PlaceOf(ai).x, 1, 0.1f);
    // Taken during the walk. The path may end a little beside the place asked for, but the walker
    // has to stop exactly at its last point.
    const glm::vec3 end = ai->m_navigation.back();
    EXPECT_NEAR(TicksUntil([&] { return !ai->m_doingNow; }), 45, 8);
    EXPECT_EQ(PlaceOf(ai), end);
    EXPECT_NEAR(end.x, 4, 0.5f);
    EXPECT_GT(ai->Owner()->Forward().x, 0.9f);
}

TEST_F(CharacterBehavior, SetsOffAfterADelay) {
    auto* ai = Actor("Ann");
    Unit::OnWalk(ai, State::Jump1, {1, 0, 0}, 1, [] { Note("prepared"); }, [] { Note("finished"); }, false);
    // One tick short of the delay of a second: the waiting state is shown and nobody has moved
    // yet, though the preparation is already done.
    Ticks(29);
    EXPECT_TRUE(Shows(ai, State::Jump1));
    EXPECT_EQ(PlaceOf(ai).x, 0);
    EXPECT_THAT(Notes(), ElementsAre("prepared"));
    TicksUntil([&] { return ai->DoNothing(); });
    EXPECT_THAT(Notes(), ElementsAre("finished"));
    EXPECT_NEAR(PlaceOf(ai).x, 1, 0.5f);
}

TEST_F(CharacterBehavior, WhoGoesToTheSamePlaceStandsBesideTheOthers) {
    const auto* point = SceneObject::Create("Point")->Add<PathPoint>();
    std::vector<glm::vec3> places;
    for (int i = 0; i < 4; ++i) {
        auto* guest = Actor("Guest" + std::to_string(i), {10, 0.5f, 0});
        // Each guest is put in place before the next one asks, so PlaceFor can take those who
        // stand there into account.
        guest->Owner()->SetPosition(point->PlaceFor(*guest));
        for (const glm::vec3& other : places) EXPECT_GT(glm::distance(PlaceOf(guest), other), 0.5f);
        places.push_back(PlaceOf(guest));
    }
}

TEST_F(CharacterBehavior, WalkersPassBesideEachOther) {
    const auto* ann = Actor("Ann", {-3, 0.5f, 0});
    const auto* bob = Actor("Bob", {3, 0.5f, 0});
    const auto figure = [](const CharacterBaseAI* ai) { return ai->m_owner->m_animation->Owner(); };
    Unit::OnWalk(ann->m_owner->AI(), PlaceOf(bob), true);
    Unit::OnWalk(bob->m_owner->AI(), PlaceOf(ann), true);
    float nearest = 9, nearestFigures = 9;
    // The distances are measured here because the condition is asked before every tick.
    TicksUntil([&] {
        nearest = std::min(nearest, glm::distance(PlaceOf(ann), PlaceOf(bob)));
        nearestFigures = std::min(nearestFigures, glm::distance(figure(ann)->Position(), figure(bob)->Position()));
        return ann->DoNothing() && bob->DoNothing();
    });
    EXPECT_LT(nearest, 0.1f) << "both keep to their way";
    // The bodies meet on the same line, and only the figures below them step aside. Afterwards
    // that offset has to go back to zero, or the figure would stay beside its body.
    EXPECT_GT(nearestFigures, 0.7f);
    Ticks(60);
    EXPECT_EQ(figure(ann)->LocalPosition(), glm::vec3(0));
}

TEST_F(CharacterBehavior, GoesFromWaypointToWaypointAndIdlesWithoutOne) {
    SceneObject* ways = SceneObject::Create("Ways");
    auto* manager = ways->Add<PathFinderManager>();
    std::vector<PathPoint*> points;
    for (int i = 0; i < 3; ++i) {
        points.push_back(SceneObject::Create("Point", ways)->Add<PathPoint>());
        points[i]->Owner()->SetPosition({i * 3 - 3, 0.5f, 0});
        manager->m_pathPoints.Set(points[i]->ID(), points[i]);
    }
    // The middle point leads to both ends: the first is locked and the last is of the type Child.
    // A helper has to take the locked one, a child the other.
    points[1]->m_link = {points[0]->ID(), points[2]->ID()};
    points[0]->m_lock = true;
    points[2]->m_type = PathPoint::PathType::Child;

    const auto goesTo = [&](CharacterBaseAI* ai) {
        // Walk is the only choice with a weight, so chance plays no part.
        ai->m_weightTable = {{CharacterBaseAI::BehaviorType::Walk, 1}};
        ai->m_owner->m_pathPointID = points[1]->ID();
        ai->BehaviorSetting();
        return PathFinderManager::Instance().GetPathPoint(ai->m_owner->m_pathPointID);
    };
    EXPECT_EQ(goesTo(Actor<NpcAI>("Snail")), points[0]);
    EXPECT_EQ(goesTo(Actor<ChildAI>("Dot")), points[2]);

    auto* lost = Actor<CharacterAI>("Ann");
    lost->m_weightTable = {{CharacterBaseAI::BehaviorType::Walk, 1}};
    // There is no point 7. The walk must turn into an idle and leave the ID as it was.
    lost->m_owner->m_pathPointID = 7;
    Ticks(2);
    EXPECT_TRUE(Shows(lost, State::Idle));
    EXPECT_EQ(lost->m_owner->m_pathPointID, 7);
}

TEST_F(CharacterBehavior, LooksAtTheCameraAndWavesAsLongAsItIsAsked) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->Add<Camera>();
    // The camera is on the side of -z while people begin by looking along +z, so a real turn is
    // needed.
    eye->SetPosition({0, 5, -10});
    eye->LookAt({0, 0, 0});
    auto* ai = Actor<CharacterAI>("Ann");
    ai->SetInteracting(true);
    Unit::OnLookAtMainCamera(ai, true, true);
    Ticks(2);
    EXPECT_TRUE(Shows(ai, State::Turn));
    EXPECT_LT(TicksUntil([&] { return Shows(ai, State::WigWag); }), 60);
    EXPECT_LT(ai->Owner()->Forward().z, -0.7f);
    // The wave lasts for its clip of two seconds, then the look at the camera goes on until the
    // interaction ends.
    EXPECT_NEAR(TicksUntil([&] { return Shows(ai, State::Focusing); }), 60, 1);
    Ticks(100);
    EXPECT_TRUE(Shows(ai, State::Focusing));
    ai->SetInteracting(false);
    Ticks();
    EXPECT_TRUE(ai->DoNothing());
}

TEST_F(CharacterBehavior, FeedsAHelperWhoDropsEverythingForIt) {
    auto* ai = Actor<CharacterAI>("Ann");
    auto* helper = Actor<NpcAI>("Snail", {0, 0.5f, -3});
    // Would keep the helper busy for over half a minute, far longer than the test waits for the
    // feeding.
    Do(helper, "own business", false, 1000);
    Unit::OnInteractionNPC(ai, helper->m_owner.Get(), false, [] { Note("fed"); }, [] { Note("over"); });
    Ticks(2);
    EXPECT_TRUE(Shows(ai, State::Turn));
    // Reading throws away the helper's notes so far. It may write more until it is fed, so only
    // the last note is looked at below.
    Notes();
    EXPECT_LT(TicksUntil([&] { return Shows(ai, State::Event1); }), 60);
    EXPECT_THAT(Notes().back(), "fed");
    Ticks(10);
    EXPECT_TRUE(Shows(helper, State::Event1));
    EXPECT_GT(helper->Owner()->Forward().z, 0.9f);
    EXPECT_EQ(TicksUntil([&] { return ai->DoNothing(); }), 80);
    // Not a single note of its own business since the feeding, so the helper has dropped it for
    // good.
    EXPECT_THAT(Notes(), ElementsAre("over"));

    Unit::OnInteractionNPC(ai, helper->m_owner.Get(), false, {}, {});
    // The one to be fed vanishes while the thing is still waiting. It has to end by itself and not
    // hold up the queue.
    helper->Owner()->DestroyNow();
    Ticks(2);
    EXPECT_TRUE(ai->DoNothing());
}

// At the edge of the ground there is no room for a step between them.
TEST_F(CharacterBehavior, FeedsAlsoWhoStandsRightBeforeThem) {
    auto* ai = Actor<CharacterAI>("Ann");
    auto* helper = Actor<NpcAI>("Snail", {0, 0.5f, 0.2f});
    Unit::OnInteractionNPC(ai, helper->m_owner.Get(), false, {}, {});
    EXPECT_LT(TicksUntil([&] { return Shows(helper, State::Event1); }), 60);
}

TEST_F(CharacterBehavior, AGuestKeepsAStepAsideOfTheHost) {
    auto* host = Actor<CharacterAI>("Ann");
    // The host only idles and stays near the origin, so the distance to the guest can be checked.
    host->m_weightTable = {{CharacterBaseAI::BehaviorType::Idle, 1}};
    auto* guest = Actor<NpcAI>("Snail", {4, 0.5f, 0});
    auto* other = Actor<NpcAI>("Crab", {0, 0.5f, 4});
    // With a limit of two the host can take another guest after the first, but none after the
    // second. A guest can take nobody.
    host->m_limitedPairCount = 2;
    host->ConnectPairing(*guest->m_owner);
    EXPECT_FALSE(guest->Interactable());
    EXPECT_FALSE(guest->IsConnectablePairing());
    EXPECT_TRUE(host->IsConnectablePairing());
    host->ConnectPairing(*other->m_owner);
    EXPECT_FALSE(host->IsConnectablePairing());
    // Twenty seconds are plenty for the guest to come from 4 away to within a step.
    Ticks(600);
    EXPECT_NEAR(glm::distance(PlaceOf(guest), PlaceOf(host)), 1, 0.1f);
    EXPECT_TRUE(Shows(guest, State::Idle));

    host->DisconnectPairing(*guest->m_owner);
    EXPECT_TRUE(guest->Interactable());
    // One guest is left, so the host remains a host; only releasing the pairs frees the other one.
    EXPECT_EQ(host->m_pairingMode, PairMode::Host);
    EXPECT_FALSE(host->IsConnectedPairing(*guest->m_owner));
    host->ReleasePairing();
    EXPECT_TRUE(other->Interactable());
    EXPECT_EQ(other->m_pairingHost.m_hostType, HostType::None);

    host->ConnectPairing(*guest->m_owner);
    // Nobody tells the guest that the host is gone. It has to notice during its own ticks and
    // become free again.
    host->Owner()->DestroyNow();
    EXPECT_LT(TicksUntil([&] { return guest->Interactable(); }), 1000);
}

// Somebody who fails is logged once, and neither they nor those after them stand still for good.
TEST_F(CharacterBehavior, OneWhoFailsHoldsUpNobody) {
    auto* clumsy = Actor("Ann");
    auto* next = Actor("Ben");
    Unit::OnCustomAction(clumsy, {}, [](float) -> bool { throw std::runtime_error("stumbled"); }, false);
    Do(next, "next", false, 3);
    {
        const Log::Capture log;
        Ticks(4);
        // Four ticks but a single error: what failed must not be tried again in the next tick.
        EXPECT_THAT(log.Errors(), ElementsAre(testing::HasSubstr("stumbled")));
    }
    // The begin and three updates, one in each of the four ticks, so Ben has not missed any
    // because of Ann.
    EXPECT_EQ(Notes().size(), 4u);
    Do(clumsy, "again");
    // Whoever failed may be held back for a while, but after about two seconds must take up new
    // things.
    Ticks(61);
    EXPECT_FALSE(Notes().empty());
}

TEST_F(CharacterBehavior, TheRegistryKnowsWhoIsFree) {
    using Resident = Body<CharacterAI>;
    std::vector<CharacterAI*> folk;
    for (const char* name : {"Ann", "Ben", "Cleo", "Dan"}) folk.push_back(Actor<CharacterAI>(name));
    Actor<NpcAI>("Snail");
    folk[1]->SetInteracting(true);
    folk[2]->Owner()->DestroyNow();
    const CharacterManager& everybody = CharacterManager::Instance();
    EXPECT_EQ(everybody.GetAll<Resident>(false).size(), 3u);
    // False asks for exactly this type, and nobody is a bare CharacterBaseModel. True includes
    // derived types: the three residents that are left and the helper.
    EXPECT_EQ(everybody.GetAll<CharacterBaseModel>(false).size(), 0u);
    EXPECT_EQ(everybody.GetAll<CharacterBaseModel>(true).size(), 4u);
    EXPECT_THAT(everybody.GetLazyCharacters<Resident>(1), ElementsAre(folk[3]->m_owner.Get()));
    EXPECT_THAT(everybody.GetLazyCharacters<Resident>(5), IsEmpty());
    EXPECT_EQ(everybody.Get("Cleo"), nullptr);
}

// At the start of the scene everybody is in the middle of something.
TEST_F(CharacterBehavior, NobodyMovesInStep) {
    std::vector<CharacterBaseAI*> folk;
    for (int i = 0; i < 30; ++i) {
        folk.push_back(Actor(std::to_string(i)));
        Unit::OnStanding(folk.back());
    }
    // Time passes before anybody is updated, as while a scene loads. It must not bring them all to
    // their end in the same first tick.
    Frames(100);  // before the first tick
    std::set<int> choices;
    for (int tick = 0; tick < 70; ++tick) {
        Ticks();
        for (CharacterBaseAI* ai : folk)
            if (ai->DoNothing() && !ai->IsInteracting()) {
                // Marks those who have finished, so that each is counted once. The set keeps
                // distinct ticks: if all 30 ended together, it would hold a single one.
                ai->SetInteracting(true);
                choices.insert(tick);
            }
    }
    EXPECT_GT(choices.size(), 10u);
    EXPECT_TRUE(std::ranges::all_of(folk, &CharacterBaseAI::IsInteracting));
}
}  // namespace
