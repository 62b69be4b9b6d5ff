/*
 * Tests how the hatchery brings a child to the island: from the bubble that offers one, through
 * payment and naming, to the server's reply and the first look at the newborn. The fixture loads
 * the Main scene with hearts for one child. Begin starts the hatchery by hand, GiveName plays the
 * player's taps, and LetItCome answers the request, so a test decides itself how long the server
 * takes. Time passes by Pass and Play, or by Live, which also moves the characters and gives
 * waiting island shows their turn. Tests that measure the picture are skipped where no device can
 * be opened.
 */
#include "facilities/hatchery.h"

#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "activities/nursery_spot.h"
#include "actors/character_logic.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/child_model.h"
#include "actors/hatchery_spot.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/resident_operations.h"
#include "core/camera_manager.h"
#include "core/clear_view.h"
#include "data/signed_in.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/mesh_renderer.h"
#include "facilities/nursery.h"
#include "hud/island_shows.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "plays/sight.h"
#include "residents_ui/ui_population_manager.h"
#include "scenes/main_controller.h"
#include "tutorial/guide.h"
#include "ui/game_notification_manager.h"

namespace {
constexpr int32_t HatcheryID = 3, NurseryID = 5, LibraryID = 19, Hearts = 4, Crumbs = 41;

// A hatchery on the island of somebody who has the price of one child.
class HatcheryTest : public ScreenTest {
protected:
    // The facility and the items are put into the account before Enter loads the scene, so the
    // scene finds a hatchery on the island.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserFacilities->Add(HatcheryID, 1, 1, 1, Now());
        // Exactly the price of one child. A test that wants another one has to set the amount
        // again.
        UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost());
        UserData::UserInventory->Set(Crumbs, 0);  // or the chick could grow
        Enter();
    }
    // May be called again within a test, after a building was added for instance. The scene is
    // then a new one, so m_hatchery is fetched afresh and Begin has to follow.
    void Enter() {
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        MainController::Instance()->SetSurroundings(true);
        m_hatchery = MainController::Instance()->GetFacilities<Hatchery>();
    }
    // Kept apart from Enter so that a test can still change the hearts, the guides or the children
    // before the hatchery starts.
    void Begin() {
        m_hatchery->Init(MainController::Instance()->WorldSpaceCanvas());
        m_hatchery->OnMainSceneStart();
    }
    // Welcomes a child in the album, by the name that is proposed.
    void GiveName() {
        Screens().ShowUI<UIPopulationManager>();
        Play({"wait 1", "tap Faces/UIPopulationSlot/Btn_Action", "until UIMessagePopup within 1", "wait 0.5",
              "tap UIMessagePopup/PositiveBtn", "until UITextEditorPopup within 6", "wait 0.5",
              "tap UITextEditorPopup/PositiveBtn", "wait 2"});
    }
    // With everybody who walks there.
    static void Live(float seconds) {
        // Steps of a thirtieth of a second, so Live(2) makes about 60 frames. In each of them the
        // world moves first, then the characters, and then a waiting show may begin.
        for (float time = 0; time < seconds; time += 1 / 30.0f) {
            World::Frame(1 / 30.0);
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
            IslandShows::PlayNext();
        }
    }
    // The child who was asked for first.
    void LetItCome(const char* uid) {
        // Needs a request under way, so GiveName or the same taps come first. The caller chooses
        // the uid, because the tests look the child up by it; the name is "Pim" whatever was
        // confirmed in the popup.
        WebResponse::CreateChild reply;
        reply.serverTime = Now().ToText();
        reply.newOne = {uid, "Pim", 1001, Now().AddSeconds(600).ToText()};
        m_http.Answer(WriteJson(reply));
    }
    // Belongs to the scene that Enter loaded last.
    Hatchery* m_hatchery = nullptr;
};

