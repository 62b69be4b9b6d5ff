/*
 * These tests run against the loaded Main scene and check how CharacterManager keeps residents,
 * helpers and children: one cached model per key, each on a waypoint and none inside another. The
 * fixture fills an account, hands it to UserData and only then loads the scene, so the tests begin
 * with a populated island. Time is advanced by hand, through Pass or through World::Frame together
 * with Process, before a result that builds up over several frames is read. Several tests reach
 * into members such as m_cached or m_pathPointID to set up a state or to see what a call left
 * behind.
 */
#include "actors/character_manager.h"

#include "../ui/screen_test.h"
#include "actors/character_ai.h"
#include "actors/character_anim.h"
#include "actors/character_model.h"
#include "actors/child_model.h"
#include "actors/hatchery_spot.h"
#include "actors/head_look_controller.h"
#include "actors/npc_base_model.h"
#include "actors/npc_requests.h"
#include "actors/path_finder_manager.h"
#include "common/account/new_account.h"
#include "common/wire/user_account.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/picture/mesh_renderer.h"
#include "net/web_request_manager.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
using testing::IsNull;
using testing::SizeIs;
using State = CharacterAnimationState;

// The main scene of a player who has finished the tutorial, with a hatchery and one helper of each kind.
class CharacterManagerTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1));
        // The helper kind the account begins with is skipped, so no kind is entered twice. front()
        // is evaluated again on each pass, so it stays valid when push_back moves the vector's
        // storage.
        for (const DSNpc& kind : TableDataManager::TableOf<DSNpc>())
            if (kind.Key() != account.userNpc.front().npcID) account.userNpc.push_back({kind.Key(), 1, 1});
        account.userFacilities.push_back({.facilitiesID = 3, .facilitiesLevel = 1, .facilitiesGrade = 1});
        // The account has to be complete before Init, and Init has to come before the scene loads,
        // because the inhabitants of the scene are compared with UserData.
        UserData::Init(account);
        Scenes::Load("Main");
        Pass(0.5f);
    }
    static CharacterManager& Everybody() { return CharacterManager::Instance(); }
    static CharacterModel* First() { return Everybody().GetAll<CharacterModel>(false).front(); }
    static float Distance(const CharacterBaseModel& a, const CharacterBaseModel& b) {
        return glm::distance(a.Owner()->Position(), b.Owner()->Position());
    }
    // A stored id is not enough: it must still lead to a point in the path finder. An id of 0
    // leads to none, which the respawn test uses to make a resident homeless.
    static bool HasWaypoint(const CharacterBaseModel& model) {
        return PathFinderManager::Instance().GetPathPoint(model.m_pathPointID) != nullptr;
    }
};

TEST_F(CharacterManagerTest, EverybodyIsThereAndTheFirstResidentHasAFriend) {
    EXPECT_THAT(Everybody().GetAll<CharacterModel>(false), SizeIs(UserData::UserCharacter->Count()));
    const auto helpers = Everybody().GetAll<NpcBaseModel>(true);
    EXPECT_THAT(helpers, SizeIs(5));
    // A set drops equal values, so it only grows as large as the cache if no two animations are at
    // the same time.
    std::set<float> poses;
    for (const auto& [key, model] : Everybody().m_cached) {
        EXPECT_TRUE(HasWaypoint(*model)) << model->Owner()->Name();
        poses.insert(model->m_animation->GetCurState(0)->time);
    }
    EXPECT_THAT(poses, SizeIs(Everybody().m_cached.size())) << "they breathe in step";

    const auto* chick = Everybody().Get<NpcBaseModel>(First()->m_friendKey);
    ASSERT_TRUE(chick);
    EXPECT_EQ(chick->Owner()->Name(), "Chick");
    EXPECT_TRUE(First()->AI()->IsConnectedPairing(*const_cast<NpcBaseModel*>(chick)));
    EXPECT_LT(Distance(*First(), *chick), 3) << "each a step from the same place, or a little more in a crowd";
    EXPECT_GT(Distance(*First(), *chick), 0.8f) << "one stands inside the other";
    // The first resident's own record is loaded once more. Its key is already in the cache, so
    // Load must give null and not a second model.
    EXPECT_THAT(Everybody().Load(PathFinderManager::Instance().GetSpawnPoint(), *First()->m_data, false), IsNull())
        << "nobody comes twice";
}

