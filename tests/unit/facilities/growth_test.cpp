/*
 * Follows children from the hatchery to becoming residents, at three depths. GrowthRequests uses
 * the calls of the game and compares the player's data with the account at the server;
 * GrowthAtServer sends bare requests to see what the server refuses and gives. NurseryTest opens
 * the island without that server and watches children walk, lie down in shells and wait for their
 * growth. Orders to the server come before the sign-in, and Open must have run before m_nursery is
 * used.
 */
#include "../ui/screen_test.h"

#include "../server/requests_test.h"
#include "activities/nursery_spot.h"
#include "actors/character_body.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_requests.h"
#include "actors/child_model.h"
#include "actors/child_requests.h"
#include "actors/growth_requests.h"
#include "actors/path_finder_manager.h"
#include "common/account/inventory.h"
#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/wire/account_operations.h"
#include "common/wire/resident_operations.h"
#include "common/wire/user_account.h"
#include "engine/picture/device.h"
#include "engine/picture/material.h"
#include "engine/picture/renderer.h"
#include "engine/random.h"
#include "engine/text_template.h"
#include "facilities/growing_up.h"
#include "facilities/growth_spot.h"
#include "facilities/nursery.h"
#include "net/server_sync_time.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "plays/sight.h"
#include "residents_ui/ui_child_focusing.h"
#include "scenes/main_controller.h"
#include "workers/nursery_worker.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

constexpr int32_t Stones = 3, Pip = 1001;

// A player of the real server who has a child.
class GrowthRequests : public RequestsTest {
protected:
    // The constructor runs before SetUp, so the house and the goods are ordered before the base
    // class begins its work.
    GrowthRequests() {
        m_home.server.Order("facility 3 1");
        m_home.server.Order("give 4 100000");
        m_home.server.Order("give 3 15");
    }
    void SetUp() override {
        RequestsTest::SetUp();
        WebRequestAPI::CreateChild(Pip, "Momo", {});
        Frames(10);
        // The id is made elsewhere and has to be looked up once the reply has come. Dummies are
        // children too in this container, but not ones who can grow up.
        for (const ChildData& child : UserData::UserChildren->GetAll())
            if (!child.m_dummy) m_momo = child.Key;
        ASSERT_NE(m_momo, "");
    }
    std::string m_momo;
};

TEST_F(GrowthRequests, MakeAResidentOnceThoughTheReplyGetsLost) {
    const WebResponse::UserAccount before = AtServer();
    std::map<int32_t, BigInt> had;
    for (const DSItem& item : TableDataManager::TableOf<DSItem>())
        had[item.Key()] = UserData::UserInventory->GetCount(item.Key());
    int grown = 0;
    int32_t present = 0;
    // The reply to the next request is lost, so the game has to ask again, and the server must
    // recognise the repetition. Otherwise there would be two residents, two presents or an error
    // for a child already gone.
    m_home.server.Order("drop");
    // Cleared here so that the check below proves that the growth itself asked for the rebuild.
    UserData::RefreshCapability = false;
    WebRequestAPI::GrowthUp(m_momo, true, [&](CharacterData& resident, int32_t packageID) {
        ++grown;
        EXPECT_EQ(resident.m_nickName, "Momo");
        EXPECT_THAT(resident.m_inventory, ElementsAre(resident.m_skinID)) << "nothing but a colour";
        present = packageID;
    });
    // Long enough for the lost reply and the repetition; elsewhere 10 frames do.
    Frames(60);
    EXPECT_EQ(grown, 1);
    EXPECT_TRUE(UserData::RefreshCapability);
    EXPECT_FALSE(UserData::UserChildren->Get(m_momo));
    const WebResponse::UserAccount account = AtServer();
    EXPECT_THAT(account.userChildren, IsEmpty());
    ASSERT_THAT(account.userCharacter, SizeIs(before.userCharacter.size() + 1));
    EXPECT_EQ(account.userCharacter.back().characterID, Pip);
    EXPECT_EQ(UserData::UserCharacter->Count(), before.userCharacter.size() + 1);
    const auto items = RowsOf<DSPackage_Setting>(present);
    EXPECT_FALSE(items.empty());
    // The gain must match on both sides, so neither the game nor the server has given the present
    // twice. Each row is compared with the whole gain of its item, which means that a package may
    // list an item only once.
    for (const DSPackage_Setting& item : items) {
        const int32_t id = item.ItemID;
        EXPECT_EQ((UserData::UserInventory->GetCount(id) - had[id]).ToString(), item.Count) << id;
        EXPECT_EQ((Inventory::Count(account, id) - Inventory::Count(before, id)).ToString(), item.Count) << id;
    }
    EXPECT_THAT(m_log.Errors(), IsEmpty());
}