TEST_F(HatcheryTest, ItsBubbleShowsWhileSomebodyCouldCome) {
    Begin();
    // OnUpdate(0) lets the hatchery judge the changed hearts and children without any time
    // passing.
    const auto isShown = [this] {
        m_hatchery->OnUpdate(0);
        return m_hatchery->m_floatingUI->Owner()->IsActive();
    };
    EXPECT_TRUE(isShown());
    UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost() - 1);
    EXPECT_FALSE(isShown());
    UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost() * 1000);
    // With plenty of hearts only the beds count. A child is added after each check, so the bubble
    // has to show with 0, 1 and 2 children and be gone with 3.
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(isShown());
        UserData::UserChildren->Add({std::to_string(i), "", 1001, "2026-05-01T10:10:00Z"});
    }
    EXPECT_FALSE(isShown()) << "every bed is taken";
}

// The set of names is shared by all kinds, because two children of different kinds mustn't be
// called the same either. It starts anew with each language.
TEST_F(HatcheryTest, SuggestsANameOfItsOwnForEverybodyWhoCanEverCome) {
    // Begins at 1, so the language with the value 0 is left out.
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        UserData::UserCharacter->Clear();
        UserData::UserChildren->Clear();
        std::set<std::string> names;
        for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>())
            for (int i = 0; i < kind.MaxCount; ++i) {
                // Each suggestion is given to a child before the next one is asked for.
                // SuggestName has to avoid the names already on the island, and insert reports a
                // repeated one by a false second.
                const std::string name = CharacterLogic::SuggestName(kind);
                EXPECT_TRUE(names.insert(name).second) << name << " in " << Localization::KITLanguageType();
                UserData::UserChildren->Add({name, name, kind.Key(), "2026-05-01T10:10:00Z"});
            }
    }
}

// The guide has to wait for two things, the price and a free camera. It then leads through the
// purchase, goes on while the child is awaited and looked at, and ends with its pages.
TEST_F(HatcheryTest, LeadsANewPlayerToTheFirstChild) {
    UserData::CompletedGuideField = 0;
    const BigInt price = UserData::GetCharacterCreateCost();
    UserData::UserInventory->Set(Hearts, price - 1);
    Begin();
    Play({"wait 0.5", "expect no UIHighlight"});
    EXPECT_FALSE(UserData::PlayingGuide) << "who can't pay would be stuck in it";
    // Nor does it take the camera from somebody at whom the player looks closely.
    MainController& main = *MainController::Instance();
    // From here on the price is there, but the statue has the camera. Three seconds without a
    // highlight show that the guide holds back; only after "back" may it begin.
    main.OnFocusIn(Scenes::Find("Statue"), {5, 30});
    UserData::UserInventory->Set(Hearts, price);
    Play({"wait 3", "expect no UIHighlight", "back"});
    Play({"until UIHighlight within 4", "expect UITutorialDialogue", "wait 1.6"});
    // The click on the bubble is what the guide has asked for. Its dialogue has to go then, while
    // a highlight stays for the next step in the list.
    m_hatchery->m_floatingUI->OnClick();
    Play({"until UIPopulationManager within 1", "wait 2", "expect UIHighlight", "expect no UITutorialDialogue",
          "tap Faces/UIPopulationSlot/Btn_Action", "until UIMessagePopup within 1", "wait 2",
          "tap UIMessagePopup/PositiveBtn", "until UITextEditorPopup within 6", "wait 0.5",
          "tap UITextEditorPopup/PositiveBtn", "wait 2"});
    // The purchase and the name are done, but the guide mustn't end before the server has
    // answered, or its pages would come before there is a child.
    EXPECT_TRUE(UserData::PlayingGuide) << "until the child is there";
    LetItCome("pim");
    Pass(5);
    EXPECT_EQ(GuideScreens::CloseThePages(), "") << "while the player looks at it";
    Play({"back", "until UITutorialGuidePopup within 4"});
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::CreateChild));
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide9");
    EXPECT_FALSE(UserData::PlayingGuide);
}