TEST_F(CharacterManagerTest, OnlyWhoHidesWhomThePlayerLooksAtMakesWayAndSoftly) {
    // The camera will stand at z = 6 from the resident's feet, so a positive z is on its side.
    // Before and Touching are nearly on the line between the two, Beside is a whole unit off it,
    // and Behind is on the far side.
    constexpr glm::vec3 Before{0, 0.2f, 2.5f}, Behind{0.45f, 0, -0.4f}, Beside{1, 0, 0.3f}, Touching{0.1f, 0, 0.5f};
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    SceneObject* resident = First()->Owner();
    auto* chick = Everybody().Get<NpcBaseModel>(First()->m_friendKey);
    const glm::vec3 feet = resident->Position();
    // Puts both back in place before each frame, so nothing that moves them can change the result,
    // and notes the chick's opacity after each step. One second gives about thirty values, the
    // last being the settled state.
    const auto stand = [&](const glm::vec3& aside, float seconds) {
        std::vector<float> seen;
        for (float passed = 0; passed < seconds; passed += 1 / 30.0f) {
            resident->SetPosition(feet);
            chick->Owner()->SetPosition(feet + aside);
            World::Frame(1 / 30.0);
            chick->Process(1 / 30.0f);
            seen.push_back(chick->GetInChildren<MeshRenderer>()->Opacity());
        }
        return seen;
    };
    camera.OnFocusing(resident, 2, 11, resident, false, true);
    camera.Owner()->SetPosition(feet + glm::vec3(0, 1, 6));
    EXPECT_THAT(stand(Behind, 1), testing::Each(1)) << "company is welcome";
    EXPECT_THAT(stand(Beside, 1), testing::Each(1));
    // Counts only values strictly between hidden and shown. A sudden switch from 1 to 0 would give
    // none, so this is what proves the fading.
    const auto steps = [](const std::vector<float>& seen) {
        return std::ranges::count_if(seen, [](float part) { return part > 0 && part < 1; });
    };
    for (const glm::vec3& place : {Before, Touching}) {
        const std::vector<float> goes = stand(place, 1);
        EXPECT_EQ(goes.back(), 0);
        EXPECT_GE(steps(goes), 2);
        // Opacity alone would leave the chick in the way of touches, so its layer has to change as
        // well; the end of the test checks that the layer comes back.
        EXPECT_EQ(chick->Owner()->Layer(), Layers::Unseen) << "a finger reaches whoever is behind";
        // The sum is (1.45, 0, -0.1), well to the side and slightly behind, so the chick has to
        // become fully visible again before the next place is tried.
        const std::vector<float> comes = stand(Behind + Beside, 1);
        EXPECT_EQ(comes.back(), 1);
        EXPECT_GT(steps(comes), 5);
    }
    EXPECT_EQ(stand(Before, 1).back(), 0);
    // Without a focus there is nobody to hide, so the same place that made the chick vanish must
    // now leave it visible.
    camera.OnFocusing(nullptr, 0, 0);
    EXPECT_EQ(stand(Before, 1).back(), 1);
    EXPECT_EQ(chick->Owner()->Layer(), Layers::Inhabitants);
}

TEST_F(CharacterManagerTest, NobodyStandsInsideSomebodyElse) {
    const SceneObject* place = PathFinderManager::Instance().GetSpawnPoint();
    // The vector owns the records, so they live on after the loop pass that made them and the
    // loaded models can keep using them.
    std::vector<std::unique_ptr<CharacterData>> records;
    std::vector<const CharacterModel*> crowd;
    for (int i = 0; i < 8; ++i) {
        records.push_back(CharacterData::Create("guest-" + std::to_string(i), 1001));
        crowd.push_back(Everybody().Load(place, *records.back(), false));
        // Each guest is measured against all earlier ones, which covers all 28 pairs of the eight,
        // though they all ask for the same spawn point.
        for (int other = 0; other < i; ++other) EXPECT_GT(Distance(*crowd[i], *crowd[other]), 0.8f);
    }
}

