/*
 * Checks that the shows on the island give back all that they take: the header, the bubbles, the
 * people, the messages, the camera and the player's touch. A table pairs each show with the
 * function that starts it. A test prepares a fresh island, starts a show with Begin, lets Watch
 * answer and confirm whatever it waits for, and finally expects Missing to be empty. Two UI
 * classes that throw take the place of real screens to make shows fail halfway. The last two tests
 * look at who is hidden together with the others.
 */
#include "../ui/screen_test.h"
#include "../ui/stand_in.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/account/new_account.h"
#include "common/wire/resident_operations.h"
#include "core/camera_manager.h"
#include "engine/clip_player.h"
#include "facilities/facilities_base.h"
#include "facilities/growing_up.h"
#include "facilities/hatchery.h"
#include "facilities/store.h"
#include "hud/island_shows.h"
#include "player/child_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "shop/special_arrival.h"

namespace {
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;

constexpr int32_t FishingHole = 2, HatcheryID = 3, NurseryID = 5, Pip = 1001, SirSparkle = 6001;

// Breaks a show at the moment when it opens a screen.
class FailsToOpen : public UIBase {
public:
    void OnShow() override { throw std::runtime_error("it can't be opened"); }
};
REGISTER_COMPONENT(FailsToOpen);

// Breaks a show at the moment when it puts a screen away, which may be during its own tidying up.
class FailsToClose : public UIBase {
public:
    void Hide() override { throw std::runtime_error("it can't be closed"); }
};
REGISTER_COMPONENT(FailsToClose);

MainController& Main() { return *MainController::Instance(); }

// Brings the island to the point where a player could act: half a second of frames, no fade, the
// camera at home and the facilities told that the scene has started. Called during a show, it also
// takes the scene away from under it.
void Enter() {
    Scenes::Load("Main");
    for (int frame = 0; frame < 15; ++frame) World::Frame(1 / 30.0);
    UIManager::Instance().FadeOff(0);
    CameraManager::Instance().Init(Main().Home(), GameCamera3D::Mode::Local);
    Main().SetSurroundings(true);
    for (const auto& [id, facility] : Main().m_facilities) facility->OnMainSceneStart();
}

void BeginFirstLook() {
    // Has to be set before the scene is entered, because the first look is due from the start of
    // the facilities on.
    UserData::UserChildren->Get("pim")->m_isUnseen = true;
    Enter();
}
void BeginBirth() { Main().GetFacilities<Hatchery>()->OnNewBorn(Pip, {}); }
void BeginGrowth() { GrowingUp::Begin(*UserData::UserChildren->Get("pim"), true); }
void BeginHouse() { OpenSample("Facility", "Store"); }
void BeginGrade() {
    OpenSample("Facility", "FishingHole");
    Main().GetFacilities(FishingHole)->ChangeGrade();
}
void BeginWorkerLevel() { Main().GetFacilities(FishingHole)->WorkerLevelUp(); }
void BeginNewLand() { OpenSample("Level", "2"); }
void BeginArrival() { WelcomeSpecial({{SirSparkle, "1"}}); }

// A plain function pointer keeps the table constexpr and lets a test compare it with BeginHouse.
struct Show {
    const char* name;
    void (*begin)();
    bool canBeSkipped = true;
};
constexpr Show Shows[]{
    {"a birth", BeginBirth, false}, {"a first look", BeginFirstLook, false},
    {"a growth", BeginGrowth},      {"a house", BeginHouse},
    {"a grade", BeginGrade},        {"a worker's level", BeginWorkerLevel},
    {"new land", BeginNewLand},     {"an arrival", BeginArrival},
};

// Somebody on the island who has all that the shows need.
class IslandStageTest : public ScreenTest {
protected:
    static void Prepare() {
        World::Reset();  // whoever walks on the last island is gone with the account
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
        // A birth needs the hatchery. The sample orders and other shows bring what they need on
        // their own.
        for (const int32_t id : {HatcheryID, NurseryID}) account.userFacilities.push_back({id, 1, 1, 1});
        // BeginFirstLook and BeginGrowth look this child up by "pim", and so does Missing.
        account.userChildren.push_back({"pim", "Pim", Pip, Now().AddSeconds(600).ToText()});
        UserData::Init(account);
        Enter();
    }
    static void Begin(const Show& show) {
        show.begin();
        // Shows may wait in a queue, so the next one is asked for after each frame until one
        // plays. It gives up after 150 frames, which are 5 seconds.
        for (int i = 0; i < 150 && !IsPlaying(); ++i) {
            World::Frame(1 / 30.0);
            IslandShows::PlayNext();
        }
    }
    // A show hides the header, which serves as the sign that it has begun.
    static bool IsPlaying() { return !Screens().IsShowUI("UIHeader"); }

    // To its end, with every answer that it waits for.
    void Watch() {
        // At most 100 rounds of half a second, 50 seconds in all. It stops as soon as nothing is
        // missing, and a show that hangs leaves its gaps for the caller to report.
        for (int i = 0; i < 100 && !Missing().empty(); ++i) {
            Pass(0.5f);
            // The list of requests only grows here, so m_answered remembers how far the replies
            // have come and none is answered twice. The same reply serves for all of them, and the
            // uid in it is the one by which a later test finds the grown child.
            for (; m_answered < m_http.requests.size(); ++m_answered) {
                WebResponse::GrowthUp reply;
                reply.serverTime = Now().ToText();
                reply.newOne = {.uid = "resident", .nickName = "Pim", .characterID = Pip};
                reply.rewardPackageID = 9001;
                m_http.Answer(WriteJson(reply));
            }
            // These screens would wait for a tap of the player. They are hidden in each round,
            // whether they are open or not.
            for (const char* news :
                 {"UICreateCompleteFacilities", "UIFacilitiesWorkerStoryPopup", "UIWhaleUpgrade",
                  "UIFacilitiesGetWorker", "UICharacterGrowthUpComplete", "UIShopPurchaseCompletePopup"})
                Screens().Hide(news);
            if (Screens().IsShowUI("UITextEditorPopup")) Play({"tap UITextEditorPopup/PositiveBtn"});
        }
    }