// Also once the library stands where the eye comes down.
TEST_F(HatcheryTest, TheSeedAndTheChildAreSeenAllTheWay) {
    // Opens a device only if none is open yet. Without one the test is skipped and doesn't fail.
    if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
    Device::SetSize({108, 192});
    // The first pass has no library, the second adds one of grade 4. Both load the scene again, so
    // that the new building stands in it, and both set the hearts again for another purchase.
    for (const int32_t grade : {0, 4}) {
        SCOPED_TRACE(grade);
        if (grade > 0) UserData::UserFacilities->Add(LibraryID, 150, grade, 1, Now());
        UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost());
        Enter();
        Begin();
        // Looks about ten times a second, so 2 seconds give some 20 looks. ASSERT_TRUE leaves only
        // this lambda: it keeps an empty sight from being read, but the test itself goes on.
        const auto watch = [](const SceneObject& body, float seconds) {
            for (float time = 0; time < seconds; time += 0.1f) {
                Live(0.1f);
                const auto sight = Sight::Of(body);
                ASSERT_TRUE(sight) << time;
                EXPECT_GT(sight->body, 0.95f) << time;
                EXPECT_LT(sight->wall, 0.02f) << time;
            }
        };
        // These are the first taps of GiveName, played here on their own because the seed has to
        // be watched between the purchase and the naming.
        Screens().ShowUI<UIPopulationManager>();
        Play({"wait 1", "tap Faces/UIPopulationSlot/Btn_Action", "until UIMessagePopup within 1", "wait 0.5",
              "tap UIMessagePopup/PositiveBtn", "until no UIHeader within 2"});
        watch(*m_hatchery->m_seed, 2);
        Play({"until UITextEditorPopup within 6", "wait 0.5", "tap UITextEditorPopup/PositiveBtn", "wait 2"});
        // The account lives through both passes, so each child needs a uid of its own: pim-0 and
        // pim-4.
        const std::string uid = "pim-" + std::to_string(grade);
        LetItCome(uid.c_str());
        Live(0.1f);
        const auto* child = CharacterManager::Instance().Get<ChildModel>(uid);
        ASSERT_TRUE(child);
        watch(*child->Owner(), 3);
        // Gives the look time to end before the next pass loads the scene again.
        Live(12);
    }
}

// Also if the reply comes while it heaves.
TEST_F(HatcheryTest, TheBedLiesFlatAgainOnceTheChildIsThere) {
    Begin();
    GiveName();
    // Short enough that the bed is still moving when the reply comes. Three seconds later its
    // scale has to be exactly 1 on every axis, with no remainder of the movement.
    Live(0.7f);
    LetItCome("pim");
    Live(3);
    EXPECT_EQ(m_hatchery->Owner()->Need("SeedBed").LocalScale(), glm::vec3(1));
}

