/*
 * Looks closely at one of ten residents and tries what can be done from there: renaming them,
 * calling others to their side, taking pictures, raising affection and feeding a friend. Look
 * brings a resident into view, Live lets the world and the residents move on, and Confirm plays
 * the server by answering requests that were held back until then. Tests about the server note the
 * number of requests before they act, so that Confirm answers just what came after. Those about
 * groups read positions, opacity and the AI's pause to see who stands where and who is free again.
 */
#include <gmock/gmock.h>

#include "../ui/screen_test.h"

#include "activities/activity_spot.h"
#include "actors/character_affection_manager.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/account/new_account.h"
#include "common/tables/game_setting.h"
#include "common/wire/user_account.h"
#include "common/wire/web_response.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/json.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_character_affection.h"
#include "residents_ui/ui_character_focusing.h"
#include "scenes/main_controller.h"

using testing::Contains;
using testing::Not;

namespace {
constexpr int32_t Cafe = 12, Stones = 3;

// Ten residents and a cafe. Somebody is looked at, and others come to their side.
class FavouritesTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
        account.userFacilities.push_back({Cafe, 1, 1, 1});
        // Fills the account up with copies of the first resident. Copies need a uid of their own,
        // and the size is read after the push: with two residents to begin with, the first copy
        // becomes "resident-3" and the last "resident-10".
        while (account.userCharacter.size() < 10) {
            account.userCharacter.push_back(account.userCharacter.front());
            account.userCharacter.back().uid = "resident-" + std::to_string(account.userCharacter.size());
        }
        UserData::Init(account);
        for (CharacterData& resident : UserData::UserCharacter->GetAll()) resident.m_photosynthesis = 50;
        Scenes::Load("Main");
        // A cooldown this long keeps shows from starting by themselves in the middle of a test.
        // The one test that needs a show starts it by hand.
        for (ActivitySpot* spot : Scenes::FindAll<ActivitySpot>(true)) spot->m_cooltime = 1e9f;
        Live(0.5f);
        for (const auto& [id, facility] : MainController::Instance()->m_facilities) facility->OnMainSceneStart();
        m_residents = CharacterManager::Instance().GetAll<CharacterModel>(false);
        Screens().FadeOff(0);
    }
    // Goes on in steps of a thirtieth of a second, about fifteen for Live(0.5f), and updates the
    // character manager after each frame. Even a shorter time than one step makes a full step.
    static void Live(float seconds) {
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            World::Frame(1 / 30.0);
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
        }
    }
    // Goes straight to the resident, also from somebody else who is still being looked at, and
    // waits until camera and screen should have settled.
    UICharacterFocusing& Look(CharacterModel& resident) {
        CloseLook::GoOnTo(resident, CloseLook::Mode::Info);
        Live(2.5f);
        return *Screens().GetUI<UICharacterFocusing>();
    }
    // Answers with nothing but the server's time. The size is read again in every round, so a
    // request sent in response to an answer is answered as well.
    void Confirm() {
        for (; m_answered < m_http.requests.size(); ++m_answered)
            m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
    }
    // Measured in all three dimensions, so a difference in height counts too.
    static float Apart(const CharacterBaseModel& a, const CharacterBaseModel& b) {
        return glm::distance(a.Owner()->Position(), b.Owner()->Position());
    }

    std::vector<CharacterModel*> m_residents;
    // How many requests are dealt with or to be passed over. Tests set it to the present size
    // before they cause a request of their own.
    size_t m_answered = 0;
};

