/*
 * Runs the shows of the cafe, the bath house, the sound hall and the pond in the loaded main
 * scene, with real residents and workers. A test picks a spot by its path, calls StartOfTheShow
 * and lets frames pass with Await until a state is reached. Then it checks the spot's own fields
 * and whether the guests are back among the other residents. The shared concern is that no
 * interruption, be it a call, a look, a rebuilt island or a missing worker, leaves a guest, a spot
 * or a worker stuck.
 */
#include "../ui/screen_test.h"
#include "activities/cafe_spot.h"
#include "activities/floating_spot.h"
#include "activities/hot_spring_spot.h"
#include "activities/sound_hall_spot.h"
#include "actors/character_ai.h"
#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/path_finder_manager.h"
#include "common/account/new_account.h"
#include "common/wire/user_account.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "engine/random.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "workers/cafe_worker.h"
#include "workers/hot_spring_worker.h"
#include "workers/sound_hall_worker.h"

namespace {
using testing::Contains;
using testing::Ge;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

constexpr int32_t Cafe = 12, HotSpring = 16, SoundHall = 18, Library = 19;
// The audience test counts on this number: the first five are never taken, which leaves seven to
// choose from.
constexpr size_t Residents = 12;

// The island with these four facilities and the workers of theirs. Shows begin only when a test says so.
class ActivitySpotsTest : public ScreenTest {
protected:
    // The account is complete before UserData::Init, and the player is signed in before the scene
    // loads. The spots and residents that are changed afterwards exist only once it has loaded.
    void SetUp() override {
        ScreenTest::SetUp();
        // A fixed seed makes the random choices the same in each run.
        Random::Seed(7);
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1));
        for (const int32_t id : {Cafe, HotSpring, SoundHall, Library}) account.userFacilities.push_back({id, 1, 1, 1});
        while (account.userCharacter.size() < Residents) {
            // Copies the first resident, so the new account must have one. The size is read after
            // the copy is added: the second resident becomes resident-2.
            account.userCharacter.push_back(account.userCharacter.front());
            account.userCharacter.back().uid = "resident-" + std::to_string(account.userCharacter.size());
        }
        UserData::Init(account);
        for (CharacterData& resident : UserData::UserCharacter->GetAll()) resident.m_photosynthesis = 50;
        Scenes::Load("Main");
        // Has to happen before the first frames pass, or a spot could begin a show by itself.
        for (ActivitySpot* spot : Scenes::FindAll<ActivitySpot>(true)) spot->m_cooltime = 1e9f;
        Pass(0.5f);
        // Nobody gets tired.
        for (CharacterModel* each : CharacterManager::Instance().GetAll<CharacterModel>(false))
            each->m_photosynthesisUpdater = nullptr;
        for (const auto& [id, facility] : MainController::Instance()->m_facilities) facility->OnMainSceneStart();
    }
    // Half an hour of game time at most.
    template<class F> static bool Await(F&& holds) {
        // At most 5400 ticks of 1/30 s, which makes 180 seconds of frame time. The condition is
        // asked before each tick, so one that already holds lets no time pass.
        for (int tick = 0; tick < 30 * 180 && !holds(); ++tick) {
            World::Frame(1 / 30.0);
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
        }
        // Asked once more because the last tick may have fulfilled it. False means that time ran
        // out, so a condition must bear being asked twice.
        return holds();
    }
    // Takes the first spot whose path contains the name. Both boards are called Dive, so they need
    // the floor in front of it.
    template<class T> static T& Spot(std::string_view name) {
        T* found = nullptr;
        for (T* each : Scenes::FindAll<T>())
            if (!found && each->Owner()->Path().find(name) != std::string::npos) found = each;
        return *Ref(found);
    }
    // Also true of a show that never began, which is why a test that waits for the end should
    // first see that it started.
    static bool IsOver(const ActivitySpot& spot) { return spot.m_status == ActivitySpot::Status::None; }
    // The first of the spot's targets, or null if there is none or it isn't a CharacterModel.
    static CharacterModel* GuestOf(const ActivitySpot& spot) {
        return spot.m_pairTargets.empty() ? nullptr : dynamic_cast<CharacterModel*>(spot.m_pairTargets.front().Get());
    }
    static bool HasCup(const CharacterModel& resident) { return resident.Owner()->Find("WarmCup"); }
    // Somebody as everybody knows them.
    static void ExpectAtHome(const CharacterModel& resident) {
        EXPECT_TRUE(resident.Owner()->IsActive());
        EXPECT_EQ(resident.Owner()->Parent(), CharacterManager::Instance().Owner());
        EXPECT_TRUE(resident.AI()->Interactable());
        const glm::vec3 here = resident.Owner()->Position();
        // Where no ground is found the origin stands in, so the distance check fails for anybody
        // who isn't near it.
        const glm::vec3 ground = GameUtil::GroundAround(here).value_or(glm::vec3(0));
        EXPECT_LT(glm::distance(ground, here), 0.4f);
        EXPECT_FALSE(HasCup(resident));
    }
};