TEST_F(CharacterManagerTest, ANewbornCrawlsAtTheHatcheryAndDummiesBelongToNobody) {
    ChildData& pim = UserData::UserChildren->Add({"pim", "Pim", 1001, "2026-05-01T10:10:00Z"});
    ChildModel* child = HatcherySpot::Instance().NewOne(pim);
    ASSERT_TRUE(child);
    EXPECT_EQ(Everybody().Get<ChildModel>("pim"), child);
    EXPECT_TRUE(HasWaypoint(*child));
    EXPECT_TRUE(child->m_ui);
    EXPECT_THAT(HatcherySpot::Instance().NewOne(pim), IsNull()) << "nobody comes twice";
    child->PlayAnimation(State::Event1, false);
    // The tears belong to Event1: they start with that state and must stop as soon as another one
    // is played.
    EXPECT_TRUE(child->m_fx_tears->IsActive());
    child->PlayAnimation(State::Walk, false);
    EXPECT_FALSE(child->m_fx_tears->IsActive());

    const auto dummy = ChildData::CreateDummy();
    EXPECT_FALSE(Everybody().Load(PathFinderManager::Instance().GetSpawnPoint(), *dummy)->m_ui);

    // Destroying the object must also take its key out of the cache. If it stayed there, the child
    // would count as present and could not be brought back.
    child->Owner()->DestroyNow();
    EXPECT_FALSE(Everybody().m_cached.Contains("pim"));
    // The record is still in UserChildren, so Init can make a new model for it although the old
    // one is gone.
    HatcherySpot::Instance().Init("Hatchery-Child");
    EXPECT_TRUE(Everybody().Get<ChildModel>("pim"));
}

TEST_F(CharacterManagerTest, ABoughtHelperComesOntoTheIslandAtOnce) {
    constexpr int32_t Crab = 4011002, Shells = 5;
    UserData::UserInventory->Set(Shells, 80);
    WebRequestManager::Instance().DestroySingleton();  // nothing else is under way then
    FakeHttp http;
    std::string key;
    WebRequestAPI::CreateNPC(Crab, [&](const std::string& bought) { key = bought; });
    // The reply says only that the purchase succeeded and names no helper. The key passed to the
    // callback and the new record therefore have to come from the client's side.
    http.Answer(R"({"result":0,"errorMessage":"","serverTime":"2026-05-01T10:00:00+00:00"})");
    const auto* crab = Everybody().Get<NpcBaseModel>(key);
    ASSERT_TRUE(crab);
    EXPECT_EQ(crab->GetData(), UserData::UserNpc->Get(Crab));
    // The fixture already has one helper of each kind, so the bought one makes two.
    EXPECT_THAT(Everybody().GetAll<Npc03Model>(false), SizeIs(2));
}

TEST_F(CharacterManagerTest, AResidentTurnsTheHeadToWhatTheyLookAtUntilTheyDoSomethingElse) {
    auto* ai = First()->GetAI<CharacterAI>();
    // The AI is paused, the idle pose is sampled at time 0 and the clip player is switched off, in
    // that order, so that only the look controller can turn the head afterwards.
    ai->SetPause(true);
    First()->SampleAnimation("MN_BS_00_Idle", 0);
    First()->m_animation->Owner()->Get<ClipPlayer>()->SetEnabled(false);
    const SceneObject* head = First()->Owner()->Find("Bip001 Head");
    SceneObject* aside = SceneObject::Create("Aside");
    aside->SetPosition(ai->Owner()->Position() + ai->Owner()->Right() * 5.0f);
    // The dot product is 0 when the head looks straight ahead and approaches 1 as it turns to the
    // body's right, where the target stands five units away.
    const auto turned = [&] { return glm::dot(head->Forward(), ai->Owner()->Right()); };
    EXPECT_NEAR(turned(), 0, 0.05f);
    ai->SetLookAt(aside);
    Pass(3);
    EXPECT_GT(turned(), 0.4f);
    CharacterBehaviorUnit::OnIdle(ai, State::Idle, false);
    Pass(3);
    EXPECT_NEAR(turned(), 0, 0.05f);

    // Also when that has gone meanwhile.
    ai->SetLookAt(aside);
    Pass(1.5f);
    aside->Destroy();
    Pass(0.5f);
    // The target no longer exists here, so the controller has to fade its effect to 0 without
    // reading a position from it.
    CharacterBehaviorUnit::OnIdle(ai, State::Idle, false);
    Pass(1.5f);
    EXPECT_EQ(ai->m_headController->effect, 0);
}