TEST_F(FavouritesTest, AnotherNameIsPaidForAndNobodyHasTwo) {
    // Read from the settings, so that the test keeps working when the price changes.
    const int32_t price = GameSetting::Int("ModifyCharacterNameRequiredValue");
    CharacterModel& pip = *m_residents.front();
    Look(pip);
    Play({"tap UICharacterFocusing/Btn_Modify", "until UITextEditorPopup within 1", "wait 0.5"});
    // The baseline for the checks below: neither the unchanged name nor the one that can't be paid
    // for may add a request.
    m_answered = m_http.requests.size();

    Play({"tap UITextEditorPopup/PositiveBtn", "until ToastMsg \"That is the name already.\" within 1"});
    UserData::UserInventory->Set(Stones, price - 1);
    Play({"tap UITextEditorPopup/Name", "type \"Pippi\"", "tap UITextEditorPopup/Btn_NotEnough",
          "until UINotEnoughItemPopup within 1", "wait 0.5", "back", "until no UINotEnoughItemPopup within 1",
          "expect UITextEditorPopup"});
    EXPECT_EQ(m_http.requests.size(), m_answered) << "the same name, and nothing to pay with";

    // Exactly the price is enough and leaves nothing. The field still holds "Pippi" from before
    // the detour, so a single "n" completes the name.
    UserData::UserInventory->Set(Stones, price);
    Play({"tap UITextEditorPopup/Name", "type \"n\"", "tap UITextEditorPopup/PositiveBtn", "wait 0.2"});
    EXPECT_EQ(m_http.requests.size(), m_answered + 1);
    EXPECT_EQ(pip.m_data->m_nickName, "Pip") << "until the server knows it";
    // Up to here the request is under way and the old name stays. The answer is what closes the
    // editor, changes the name and takes the stones.
    Confirm();
    Play({"until no UITextEditorPopup within 1", "expect UICharacterFocusing/Nickname \"Pippin\""});
    EXPECT_EQ(pip.m_data->m_nickName, "Pippin");
    EXPECT_EQ(UserData::UserInventory->GetCount(Stones), 0);
}

TEST_F(FavouritesTest, WhoIsCalledOutOfAShowStaysAndWalksHomeAfter) {
    ActivitySpot* seat = nullptr;
    for (ActivitySpot* each : Scenes::FindAll<ActivitySpot>())
        if (each->Owner()->Path().find("Seat1") != std::string::npos) seat = each;
    ASSERT_TRUE(seat);
    // Started by hand, as the cooldown was put off in SetUp. The pair targets are filled at once,
    // and the first of them is the guest to be called away.
    seat->StartOfTheShow();
    ASSERT_FALSE(seat->m_pairTargets.empty());
    auto& guest = dynamic_cast<CharacterModel&>(*seat->m_pairTargets.front());
    Live(3);

    CharacterModel& host = *m_residents.front();
    UICharacterFocusing& screen = Look(host);
    screen.OnCallFavoritesCharacter({guest.m_data->Key, m_residents[1]->m_data->Key});
    // Checked before any time passes: the call itself has to take the guest out of the show. If
    // the seat still held them, it could lead them off later.
    EXPECT_THAT(seat->m_pairTargets, Not(Contains(Ref<CharacterBaseModel>(&guest))));
    // Ten seconds leave the show time enough to pull at its former guest, who has to stay paused
    // beside the host.
    Live(10);
    EXPECT_LT(Apart(guest, host), 2) << "nobody leads them away";
    EXPECT_TRUE(guest.AI()->IsPause());

    screen.OnClose();
    Live(0.5f);
    // Closing has to free the called ones as well as the host. A pause left behind would keep
    // somebody standing there, and a flag left behind would keep them visible when others are
    // hidden.
    for (const CharacterModel* each : {&guest, &host, m_residents[1]}) {
        EXPECT_FALSE(each->AI()->IsPause());
        EXPECT_FALSE(each->IgnoreShowFlag);
        EXPECT_TRUE(each->AI()->Interactable());
    }
    const glm::vec3 before = guest.Owner()->Position();
    const auto hasLeft = [&] { return glm::distance(guest.Owner()->Position(), before) >= 1; };
    // Looks once a second, for a minute at most, and stops as soon as the guest is one unit away
    // from where they were left.
    for (int seconds = 0; seconds < 60 && !hasLeft(); ++seconds) Live(1);  // the next place may be very near
    EXPECT_TRUE(hasLeft());
}

TEST_F(FavouritesTest, SteppingOnSendsTheGroupHome) {
    UICharacterFocusing& screen = Look(*m_residents[0]);
    screen.OnCallFavoritesCharacter({m_residents[1]->m_data->Key});
    // Makes sure that there is a group at all; otherwise the checks below would hold without
    // anything having been undone.
    ASSERT_TRUE(m_residents[0]->AI()->IsPause());
    // Steps on without closing the screen first, so the change of resident alone has to send the
    // others home.
    Look(*m_residents[2]);
    for (const size_t i : {0, 1}) {
        EXPECT_FALSE(m_residents[i]->AI()->IsPause());
        EXPECT_FALSE(m_residents[i]->IgnoreShowFlag);
    }
    EXPECT_TRUE(m_residents[2]->AI()->IsInteracting());
}