TEST_F(GrowthRequests, SellAnotherName) {
    const BigInt before = UserData::UserInventory->GetCount(Stones);
    int done = 0;
    WebRequestAPI::UpdateCharacterNickName(m_momo, "Momochi", [&] { ++done; });
    Frames(10);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(AtServer().userChildren.at(0).nickName, "Momochi");
    // The name is changed by a call for characters, though Momo is still a child, and the price in
    // stones is taken exactly once.
    EXPECT_EQ(UserData::UserInventory->GetCount(Stones), before - GameSetting::Int("ModifyCharacterNameRequiredValue"));
}

// A new player who has a hatchery from the next sign-in on.
class GrowthAtServer : public ServerTest {
protected:
    GrowthAtServer() {
        TableDataManager::Instance().Load();
        // The account must exist before anything can be ordered for it, and the tables before the
        // account.
        game.Send(game.Make<WebRequest::CreateUserAccount>());
        home.server.Order("facility 3 1");
    }
};

TEST_F(GrowthAtServer, RefusesWhoIsTooYoungAndWhatIsNoName) {
    home.server.Order("give 3 100");
    game.SignIn();
    auto birth = game.Make<WebRequest::CreateChild>();
    birth.characterID = Pip;
    // The Hangul filler: a letter by its class, so it isn't trimmed like a space, but it leaves
    // the name blank to the eye.
    birth.nickName = "\u3164";
    EXPECT_NE(game.Send(birth).result, 0) << "nothing to see";
    birth.nickName = "";  // that of the tables
    const std::string child = game.Send(birth).newOne.uid;

    const auto grow = [&](const std::string& uid, bool ignoreTime) {
        auto request = game.Make<WebRequest::GrowthUp>();
        request.childID = uid;
        request.ignoreTime = ignoreTime;
        return game.Send(request).result == 0;
    };
    const auto rename = [&](const std::string& name) {
        auto request = game.Make<WebRequest::UpdateCharacterNickName>();
        request.characterID = child;
        request.nickName = name;
        return game.Send(request).result == 0;
    };
    EXPECT_FALSE(rename("  "));
    // Exactly 13 characters, with the space.
    EXPECT_FALSE(rename("Thirteen long"));
    // The spaces around it go, those within stay. The family is three figures held together by two
    // invisible joiners, which must not be dropped. The trimmed name has 24 bytes, so a limit that
    // counted bytes would refuse it.
    EXPECT_TRUE(rename(" Ünü 👨‍👩‍👧 "));
    EXPECT_EQ(game.Account().userChildren.at(0).nickName, "Ünü 👨‍👩‍👧");
    EXPECT_FALSE(grow("nobody", true));
    // The child was born a moment ago, so it can grow only if the time is ignored.
    EXPECT_FALSE(grow(child, false));
    EXPECT_TRUE(grow(child, true));
    EXPECT_FALSE(grow(child, true)) << "twice";
}

TEST_F(GrowthAtServer, GivesSomebodyNewAColourThatNoneOfTheirKindWears) {
    home.server.Order("facility 13 1");
    game.SignIn();
    std::vector<int32_t> colours;
    // Each child grows up before the next is born, so every choice already sees the colours given
    // before it.
    for (int i = 0; i < 4; ++i) {
        auto birth = game.Make<WebRequest::CreateChild>();
        birth.characterID = Pip;
        auto growth = game.Make<WebRequest::GrowthUp>();
        growth.childID = game.Send(birth).newOne.uid;
        growth.ignoreTime = true;
        const ServerParameter::Character newOne = game.Send(growth).newOne;
        colours.push_back(newOne.skinID);
        // A vector of one element, the colour, or of none if the colour is 0: the comparison
        // serves as the length.
        EXPECT_EQ(newOne.inventory, std::vector<int32_t>(newOne.skinID != 0, newOne.skinID));
    }
    // The first Pip there is as yellow as all are born. Nobody at all wears cream, one of another kind each the others,
    // of which the later ones come first: players have got them since.
    constexpr int32_t Cream = 2111001, Sky = 2111004, Lilac = 2111005, Rose = 2111007;
    EXPECT_THAT(colours, ElementsAre(Cream, Rose, Lilac, Sky));
}