// However slow the server is, and however many houses there are.
TEST_F(HatcheryTest, NothingComesBetweenTheNameAndTheFirstLookAtTheChild) {
    if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
    Device::SetSize({108, 192});
    for (const int32_t level : {1, 14}) {
        SCOPED_TRACE(level);
        UserData::Level = level;
        UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost());
        Enter();
        Begin();
        // Records in which order the show and the guide get their turn. Both are made to wait
        // during the naming and have to stay out until the look at the child is over; then the
        // show goes first and the guide second.
        std::string story;
        const auto play = [&story]() -> Routine {
            story += "show ";
            Screens().Hide("UICoroutineSkip");
            co_return;
        };
        GiveName();
        // The guide ends as soon as it has made its entry, so it isn't still in progress when the
        // next level begins.
        Guide guide("News");
        guide.TakeTurnOnIsland();
        guide.Start([&story] {
            story += "guide ";
            Guide::End();
        });
        IslandShows::Await({m_hatchery, "Show", play, [] {}});
        // Twenty seconds without a reply play the slow server.
        Live(20);
        EXPECT_EQ(story, "");
        const std::string uid = "pim-" + std::to_string(level);
        LetItCome(uid.c_str());
        // The waits add up, so the child is looked at about 4, 7 and 9 seconds after the reply,
        // and has to be in full view with its face each time.
        for (const float seconds : {4, 3, 2}) {
            Live(seconds);
            const auto* child = CharacterManager::Instance().Get<ChildModel>(uid);
            ASSERT_TRUE(child);
            const auto sight = Sight::Of(*child->Owner());
            ASSERT_TRUE(sight);
            EXPECT_GT(sight->body, 0.98f);
            EXPECT_TRUE(sight->hasFace);
            const Camera& camera = *Camera::Main();
            const Figure figure = Figure::Of(*child->Owner());
            const glm::vec3 top = figure.feet + glm::vec3(0, figure.height, 0);
            // The height of the child in the picture, from its feet to its top. It has to fill
            // more than a third: in a picture 192 high, more than 64.
            const float height = camera.WorldToScreen(top).y - camera.WorldToScreen(figure.feet).y;
            EXPECT_GT(height, camera.PictureSize().y / 3);
        }
        EXPECT_EQ(story, "");
        // Nobody presses "back" here, so the look has to end by itself within these ten seconds
        // and let the others in.
        Live(10);
        EXPECT_EQ(story, "show guide ");
    }
}

// Pam is already there and could be fetched at once. The nursery has to leave her alone while pim
// is awaited and while he is looked at, and may take her only when the player has gone back.
TEST_F(HatcheryTest, TheNannyFetchesNobodyBeforeTheNewbornWasSeen) {
    UserData::UserFacilities->Add(NurseryID, 1, 1, 1, Now());
    // The scene that SetUp loaded knows nothing of the nursery added above, so it is loaded once
    // more.
    Enter();
    Begin();
    auto& nursery = *MainController::Instance()->GetFacilities<Nursery>();
    nursery.Init(MainController::Instance()->WorldSpaceCanvas());
    nursery.OnMainSceneStart();
    ChildData& pam = UserData::UserChildren->Add({"pam", "Pam", 1001, Now().AddSeconds(600).ToText()});
    const ChildModel& child = *HatcherySpot::Instance().NewOne(pam);
    UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost());
    // Runs the nursery's spot once without time passing, then reads from the child whether she has
    // become its guest.
    const auto isFetched = [&] {
        nursery.m_spot->OnUpdate(0);
        return child.AI()->m_pairingMode == PairMode::Guest;
    };
    GiveName();
    EXPECT_FALSE(isFetched());
    LetItCome("pim");
    Pass(5);
    EXPECT_FALSE(isFetched());
    Play({"back", "wait 2"});
    EXPECT_TRUE(isFetched());
}

TEST_F(HatcheryTest, ThePlayerStaysUntilEverybodyHasLanded) {
    Begin();
    GiveName();
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    // The player counts as staying while the camera is held, less than 10 units from the hatchery,
    // and the header is away.
    const auto isThere = [&] {
        const glm::vec3 way = camera.Owner()->Position() - m_hatchery->Owner()->Position();
        return camera.IsTaken() && glm::length(way) < 10 && !Screens().IsShowUI("UIHeader");
    };
    // Sent before the waiting begins, so that each step of pass can see it being held back.
    GameNotificationManager::Toast("News");
    // Checks every 0.2 seconds, because a short return to the island in between would go unnoticed
    // at the end. A failed ASSERT leaves only this lambda.
    const auto pass = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.2f) {
            Pass(0.2f);
            ASSERT_TRUE(isThere()) << time;
            ASSERT_FALSE(Screens().IsShowUI("UIBasicNotification")) << time;
        }
    };
    pass(6);
    // Pam comes without a reply: she is put into the account as unseen and straight into the
    // hatchery. Pim's reply follows at once, so two newborns wait for their look together.
    UserData::UserChildren->Add({"pam", "Pam", 1001, Now().AddSeconds(600).ToText()}).m_isUnseen = true;
    HatcherySpot::Instance().NewOne(*UserData::UserChildren->Get("pam"));
    LetItCome("pim");
    pass(18);
    // Both must have been shown within the 18 seconds, not just the one who came first.
    for (const char* uid : {"pim", "pam"}) EXPECT_FALSE(UserData::UserChildren->Get(uid)->m_isUnseen) << uid;
    Pass(6);
    EXPECT_TRUE(Screens().IsViewFree());
    EXPECT_TRUE(Screens().IsShowUI("UIBasicNotification"));
}