// Their album leads from the camera to somebody else.
TEST_F(FavouritesTest, WhoWasPhotographedIsHiddenWithAllOthersAfterwards) {
    Look(*m_residents[0]);
    Play({"tap UICharacterFocusing/Btn_Camera", "wait 0.5"});
    // The flag keeps the photographed resident in sight while the camera is open. Going on to
    // somebody else has to clear it, although the camera was not left by its own button.
    EXPECT_TRUE(m_residents[0]->IgnoreShowFlag);
    Look(*m_residents[2]);
    EXPECT_FALSE(m_residents[0]->IgnoreShowFlag);
}

TEST_F(FavouritesTest, HeartsFlyOnlyToWhomTheyAreFor) {
    CharacterModel &pip = *m_residents[0], &nori = *m_residents[1];
    // Runs once with somebody else in view when the answer comes, and once with the right one.
    for (CharacterModel* shown : {&nori, &pip}) {
        Look(pip);
        m_answered = m_http.requests.size();
        // Repeats the deed until a request is under way, however many deeds that takes. The answer
        // is held back, so that the view can change in between.
        while (pip.m_data->m_doingSent == 0)
            CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Take_Photo, *pip.m_data);
        if (shown != &pip) Look(*shown);
        Confirm();
        Live(0.3f);
        Play({shown == &pip ? "expect Icons/Item" : "expect no Icons/Item"});
    }
}

// The server may take its time to confirm hearts, and a concert may begin.
TEST_F(FavouritesTest, WhatIsOpenFollowsWhomItShows) {
    CharacterModel &pip = *m_residents[0], &nori = *m_residents[1];
    // With her bookmark she is one of those the popup offers, and being free at first she isn't
    // marked as busy.
    nori.m_data->m_bookmark = true;
    Look(pip);
    // At level 0 the bonus is nought. Affection is then raised point by point, just until the
    // level is no longer 0, while this screen stays open.
    Play({"tap UICharacterFocusing/Affection", "until PhotosynthesisRatio \"+ 0%\" within 1", "wait 0.5"});
    while (pip.m_data->GetAffectionLevel() == 0) ++pip.m_data->m_affection;
    // Nobody tells the open screen about the new level, so it has to find the bonus of 5% by
    // itself. The same goes for the popup further down, once the resident in it is paused.
    Play({"until PhotosynthesisRatio \"+ 5%\" within 1.1", "back", "until no UICharacterAffection within 1", "wait 0.3",
          "tap UICharacterFocusing/Btn_Camera", "wait 0.5", "tap Btn_Call", "until UICharacterFavoritesPopup within 1",
          "wait 0.5", "expect no UICharacterFavoritesPopup/Busy"});
    nori.AI()->SetPause(true);
    Play({"until UICharacterFavoritesPopup/Busy within 1.1"});
}

TEST_F(FavouritesTest, WhereThereIsNoGroundNobodyIsPut) {
    UICharacterFocusing& screen = Look(*m_residents[0]);
    // So far out that there is no ground on which anybody could be put beside them.
    m_residents[0]->Owner()->SetPosition({2000, 0, 0});
    const glm::vec3 place = m_residents[1]->Owner()->Position();
    screen.OnCallFavoritesCharacter({m_residents[1]->m_data->Key});
    // No time has passed since the call, so a larger distance could only mean that they were moved
    // there. They must not be paused either, as they never joined a group.
    EXPECT_LT(glm::distance(m_residents[1]->Owner()->Position(), place), 0.5f);
    EXPECT_FALSE(m_residents[1]->AI()->IsPause());
    screen.OnClose();
    EXPECT_FALSE(m_residents[1]->IgnoreShowFlag);
}