// How different two colours are to the eye; below 13, one has to compare them (the distance in CIE L*a*b*).
float Difference(const glm::vec3& one, const glm::vec3& other) {
    // The colour is made linear, turned into XYZ and its cube root taken, much as the eye feels
    // it. Each row of the matrix as written is what red, green or blue adds to X, Y and Z; the
    // columns each sum to 1, so white becomes 1, 1, 1 without dividing. The constant 16 of the
    // lightness is left out because it cancels in a distance: black and white are 116 apart.
    const auto lab = [](const glm::vec3& colour) {
        const glm::vec3 light = glm::pow(colour, glm::vec3(2.2f));
        const glm::mat3 toXyz{{0.434f, 0.213f, 0.018f}, {0.376f, 0.715f, 0.109f}, {0.190f, 0.072f, 0.873f}};
        const glm::vec3 felt = glm::pow(toXyz * light, glm::vec3(1 / 3.0f));
        return glm::vec3(116 * felt.y, 500 * (felt.x - felt.y), 200 * (felt.y - felt.z));
    };
    return glm::distance(lab(one), lab(other));
}

// Also beside the colour that their kind is born with.
TEST_F(GrowthAtServer, NobodyNewLooksLikeAnotherOfTheirKind) {
    // With one of every colour and 60 residents, the kinds get crowded enough for similar colours
    // to meet.
    for (const DSCharacter_Color& colour : TableDataManager::TableOf<DSCharacter_Color>())
        home.server.Order(fmt::format("give {} 1", colour.Key()));
    home.server.Order("residents 60");
    game.SignIn();
    std::map<int32_t, std::vector<glm::vec3>> kinds;
    for (const ServerParameter::Character& each : game.Account().userCharacter) {
        const SceneObject* somebody = CreateFrom(RowOf<DSCharacter>(each.characterID)->Model);
        auto* body = somebody->GetInChildren<CharacterBody>(true);
        if (each.skinID != 0) body->SetColor(*RowOf<DSCharacter_Color>(each.skinID));
        // The material bears the number of the colour once it is set, and is called Skin if
        // somebody keeps the colour of their birth. Eyes, clothes and the rest are passed over by
        // this name.
        const std::string skin = each.skinID == 0 ? "Skin" : std::to_string(each.skinID);
        for (const Renderer* part : somebody->GetAllInChildren<Renderer>(true))
            for (int i = 0; i < part->MaterialCount(); ++i) {
                if (part->SharedMaterial(i).Name() != skin) continue;
                const glm::vec3 colour = part->SharedMaterial(i).Colour(CharacterBody::BASE_COLOR);
                // Compared with those of the same kind who came before. A figure with two skin
                // materials would be compared with itself and fail, at a difference of 0.
                for (const glm::vec3& other : kinds[each.characterID])
                    EXPECT_GT(Difference(colour, other), 13) << each.characterID << ' ' << each.skinID;
                kinds[each.characterID].push_back(colour);
            }
    }
    // Guards the loop above: if the name of the material matched nowhere, nothing would have been
    // compared and the test would pass for no reason.
    EXPECT_THAT(kinds, SizeIs(12));
}

// The island with a hatchery, where five children are, and a nursery that has just opened.
class NurseryTest : public ScreenTest {
protected:
    static constexpr int Children = 5;