TEST_F(ActivitySpotsTest, EachShowBringsItsGuestsHome) {
    for (const char* name : {"Seat1", "Upper/Dive", "Lower/Dive", "Lawn", "Reader"}) {
        SCOPED_TRACE(name);
        auto& spot = Spot<ActivitySpot>(name);
        spot.StartOfTheShow();
        ASSERT_FALSE(IsOver(spot));
        // Kept from the start, so that the same resident is checked afterwards, whatever the
        // spot's list holds by then.
        const CharacterModel* guest = GuestOf(spot);
        ASSERT_TRUE(guest);
        EXPECT_FALSE(guest->AI()->Interactable());
        ASSERT_TRUE(Await([&] { return IsOver(spot); }));
        ExpectAtHome(*guest);
    }
}

TEST_F(ActivitySpotsTest, TheFirstFiveAndWhoeverIsLookedAtAreLeftAlone) {
    const auto everybody = CharacterManager::Instance().GetLazyCharacters<CharacterModel>(0);
    ASSERT_THAT(everybody, SizeIs(Residents));
    // Index 5 is the first resident after the five who are left alone. Looking at exactly this one
    // moves the choice on to index 6.
    CameraManager::Instance().m_worldCamera->OnFocusing(everybody[5]->Owner(), 1, 2, everybody[5]->Owner());
    auto& seat = Spot<CafeSpot>("Seat1");
    seat.StartOfTheShow();
    EXPECT_EQ(GuestOf(seat), everybody[6]);
    auto& lawn = Spot<SoundHallSpot>("Lawn");
    lawn.StartOfTheShow();
    EXPECT_THAT(lawn.m_pairTargets,
                SizeIs(5));  // 12, without the first five, the one looked at and the one at the cafe
}

TEST_F(ActivitySpotsTest, WhoeverIsCalledAwayLeavesNobodyWaiting) {
    auto& seat = Spot<CafeSpot>("Seat1");
    auto& board = Spot<HotSpringSpot>("Upper/Dive");
    auto& lawn = Spot<SoundHallSpot>("Lawn");
    auto& pond = Spot<FloatingSpot>("Pond");
    const auto isSwimming = [&] { return GuestOf(pond)->Owner()->Find("Particle-FX_Swim") != nullptr; };
    // Each case names a moment of a show and the condition that tells it has come. The conditions
    // look up the guest anew at each tick and need one to be there.
    const struct {
        const char* moment;
        ActivitySpot& spot;
        std::function<bool()> hasCome;
    } cases[]{
        {"on the way", seat, [] { return true; }},
        {"seated", seat, [&] { return seat.m_sit; }},
        {"drinking", seat, [&] { return HasCup(*GuestOf(seat)); }},
        {"inside the bath house", board, [&] { return !GuestOf(board)->Owner()->IsActiveSelf(); }},
        {"on the board", board, [&] { return board.m_stay; }},
        {"in the water", board, [&] { return GuestOf(board)->Owner()->Parent()->Name() == "Diver"; }},
        {"in the audience", lawn, [&] { return lawn.m_worker->m_ready; }},
        {"swimming", pond, isSwimming},
    };
    // Seat and board appear in several cases, so each case must end with its show over before the
    // next can start it again.
    for (const auto& [moment, spot, hasCome] : cases) {
        SCOPED_TRACE(moment);
        spot.StartOfTheShow();
        CharacterModel* guest = GuestOf(spot);
        ASSERT_TRUE(guest);
        ASSERT_TRUE(Await(hasCome));
        spot.CallAway(*guest);
        // No frame passes between the call and this check: CallAway itself has to bring the guest
        // home, not a later update.
        ExpectAtHome(*guest);
        EXPECT_THAT(spot.m_pairTargets, Not(Contains(Ref<CharacterBaseModel>(guest))));
        // The spot is a structured binding, which not every compiler lets a lambda capture by
        // itself, hence the named reference.
        ASSERT_TRUE(Await([&, &spot = spot] { return IsOver(spot); }));
        EXPECT_FALSE(guest->Owner()->Find("Particle-FX_Swim"));
    }
    // The workers are still at it.
    for (ActivitySpot* spot : std::initializer_list<ActivitySpot*>{&seat, &board, &lawn}) {
        spot->StartOfTheShow();
        EXPECT_TRUE(Await([&] { return IsOver(*spot); })) << spot->Owner()->Name();
    }
}