TEST_F(FavouritesTest, NothingStandsBeforeAGroup) {
    CharacterModel& host = *m_residents.front();
    UICharacterFocusing& screen = Look(host);
    SceneObject* eye = CameraManager::Instance().m_worldCamera->Owner();
    SceneObject* wall = SceneObject::Create("Wall");
    wall->SetLayer(Layers::Houses);
    wall->Add<BoxCollider>()->SetSize({0.4f, 6, 0.4f});
    const glm::vec3 way = eye->Position() - host.m_pivot->Position();
    // The direction to the camera with the height taken out, so that the wall is moved along the
    // ground and not up towards the eye.
    const glm::vec3 ahead = glm::normalize(glm::vec3(way.x, 0, way.z));
    const glm::vec3 before = host.Owner()->Position();
    // Three units towards the camera and 0.7 to the side, since (z, 0, -x) is at right angles to
    // the way ahead. With ahead as (0, 0, 1) the wall stands at (0.7, 0, 3) from the host: beside
    // the line to the host, but in front of whoever is put next to them.
    wall->SetPosition(before + ahead * 3.0f + glm::vec3(ahead.z, 0, -ahead.x) * 0.7f);
    Live(0.1f);

    screen.OnCallFavoritesCharacter({m_residents[1]->m_data->Key, m_residents[2]->m_data->Key,
                                     m_residents[3]->m_data->Key, m_residents[4]->m_data->Key});
    Live(0.5f);
    for (size_t i = 0; i < 5; ++i) {
        const glm::vec3 body = m_residents[i]->Owner()->Position() + glm::vec3(0, 0.8f, 0);
        const glm::vec3 look = eye->Position() - body;
        // Looks from the body, 0.8 above the feet, to the camera. The ray ends at the eye, so
        // nothing behind the camera counts, and the mask lets it meet just houses and obstacles.
        EXPECT_FALSE(Physics::Raycast({body, glm::normalize(look)}, glm::length(look),
                                      1 << Layers::Houses | 1 << Layers::Obstacles))
            << i;
        EXPECT_LT(Apart(*m_residents[i], host), 2.5f);
        // More than 0.5 means that they face within 60 degrees of the camera.
        EXPECT_GT(glm::dot(m_residents[i]->Owner()->Forward(), glm::normalize(look)), 0.5f) << i << " turns away";
    }
    EXPECT_LT(glm::distance(host.Owner()->Position(), before), 10) << "a few steps are enough";
    wall->DestroyNow();
}

TEST_F(FavouritesTest, StrangersMakeWayForEverybodyOfAGroup) {
    UICharacterFocusing& screen = Look(*m_residents.front());
    screen.OnCallFavoritesCharacter({m_residents[1]->m_data->Key, m_residents[2]->m_data->Key,
                                     m_residents[3]->m_data->Key, m_residents[4]->m_data->Key});
    Live(0.5f);
    const glm::vec3 eye = CameraManager::Instance().m_worldCamera->Owner()->Position();
    const auto opacityOf = [](const CharacterModel& somebody) {
        return somebody.Owner()->GetInChildren<MeshRenderer>()->Opacity();
    };
    for (size_t i = 0; i < 5; ++i) {
        SCOPED_TRACE(i);
        // Indices 0 to 4 are the host and the four called ones, so this is the first who doesn't
        // belong to them.
        CharacterModel& stranger = *m_residents[5];
        const glm::vec3 member = m_residents[i]->Owner()->Position(), way = eye - member;
        // Paused, so that they stay where they are put while half a second passes.
        stranger.AI()->SetPause(true);
        // A quarter of the way to the camera, but on the member's own height. From there the
        // stranger has to vanish completely while the member stays solid.
        stranger.Owner()->SetPosition(member + glm::vec3(way.x, 0, way.z) * 0.25f);
        Live(0.5f);
        EXPECT_EQ(opacityOf(stranger), 0);
        EXPECT_EQ(opacityOf(*m_residents[i]), 1);
        // The same distance on the far side, where they hide nobody. Here they must become visible
        // again, which also gives the next round a fresh start.
        stranger.Owner()->SetPosition(member - glm::vec3(way.x, 0, way.z) * 0.25f);
        Live(0.5f);
        EXPECT_EQ(opacityOf(stranger), 1) << "behind them";
    }
}