TEST_F(HatcheryTest, ATapBeforeTheChildLeapsDoesntLeaveIt) {
    Begin();
    GiveName();
    LetItCome("pim");
    // The first tap falls 0.6 seconds after the reply and must do nothing. The same tap some two
    // seconds later ends the look and brings the header back.
    Play({"wait 0.6", "tap 540 960", "wait 2"});
    EXPECT_TRUE(CameraManager::Instance().m_worldCamera->IsTaken());
    Play({"tap 540 960", "until UIHeader within 3"});
}

// The waiting holds messages back, as the test with two newborns shows. Leaving before the reply
// has to release them, or they would be held until a child comes.
TEST_F(HatcheryTest, WhoeverGoesHomeBeforeTheChildIsThereGetsTheirMessages) {
    Begin();
    GiveName();
    Play({"back", "until UIHeader within 3"});
    GameNotificationManager::Toast("News");
    Play({"until UIBasicNotification within 1"});
}

TEST_F(HatcheryTest, SomebodyWhoComesWhileThePlayerLeavesAnotherNewbornIsSeenAsWell) {
    Begin();
    // Orders two children and leaves both requests open, so the replies can be given one by one
    // later. The hearts are set again for each, as they pay for one only.
    for (int i = 0; i < 2; ++i) {
        UserData::UserInventory->Set(Hearts, UserData::GetCharacterCreateCost());
        GiveName();
        Play({"back", "until UIHeader within 3"});
    }
    LetItCome("pim");
    Play({"until UIFirstLook within 3", "wait 2", "back", "wait 0.5"});
    // The second reply comes half a second after "back", while the first look is being left. It
    // has to get a look of its own and not be lost in the change.
    LetItCome("pam");
    Play({"until UIFirstLook within 4", "wait 2.5"});
    EXPECT_FALSE(UserData::UserChildren->Get("pam")->m_isUnseen);
}

// Somebody within the bed's reach has to become invisible for the look, with an opacity of 0, and
// visible again after it. Somebody 12 units away isn't touched at all.
TEST_F(HatcheryTest, NobodyElseStandsInTheBedWhenTheNewbornIsSeenAfterAll) {
    Begin();
    GiveName();
    Play({"back", "until UIHeader within 3", "wait 2"});
    const glm::vec3 bed = m_hatchery->Owner()->Find("SeedBed")->Position();
    const std::vector<CharacterModel*> residents = CharacterManager::Instance().GetAll<CharacterModel>(false);
    const auto opacities = [&] {
        std::vector<float> all;
        for (const CharacterModel* each : {residents[0], residents[1]})
            all.push_back(each->Owner()->GetInChildren<MeshRenderer>()->Opacity());
        return all;
    };
    for (const auto& [i, aside] : {std::pair(0, 0.7f), {1, 12.0f}}) {
        // Paused, so that nobody walks away from the place where the test has put them.
        residents[i]->AI()->SetPause(true);
        residents[i]->Owner()->SetPosition(bed + glm::vec3(aside, 0, 0));
    }
    LetItCome("pim");
    Live(4);
    ASSERT_TRUE(Screens().IsShowUI("UIFirstLook"));
    EXPECT_EQ(opacities(), (std::vector<float>{0, 1}));
    Play({"back"});
    Live(2);
    EXPECT_EQ(opacities(), (std::vector<float>{1, 1}));
}