    // Builds the island from an account whose children are due 10 seconds ago or in 600. m_built
    // has to be changed before the call, since it is copied into the account here.
    void Open(bool areGrown) {
        // The same seed for each run, so that the walks and choices repeat.
        Random::Seed(3);
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
        account.userFacilities = m_built;
        for (int i = 0; i < Children; ++i)
            account.userChildren.push_back(
                {"child-" + std::to_string(i), "Momo", Pip, Now().AddSeconds(areGrown ? -10 : 600).ToText()});
        UserData::Init(account);
        Scenes::Load("Main");
        Pass(0.5f);
        // All are put at one point of the hatchery. Position and point go together, because the
        // way to the nursery is sought from the point, not from where the figure stands.
        for (const auto& hatchery = PathFinderManager::Instance().GetPoints("Hatchery-Child");
             ChildModel * each : Real()) {
            each->Owner()->SetPosition(hatchery[0]->Owner()->Position());
            each->m_pathPointID = hatchery[0]->ID();
        }
        // Only now do the facilities start, when the children are in their places.
        for (const auto& [id, facility] : MainController::Instance()->m_facilities) facility->OnMainSceneStart();
        m_nursery = MainController::Instance()->GetFacilities<Nursery>();
    }
    static std::vector<ChildModel*> Real() {
        auto children = CharacterManager::Instance().GetAll<ChildModel>(false);
        std::erase_if(children, [](const ChildModel* child) { return child->m_data->m_dummy; });
        return children;
    }
    // Moves the world, the characters and the spot by hand, 30 ticks to a second, until the
    // condition holds or the time is up. It is asked before each tick and once more at the end, so
    // it must not change anything.
    template<class F> bool Await(int seconds, F holds) {
        for (int tick = 0; tick < 30 * seconds && !holds(); ++tick) {
            World::Frame(1 / 30.0);
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
            m_nursery->m_spot->OnUpdate(1 / 30.0f);
        }
        return holds();
    }
    std::vector<ServerParameter::Facilities> m_built{{3, 1, 1, 1}, {5, 1, 1, 1}};
    Nursery* m_nursery = nullptr;
};

TEST_F(NurseryTest, AllChildrenFindTheirWayThere) {
    Open(false);
    EXPECT_TRUE(Await(1, [&] { return bool(m_nursery->m_worker->m_pickUpChild); }));
    EXPECT_TRUE(Await(200, [&] {
        return std::ranges::all_of(Real(), [&](const ChildModel* child) {
            const PathPoint* here = PathFinderManager::Instance().GetPathPoint(child->m_pathPointID);
            // Standing at the nursery isn't enough: a child still paired with the worker hasn't
            // been let go yet.
            return child->AI()->m_pairingMode == PairMode::None && here->Owner()->Name().starts_with("Nursery-Child");
        });
    }));
    EXPECT_EQ(m_nursery->m_spot->m_preparationCount, Children);
    // Nobody may be left in the queue, or the worker would go for a child who is there already.
    EXPECT_THAT(m_nursery->m_spot->m_pairTargets, IsEmpty());
}

TEST_F(NurseryTest, AChildWithoutAWayIsFreeAgain) {
    Open(false);
    ASSERT_TRUE(Await(1, [&] { return bool(m_nursery->m_worker->m_pickUpChild); }));
    const Ref child = m_nursery->m_worker->m_pickUpChild;
    // Without a valid point no way can be found. The child must be let go within 20 seconds rather
    // than stay paired for good; with the point restored it becomes a guest again within 2.
    const int32_t place = std::exchange(child->m_pathPointID, 0);
    EXPECT_TRUE(Await(20, [&] { return child->AI()->m_pairingMode == PairMode::None; }));
    child->m_pathPointID = place;
    EXPECT_TRUE(Await(2, [&] { return child->AI()->m_pairingMode == PairMode::Guest; }));
}

TEST_F(NurseryTest, ThreeLieDownAndAnotherCanTakeTheirTurn) {
    Open(true);
    MainController& main = *MainController::Instance();
    const auto& shells = m_nursery->m_shells;
    const auto lying = [] { return std::ranges::count_if(UserData::UserChildren->GetAll(), &ChildData::m_growing); };
    ASSERT_THAT(shells, SizeIs(3));
    main.SetSurroundings(true);
    GrowingUp::TakeInGrownChildren();
    // Called again on purpose: with five grown children and three shells, no more than three may
    // lie down.
    GrowingUp::TakeInGrownChildren();
    EXPECT_EQ(lying(), 3);
    // The figures of those in the shells vanish with the next frame, which leaves two of the five.
    Frames();
    EXPECT_THAT(Real(), SizeIs(Children - 3));
    // All shells are occupied, yet there is room, because somebody who only lies there can be made
    // to get up for another.
    EXPECT_TRUE(GrowingUp::HasGrowthSpot());

    // This is the child's data, which stays valid when the figure disappears into the shell.
    ChildData& late = *Real().front()->m_data;
    main.OnGrowthChild(late, true);
    EXPECT_EQ(lying(), 3) << "somebody had to get up";
    const auto its = std::ranges::find_if(shells, [&](const auto& shell) { return shell->m_key == late.Key; });
    ASSERT_NE(its, shells.end());
    EXPECT_EQ((*its)->m_status, GrowthSpot::Status::Performing);
    EXPECT_TRUE((*its)->m_ignoreTime);
    // A growth that is under way can't be interrupted, so with all three busy there is no room.
    for (const auto& shell : shells) shell->m_status = GrowthSpot::Status::Performing;
    EXPECT_FALSE(GrowingUp::HasGrowthSpot()) << "nothing may be spent now";
}