TEST_F(FavouritesTest, AtTheLastLevelThereIsNoNextHeart) {
    CharacterModel& pip = *m_residents.front();
    // Far beyond what the last level takes, so there is no next level to reckon with.
    pip.m_data->m_affection = 1000000;
    UICharacterFocusing& screen = Look(pip);
    // Collects errors from here on. It has to exist before the updates, which run with and without
    // a new level and must get by without a next heart in both cases.
    const Log::Capture log;
    for (const bool isNewLevel : {true, false}) {
        screen.AffectionUpdate(CharacterAffectionManager::Take_Photo, 0, 1000000, isNewLevel);
        Live(3);
    }
    Play({"expect UICharacterFocusing/AffectionLevel-5 fill 1", "tap UICharacterFocusing/Affection",
          "until UICharacterAffection within 1", "wait 0.5", "expect Now/AffectionLevel-5",
          "expect PhotosynthesisRatio \"+ 25%\"", "expect no UICharacterAffection/Next", "back",
          "until no UICharacterAffection within 1", "wait 0.3", "expect UICharacterFocusing/Btn_Modify"});
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}

TEST_F(FavouritesTest, OnlyWhoseFriendIsThereIsAskedToFeedThem) {
    Look(*m_residents[0]);
    // The button goes away once it is tapped and comes back after the friend has been fed, within
    // the five and a half seconds that follow.
    Play({"tap UICharacterFocusing/Btn_Feeding", "wait 0.4", "expect no UICharacterFocusing/Btn_Feeding"});
    Live(5.5f);
    Play({"expect UICharacterFocusing/Btn_Feeding"});
    Look(*m_residents[1]);
    Play({"expect no UICharacterFocusing/Btn_Feeding"});
}

// Somebody who looks that way needn't turn, and yet has to wait.
TEST_F(FavouritesTest, WhoIsCalledFromAfarIsFedOnceTheyAreThere) {
    CharacterModel& pip = *m_residents[0];
    CharacterBaseModel& chick = *CharacterManager::Instance().Get(pip.m_friendKey);
    Look(pip);
    // Straight ahead, so that the resident needn't turn. Nothing but the distance can then hold
    // back the feeding.
    chick.Owner()->SetPosition(pip.Owner()->Position() + 8.0f * pip.Owner()->Forward());
    Play({"tap UICharacterFocusing/Btn_Feeding"});
    const auto feeds = [&] { return pip.m_animation->IsCurrentStateType(CharacterAnimationState::Event1); };
    // Each call is shorter than a step and so makes exactly one, which gives them about two
    // seconds. Stopping in the very step in which feeding starts makes the distance below that of
    // the first moment.
    for (int i = 0; i < 60 && !feeds(); ++i) Live(0.03f);
    EXPECT_TRUE(feeds());
    EXPECT_LT(Apart(pip, chick), 1.5f);
}

TEST_F(FavouritesTest, AFriendWhoCantKeepUpIsMetAndFed) {
    constexpr float Far = 8;
    CharacterModel& pip = *m_residents[0];
    CharacterBaseModel& snail = *CharacterManager::Instance().Get(pip.m_friendKey);
    snail.AI()->m_velocity = 0.15f;
    const auto* farthest = *std::ranges::max_element(m_residents, {}, [&](auto* each) { return Apart(pip, *each); });
    // Puts the snail where the farthest resident stands, a place that can surely be stood on,
    // instead of inventing coordinates.
    snail.Owner()->SetPosition(farthest->Owner()->Position());
    // With idling as the one choice the slow friend won't come closer by chance. Whatever both
    // were doing is ended afterwards, so that it can't carry on.
    snail.AI()->m_weightTable = {{CharacterBaseAI::BehaviorType::Idle, 1}};
    for (CharacterBaseAI* each : {pip.AI(), snail.AI()}) each->ResetDoingNow(true);
    // If everybody happened to live close together, the meeting would prove nothing, so the test
    // stops here.
    ASSERT_GE(Apart(pip, snail), Far);
    // Leaves the resident no other choice than to see their friend. They have about a minute to
    // get there, and it is the friend's animation that tells of success.
    pip.AI()->m_weightTable = {{CharacterBaseAI::BehaviorType::InteractionNPC, 1}};
    const auto eats = [&] { return snail.m_animation->IsCurrentStateType(CharacterAnimationState::Event1); };
    for (int i = 0; i < 600 && !eats(); ++i) Live(0.1f);
    EXPECT_TRUE(eats());
    EXPECT_LT(Apart(pip, snail), 2);
}
}  // namespace