TEST_F(ActivitySpotsTest, TheWayHomeWaitsForWhoeverLooksAtThem) {
    auto& pond = Spot<FloatingSpot>("Pond");
    pond.StartOfTheShow();
    CharacterModel& swimmer = *GuestOf(pond);
    ASSERT_TRUE(Await([&] { return IsOver(pond); }));
    // On the way home the swimmer still hangs below the pond in the scene, although the show is
    // already over. Leaving that parent marks the arrival.
    const auto isOnTheWay = [&] { return pond.Owner()->FindChild(swimmer.Owner()->Name()) != nullptr; };
    ASSERT_TRUE(isOnTheWay());
    // The end is computed once, when the lambda is made, so this lets one second pass. The result
    // doesn't matter here.
    Await([until = Time::Running() + 1] { return Time::Running() >= until; });

    auto* ai = swimmer.GetAI<CharacterAI>();
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    camera.OnFocusing(swimmer.Owner(), 1, 2, swimmer.Owner());
    ai->TurnToPlayer();
    Await([until = Time::Running() + 1] { return Time::Running() >= until; });
    const glm::vec3 here = swimmer.Owner()->Position();
    // Runs the routine by hand while the player is looking. It has to hold out for more than a
    // second, then end by itself without having moved the swimmer.
    const RoutineHandle move = swimmer.StartRoutine(swimmer.InteractionPoint());
    const double begin = Time::Running();
    ASSERT_TRUE(Await([&] { return !move.IsRunning(); }));
    EXPECT_GT(Time::Running() - begin, 1);
    // Compared exactly, since even a small step would mean that the walk went on.
    EXPECT_EQ(swimmer.Owner()->Position(), here);

    // Both the conversation and the camera's focus have to end before the swimmer is expected to
    // go home.
    ai->LeavePlayer();
    camera.OnFocusing(nullptr, 0, 0);
    EXPECT_TRUE(Await([&] { return !isOnTheWay(); }));
    EXPECT_NE(swimmer.Owner()->Position(), here);
}

TEST_F(ActivitySpotsTest, APlaceInTheAudienceStaysTheirs) {
    auto& lawn = Spot<SoundHallSpot>("Lawn");
    lawn.StartOfTheShow();
    ASSERT_TRUE(Await([&] { return lawn.m_preparationCount > 0; }));
    // Somebody leaves while the audience is still gathering, after the count has begun to rise and
    // before the worker is ready. The others must not end up in one another's places.
    lawn.CallAway(*GuestOf(lawn));
    ASSERT_TRUE(Await([&] { return lawn.m_worker->m_ready; }));
    for (const auto& one : lawn.m_pairTargets)
        for (const auto& other : lawn.m_pairTargets)
            if (one != other) EXPECT_GT(glm::distance(one->Owner()->Position(), other->Owner()->Position()), 0.5f);
}

TEST_F(ActivitySpotsTest, SomethingBuiltInTheMiddleSpoilsNoShow) {
    auto& lawn = Spot<SoundHallSpot>("Lawn");
    auto& seat = Spot<CafeSpot>("Seat2");
    seat.StartOfTheShow();
    lawn.StartOfTheShow();
    // Eight interruptions, three seconds apart, reach both shows at different stages over 24
    // seconds.
    for (int i = 0; i < 8; ++i) {
        Await([until = Time::Running() + 3] { return Time::Running() >= until; });
        MainController::Instance()->BuildNavMesh();
        PathFinderManager::Instance().Init();
        CharacterManager::Instance().RespawnAll();
    }
    EXPECT_TRUE(Await([&] { return IsOver(lawn) && IsOver(seat); }));
}

TEST_F(ActivitySpotsTest, NothingBeginsWithoutAGateOrAPerformer) {
    auto& lawn = Spot<SoundHallSpot>("Lawn");
    lawn.m_worker = {};
    lawn.StartOfTheShow();
    // Checked without a frame in between, so StartOfTheShow itself must decline.
    EXPECT_TRUE(IsOver(lawn));
    auto& board = Spot<HotSpringSpot>("Upper/Dive");
    board.m_worker = {};
    board.StartOfTheShow();
    EXPECT_TRUE(IsOver(board));
    // The cafe keeps its worker; here the facilities go instead, and the path finder is set up
    // again without them.
    UserData::UserFacilities->Clear();
    PathFinderManager::Instance().Init();
    auto& seat = Spot<CafeSpot>("Seat1");
    seat.StartOfTheShow();
    EXPECT_TRUE(IsOver(seat));
}

// Both boards at once: the one on the present floor first, and the chair of the last one is where Steamy stays.
TEST_F(ActivitySpotsTest, OneWorkerPushesOnBothFloors) {
    auto& low = Spot<HotSpringSpot>("Lower/Dive");
    auto& high = Spot<HotSpringSpot>("Upper/Dive");
    // Taken from the lower board, but the same worker serves the upper one too.
    HotSpringWorker& steamy = *low.m_worker;
    ASSERT_TRUE(Await([&] { return steamy.m_stay; }));
    // The flags stand in for guests on both boards; no show is started. Clearing them below plays
    // the guest who has been pushed.
    low.m_stay = high.m_stay = true;
    ASSERT_TRUE(Await([&] { return low.m_push; }));
    EXPECT_FALSE(high.m_push);
    low.m_stay = low.m_push = false;
    ASSERT_TRUE(Await([&] { return high.m_push; }));
    high.m_stay = high.m_push = false;
    ASSERT_TRUE(Await([&] { return steamy.m_stay; }));
    // The upper board came last, so the worker rests upstairs and doesn't return to the lower
    // floor.
    EXPECT_EQ(steamy.m_currentStairs, HotSpringWorker::Stairs::Up);
    EXPECT_LT(glm::distance(steamy.m_controller->Position(), steamy.m_upStairsChair->Position()), 0.05f);
}
}  // namespace