// On a phone and in a window, with every house built that could hide them.
TEST_F(NurseryTest, TheNewsOfAGrownChildLeadsToTheirShell) {
    if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
    // The list from the fixture has just two facilities; here every one of the table stands, as
    // the view must be free on a full island too.
    m_built.clear();
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>()) m_built.push_back({row.Key(), 50, 4, 1});
    Open(true);
    MainController::Instance()->SetSurroundings(true);
    Screens().FadeOff(0);
    const auto& shells = m_nursery->m_shells;
    // With every shell busy, freeing one at a time decides where the next child goes. The child
    // then keeps it occupied, so the following round has again a single free one.
    for (const auto& shell : shells) shell->m_status = GrowthSpot::Status::Performing;
    for (const auto& shell : shells) {
        SCOPED_TRACE(shell->Owner()->Name());
        shell->m_status = GrowthSpot::Status::None;  // the only free one
        GrowingUp::TakeInGrownChildren();
        Play({"until ToastMsg \"A child is ready to grow up.\" within 20", "wait 0.5",
              "tap UIBasicNotification/Btn_Shortcut", "wait 1"});
        // Upright like a phone, then wide like a window. The camera gets a moment after each
        // change, and then the shell must be nearly whole in sight and at least half of the house.
        for (const glm::ivec2 size : {glm::ivec2(108, 192), glm::ivec2(320, 180)}) {
            Device::SetSize(size);
            Pass(0.1f);
            const auto sight = Sight::Of(*shell->Owner()), house = Sight::Of(m_nursery->Owner()->Need("Object"));
            ASSERT_TRUE(sight && house);
            EXPECT_GT(sight->body, 0.9f);
            EXPECT_GT(house->body, 0.5f);
        }
    }
}

TEST_F(NurseryTest, NobodyStaysAChildBecauseTheClockWasSetBack) {
    Open(false);
    MainController::Instance()->SetSurroundings(true);
    for (const bool isSetBack : {false, true}) {
        // The children were due in 600 seconds; an hour back makes it 4200. Such a wait counts as
        // over, whereas in the first round, with the clock untouched, nobody lies down.
        if (isSetBack) ServerSyncTime::Instance().Set(Now().AddHours(-1), 0);
        GrowingUp::TakeInGrownChildren();
        EXPECT_EQ(std::ranges::any_of(UserData::UserChildren->GetAll(), &ChildData::m_growing), isSetBack);
    }
}

TEST_F(NurseryTest, QuickFingersWakeOneShellAfterTheOther) {
    Open(true);
    MainController::Instance()->SetSurroundings(true);
    for (int i = 0; i < 2; ++i) GrowingUp::TakeInGrownChildren();
    const auto& shells = m_nursery->m_shells;
    // All three are begun without a frame between, as by three fast taps. The first to start must
    // keep the others from starting at once.
    for (const auto& shell : shells) shell->Begin();
    EXPECT_EQ(
        std::ranges::count(shells, GrowthSpot::Status::Performing, [](const auto& each) { return each->m_status; }), 1);
}

TEST_F(NurseryTest, NobodyPaysForAChildWhoIsGrownAlready) {
    Open(true);
    const int32_t pass = GameDefine::AdvertisementPassItemID();
    UserData::UserInventory->Set(pass, 1);
    Screens().FadeOff(0);
    ChildData& child = *Real().front()->m_data;
    // The window is opened for a child who is grown but not yet lying in a shell, so its button
    // for the pass can still be tapped.
    Screens().ShowUI<UIChildFocusing>({.m_model = &child});
    Play({"wait 1", "expect RemainTimeText \"Done\"", "tap Btn_AdvertisementPass", "wait 0.5"});
    // The tap brings the child to a shell and closes the window, but the one pass is still there.
    EXPECT_TRUE(child.m_growing);
    EXPECT_TRUE(UserData::UserInventory->Have(pass, 1));
    EXPECT_FALSE(Screens().IsShowUI<UIChildFocusing>());
}
}  // namespace