    // Returns names instead of a bool, so that a failed test tells what was kept back.
    static std::vector<std::string> Missing() {
        std::vector<std::string> missing;
        const UIBase* header = Screens().GetUI("UIHeader");
        // A header on its way out counts as missing too, or the check could pass just before it is
        // gone.
        if (!header || !header->IsShow() || header->IsClosing()) missing.emplace_back("header");
        if (!Main().WorldSpaceCanvas()->IsActive()) missing.emplace_back("bubbles");
        if (!CharacterManager::Instance().IsShow) missing.emplace_back("people");
        // A child who has grown up may no longer be found under this name, and then there is
        // nothing to give back.
        const CharacterBaseModel* child = CharacterManager::Instance().Get("pim");
        if (child && !child->IsActive()) missing.emplace_back("a child");
        if (GameNotificationManager::Instance().IsPause(NotificationType::Basic)) missing.emplace_back("messages");
        if (!CameraManager::Instance().m_worldCamera->IsFlyingFreely()) missing.emplace_back("the camera");
        if (Screens().IsScreenLock()) missing.emplace_back("fingers");
        return missing;
    }

    size_t m_answered = 0;
};

TEST_F(IslandStageTest, GivesAllBackHoweverAShowEnds) {
    // Eight shows with three ends, less the two that can't be skipped, make 22 runs, each on an
    // island of its own.
    for (const Show& show : Shows)
        for (const char* end : {"played out", "skipped", "gone with its scene"}) {
            const std::string_view how = end;
            if (how == "skipped" && !show.canBeSkipped) continue;
            SCOPED_TRACE(fmt::format("{}, {}", show.name, how));
            Prepare();
            Begin(show);
            Pass(0.5f);
            // Proves that the show has really taken something, without which the empty list at the
            // end would mean little. Some shows take more than these four.
            EXPECT_THAT(Missing(), IsSupersetOf({"header", "bubbles", "messages", "the camera"}));
            if (how == "gone with its scene") Enter();
            if (how == "skipped") Play({"tap UICoroutineSkip/Btn_Skip"});
            Watch();
            EXPECT_THAT(Missing(), IsEmpty());
        }
}

TEST_F(IslandStageTest, GivesAllBackFromAShowThatFails) {
    const StandIn skip("UI/Common/UICoroutineSkip", "Skip FailsToClose\n");
    const StandIn editor("UI/Common/UITextEditorPopup", "Editor FailsToOpen\n");
    const StandIn look("UI/Facilities/UIFirstLook", "Look FailsToOpen\n");
    for (const Show& show : Shows) {
        SCOPED_TRACE(show.name);
        const Log::Capture log;
        Prepare();
        SceneObject& hatchery = *Main().GetFacilities<Hatchery>()->Owner();
        for (ClipPlayer* each : hatchery.GetAllInChildren<ClipPlayer>(true))
            if (each->Find("NewBorn")) hatchery.Remove(each);  // so that the birth itself opens the editor
        Begin(show);
        // Nobody answers or taps here, unlike in Watch. The show has to find its own way back
        // after the failure.
        Pass(20);
        // Matches the messages of both classes and makes sure that the show did run into one of
        // them.
        EXPECT_THAT(log.Errors(), Contains(HasSubstr("it can't be")));
        EXPECT_THAT(Missing(), IsEmpty());
        if (show.begin == BeginHouse) EXPECT_TRUE(Main().GetFacilities<Store>()->m_isPlayed) << "it works all the same";
    }
}

TEST_F(IslandStageTest, HidesWhoeverHasGrownUpWithAllOthersLaterAlsoWhenTheyWereNeverIntroduced) {
    const StandIn introduction("UI/Character/UICharacterGrowthUpComplete", "Introduction FailsToOpen\n");
    const Log::Capture log;
    Prepare();
    BeginGrowth();
    Pass(0.5f);
    Watch();
    EXPECT_THAT(log.Errors(), Contains(HasSubstr("it can't be opened")));
    const CharacterBaseModel* resident = CharacterManager::Instance().Get("resident");
    ASSERT_TRUE(resident);
    // With the flag still set, the new resident would stay visible whenever the others are hidden.
    EXPECT_FALSE(resident->IgnoreShowFlag);
}

// From the first picture on. Before a house they belong into it.
TEST_F(IslandStageTest, NobodyStandsBeforeTheLensWhileANestIsBuilt) {
    // A store leaves the residents in the picture, a nest hides them.
    for (const auto& [house, hidden] : {std::pair("Store", false), {"Nest_01", true}}) {
        SCOPED_TRACE(house);
        Prepare();
        OpenSample("Facility", house);
        // Stops after the very frame in which the show begins, so the check below sees its first
        // picture.
        for (int i = 0; i < 150 && !IsPlaying(); ++i) {
            IslandShows::PlayNext();
            World::Frame(1 / 30.0);
        }
        ASSERT_TRUE(IsPlaying());
        const std::vector<CharacterModel*> residents = CharacterManager::Instance().GetAll<CharacterModel>(false);
        // Without any residents the loop after it would check nothing.
        EXPECT_FALSE(residents.empty());
        for (const CharacterModel* each : residents) EXPECT_NE(each->m_animation->Owner()->IsActive(), hidden);
    }
}
}  // namespace