TEST_F(HatcheryTest, TheNewbornTurnsToWhoeverHasTurnedAroundIt) {
    Begin();
    GiveName();
    LetItCome("pim");
    Pass(6);
    const SceneObject& child = *CharacterManager::Instance().Get<ChildModel>("pim")->Owner();
    // The cosine of the angle between the child's view and the way to the camera: 1 is straight at
    // it, 0 is sideways. The height is left out, since the child turns on the ground and the
    // camera may be above it.
    const auto looksHere = [&child] {
        const glm::vec3 way = CameraManager::Instance().m_worldCamera->Owner()->Position() - child.Position();
        return glm::dot(child.Forward(), glm::normalize(glm::vec3(way.x, 0, way.z)));
    };
    // A quick swipe takes the camera around faster than the child can follow. Below 0.3 it looks
    // more than 72 degrees past the camera; above 0.95, two seconds later, less than 19.
    Play({"drag 540 960 500 0 0.15"});
    EXPECT_LT(looksHere(), 0.3f);
    Pass(2);
    EXPECT_GT(looksHere(), 0.95f);
}

TEST_F(HatcheryTest, AYellowNewbornIsYellowAtNight) {
    if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
    Device::SetSize({108, 192});
    OpenSample("Mood", "Night");
    Begin();
    GiveName();
    LetItCome("pim");
    Live(7);
    const Pixels picture = Device::Capture();
    const Camera& camera = *Camera::Main();
    const Figure figure = Figure::Of(*CharacterManager::Instance().Get<ChildModel>("pim")->Owner());
    const glm::vec2 brow = camera.WorldToScreen(figure.feet + glm::vec3(0, 0.5f * figure.height, 0));
    // The screen counts its rows from below and the picture from above, so the row is turned over:
    // of 192 rows, row 50 becomes 192 - 1 - 50 = 141.
    const glm::u8vec4 colour = picture.At(static_cast<int>(brow.x), picture.size.y - 1 - static_cast<int>(brow.y));
    // Yellow has much red and little blue, so the ratio of the two tells it from white or grey,
    // however dark the picture is.
    EXPECT_GT(colour.r, 1.45f * static_cast<float>(colour.b));
}

TEST_F(HatcheryTest, TheLookEndsWithWhomItIsAt) {
    Begin();
    GiveName();
    LetItCome("pim");
    Pass(4);
    ASSERT_TRUE(Screens().IsShowUI("UIFirstLook"));
    // Takes the child away in the middle of its look. The look has to notice and end, or the
    // screen and the queue of shows would stay taken for good.
    CharacterManager::Instance().Get<ChildModel>("pim")->Owner()->Destroy();
    Pass(3);
    EXPECT_FALSE(Screens().IsShowUI("UIFirstLook"));
    EXPECT_FALSE(IslandShows::IsPlaying());
    EXPECT_TRUE(Screens().IsViewFree());
}

TEST_F(HatcheryTest, ALookThatFailsEnds) {
    Begin();
    GiveName();
    // Without this object the look fails on its way. It must still give the view back, and the
    // child counts as seen all the same.
    m_hatchery->Owner()->Find("Landing")->DestroyNow();
    LetItCome("pim");
    Pass(4);
    EXPECT_FALSE(Screens().IsShowUI("UIFirstLook"));
    EXPECT_TRUE(Screens().IsViewFree());
    EXPECT_FALSE(UserData::UserChildren->Get("pim")->m_isUnseen);
}

TEST_F(HatcheryTest, LeadsNobodyToWhatTheyHaveFoundAlone) {
    UserData::CompletedGuideField = 0;
    // With a child already there, the guide has nothing left to lead to. It skips the highlights
    // and goes straight to the pages that end the full guide too.
    UserData::UserChildren->Add({"pim", "Pim", 1001, "2026-05-01T10:10:00Z"});
    Begin();
    Play({"wait 0.5", "expect no UIHighlight"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide9");
}
}  // namespace