TEST_F(CharacterManagerTest, HelpersHaveTheClipsOfTheirKind) {
    // Walks through each clip listed for each state, not just those a helper happens to play, so a
    // wrong name is found without waiting for its state.
    for (const NpcBaseModel* helper : Everybody().GetAll<NpcBaseModel>(true))
        for (const auto& [state, clips] : helper->m_animation->m_stateNames)
            for (const auto& clip : clips)
                EXPECT_TRUE(helper->m_animation->m_clipAnimators.front()->Find(clip.m_name)) << clip.m_name;
}

TEST_F(CharacterManagerTest, SomeHelpersPlayASceneOfTwoPartsOnTheirOwn) {
    const auto hedgehogs = Everybody().GetAll<Npc02Model>(false);
    NpcBaseModel* hedgehog = hedgehogs.back();
    ASSERT_EQ(hedgehog->Owner()->Name(), "Hedgehog");
    hedgehog->AI()->ResetDoingNow(true);
    hedgehog->OnCustomBehaviorUnit02();
    std::string told;
    State last = State::None;
    // Runs until the AI has nothing left to do, but for at most 900 ticks, or thirty seconds, so a
    // scene that never ends fails the comparison below and does not hang.
    for (int tick = 0; tick < 30 * 30 && !hedgehog->AI()->DoNothing(); ++tick) {
        hedgehog->Process(1 / 30.0f);
        World::Frame(1 / 30.0);
        // A state is written down only when it differs from the last one noted, so a state lasting
        // many ticks appears once and the text shows just the order.
        for (const State state : {State::Idle, State::Event2, State::Event3})
            if (hedgehog->m_animation->IsPlaying(0, state) && std::exchange(last, state) != state)
                told += std::to_string(static_cast<int>(state)) + " ";
    }
    EXPECT_EQ(told, fmt::format("{} {} {} ", static_cast<int>(State::Event2), static_cast<int>(State::Idle),
                                static_cast<int>(State::Event3)));
}

TEST_F(CharacterManagerTest, WhoseWaypointIsGoneGetsAnotherAndTakesTheirFriendAlong) {
    const auto residents = Everybody().GetAll<CharacterModel>(false);
    // Chance puts some of them where something has been built since.
    const auto found = std::find_if(residents.begin() + 1, residents.end(), [](const CharacterModel* resident) {
        // Only a resident whose path group is not overlapped will do, since the others may rightly
        // be moved. The search starts at the second resident because the first is made homeless
        // below.
        const PathPoint* point = PathFinderManager::Instance().GetPathPoint(resident->m_pathPointID);
        return !point->Owner()->GetInParents<PathGroup>()->m_overlap;
    });
    ASSERT_NE(found, residents.end());
    CharacterModel* stays = *found;
    const glm::vec3 place = stays->Owner()->Position();
    auto* chick = Everybody().Get<NpcBaseModel>(First()->m_friendKey);
    First()->m_pathPointID = 0;
    // So far away that the distance check at the end can only pass if the resident has really been
    // brought back near the friend.
    First()->Owner()->SetPosition({500, 0, 0});
    Everybody().RespawnAll();
    // Exact equality is intended: whoever still has a usable waypoint must not be moved at all.
    EXPECT_EQ(stays->Owner()->Position(), place);
    EXPECT_TRUE(stays->AI()->DoNothing());
    EXPECT_TRUE(HasWaypoint(*First()));
    EXPECT_EQ(chick->m_pathPointID, First()->m_pathPointID);
    EXPECT_LT(Distance(*First(), *chick), 10);
}

TEST_F(CharacterManagerTest, WhomADamagedTemplateLeavesWithoutAnAIIsMissedInsteadOfCrashing) {
    auto* nobody = SceneObject::Create("Nobody")->Add<CharacterBaseModel>();
    // Entered straight into the cache, since this bare model has no AI and RespawnAll visits what
    // is cached. The call must get past it, while using the AI directly raises AbsentReference.
    Everybody().m_cached.Set("nobody", nobody);
    Everybody().RespawnAll();
    EXPECT_THROW(nobody->AI()->ResetDoingNow(true), AbsentReference);
}
}  // namespace
