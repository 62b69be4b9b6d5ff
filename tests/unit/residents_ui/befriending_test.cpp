/*
 * Checks how residents and animals become friends and part again, on the loaded main scene. A
 * friendship lives in two places: in the record, as m_friendID and m_connectedTime, and in the
 * scene, where two models are paired. The tests start a change on the focusing screen or through
 * Wardrobe, and answer the server's side by hand with Confirm. Until that answer the screen stays
 * locked, so each test decides for itself when a friendship is granted. Time has to pass between
 * the steps, for the camera and the walking.
 */
#include "../ui/screen_test.h"

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/npc_base_model.h"
#include "common/account/new_account.h"
#include "common/wire/web_response.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "engine/json.h"
#include "player/character_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "residents_ui/wardrobe.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t Chick = 4011001, Crab = 4011002;

// Two residents, the first of whom has a chick, and a crab that has nobody.
class BefriendingTest : public ScreenTest {
protected:
    // The crab is added to the records before the scene loads and InitGameObjects runs, so that it
    // has a model to be looked up by its key. The tests rely on the first resident being the one
    // with the chick.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserNpc->Add(NpcData::Create(Crab, 1, 1));
        Scenes::Load("Main");
        Pass(0.2f);
        CharacterManager::Instance().InitGameObjects();
        Screens().FadeOff(0);
        const auto residents = CharacterManager::Instance().GetAll<CharacterModel>(false);
        m_pip = residents[0];
        m_nori = residents[1];
    }
    // Takes the first animal of its kind, which is enough because the tests have one of each. The
    // kind must be among the records.
    static std::string KeyOf(int32_t kind) { return UserData::UserNpc->Get(kind)->m_npcInfo.front().m_key; }
    // Asks the scene who is paired with the animal, not the record, so the two can be compared.
    static CharacterModel* FriendOf(int32_t kind) {
        return Wardrobe::FriendOf(CharacterManager::Instance().Get(KeyOf(kind)));
    }
    static UICharacterFocusing& Look(CharacterModel& resident) {
        CloseLook::GoOnTo(resident, CloseLook::Mode::Info);
        Pass(2.5f);
        return *Screens().GetUI<UICharacterFocusing>();
    }
    // Answers each request that has not had its answer yet. The count of requests is read anew in
    // each round, so one that is sent because of an answer is answered too. The answer carries
    // nothing but the server's time.
    void Confirm() {
        const Log::Capture quiet;
        for (; m_answered < m_http.requests.size(); ++m_answered)
            m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
    }

    CharacterModel* m_pip = nullptr;
    CharacterModel* m_nori = nullptr;
    size_t m_answered = 0;
};

TEST_F(BefriendingTest, NobodyLeavesBeforeAFriendHasCome) {
    UICharacterFocusing& screen = Look(*m_nori);
    // An old date from before the friendship. The popup must say day 1 later on, so the date has
    // to be set anew when the friend comes.
    m_nori->m_data->m_connectedTime = Now().AddDays(-100);
    Play({"tap Btn_Friends", "wait 0.5"});
    screen.OnEquipFriends(KeyOf(Crab), Crab);
    // The player presses back in every round, and the screen must stay all the while. By round 20
    // the crab is already paired with her in the scene, though the server answers only from round
    // 30 on. The loop ends as soon as the lock is lifted, and fails if that takes until round 99.
    for (int i = 0; i < 100; ++i) {
        Play({"back"});
        if (i == 20) EXPECT_EQ(FriendOf(Crab), m_nori);
        if (i >= 30) Confirm();
        if (!Screens().IsScreenLock()) break;
        ASSERT_LT(i, 99);
        ASSERT_TRUE(screen.IsShow());
    }
    Pass(0.5f);
    Play({"expect UINpcPreviewPopup/IndicatorText \"Day 1 of friendship\"", "expect no Btn_Unlink", "back", "wait 0.5",
          "expect Btn_Friends/DescText \"1d\""});
    EXPECT_EQ(m_nori->m_data->m_friendID, Crab);
    EXPECT_EQ(FriendOf(Chick), m_pip);
}

// From wherever the camera has to come back to them.
TEST_F(BefriendingTest, BothAreSeenBesideEachOther) {
    SceneObject* crab = CharacterManager::Instance().Get(KeyOf(Crab))->Owner();
    // The crab is put three units away on each of the four sides, so that the camera comes back
    // from a different direction every time.
    for (const glm::vec3& way : {glm::vec3(3, 0, 0), glm::vec3(-3, 0, 0), glm::vec3(0, 0, 3), glm::vec3(0, 0, -3)}) {
        UICharacterFocusing& screen = Look(*m_nori);
        Play({"tap Btn_Friends", "wait 0.5"});
        crab->SetPosition(GameUtil::GroundAround(m_nori->Owner()->Position() + way).value());
        screen.LookAtHelper(*crab->Get<NpcBaseModel>());
        Pass(2.5f);
        screen.OnEquipFriends(KeyOf(Crab), Crab);
        Pass(2.5f);
        const SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
        const glm::vec3 between = crab->Position() - m_nori->Owner()->Position();
        // The vector between the two is not normalized, so this asks for more than 0.9 units
        // between them across the picture, whichever of them is on the left.
        EXPECT_GT(std::abs(glm::dot(eye.Right(), between)), 0.9f) << way.x << " " << way.z;
        // The direction of view without its tilt: a right of (1, 0, 0) gives (0, 0, 1). Someone
        // who looks straight into the camera has -1 with it, and -0.95 lets them turn away by
        // about 18 degrees.
        const glm::vec3 ahead = glm::cross(eye.Right(), {0, 1, 0});
        for (const SceneObject* each : {m_nori->Owner(), crab})
            EXPECT_LT(glm::dot(each->Forward(), ahead), -0.95f) << each->Name() << " " << way.x << " " << way.z;
        Confirm();
        Play({"until UINpcPreviewPopup within 2"});
        Confirm();
        Play({"wait 0.5", "back", "until no UINpcPreviewPopup"});
        // The friendship is ended and confirmed, so that the next direction starts again with a
        // crab that has nobody.
        screen.OnUnEquipFriends(KeyOf(Crab));
        Confirm();
    }
}

TEST_F(BefriendingTest, TheServersWordIsWaitedFor) {
    UICharacterFocusing& screen = Look(*m_nori);
    Play({"tap Btn_Friends", "wait 0.5"});
    screen.OnEquipFriends(KeyOf(Crab), Crab);
    // However long it takes, neither the lock nor the popup may move on by itself before the
    // answer.
    Pass(5);
    EXPECT_TRUE(Screens().IsScreenLock());
    Play({"expect no UINpcPreviewPopup"});
    Confirm();
    Play({"until UINpcPreviewPopup within 1"});
}

TEST_F(BefriendingTest, WhoIsLetGoWalksOnFromThere) {
    CharacterBaseModel* chick = CharacterManager::Instance().Get(KeyOf(Chick));
    // The two numbers are made different first, or else the comparison would hold without anything
    // being handed over.
    m_pip->m_pathPointID = chick->m_pathPointID + 1;
    Wardrobe::LetFriendGo(*m_pip);
    EXPECT_EQ(chick->m_pathPointID, m_pip->m_pathPointID);
}

// A friend whom somebody else has taken over stays there, and is missed only by the record.
TEST_F(BefriendingTest, WhoHasLeftIsNotCalledBack) {
    // From here on the scene and the record disagree: the chick walks with Nori, while Pip's
    // record still names it.
    Wardrobe::LetFriendGo(*m_pip);
    m_nori->AI()->ConnectPairing(*CharacterManager::Instance().Get(KeyOf(Chick)));
    m_nori->m_friendKey = KeyOf(Chick);
    // Only Pip's record is cleared. Nori keeps the chick, because it was no longer paired with
    // Pip.
    Wardrobe::EndFriendship(*m_pip);
    EXPECT_EQ(FriendOf(Chick), m_nori);
    EXPECT_EQ(m_pip->m_data->m_friendID, 0);

    m_pip->m_data->m_friendID = Chick;  // as after the next start, when there is one chick for two records
    Look(*m_pip);
    // The record names a friend who is with somebody else, so the button leads to the choice of
    // friends and not to a preview.
    Play({"tap Btn_Friends", "wait 0.5", "expect no UINpcPreviewPopup", "expect UICharacterSelectableFriendsSlot"});
}

TEST_F(BefriendingTest, APreviewOffersWhatCanBeDone) {
    // The key is looked up only for an animal that is here. For any other kind there is no record
    // to take it from.
    const auto show = [](CharacterModel* resident, int32_t kind, bool isHere, bool isLinked) {
        Screens().ShowUI<UINpcPreviewPopup>({
            .m_character = resident,
            .m_uid = isHere ? KeyOf(kind) : "",
            .m_linked = isLinked,
            .m_data = TableDataManager::GetData<DSNpc>(kind),
        });
    };
    constexpr int32_t Snail = 4011003, SnailsLetter = 43;
    // What is offered is written as the names of the visible parts, in the fixed order Link,
    // Unlink, Ok, Indicator. The letter opens the same popup through the tooltip of an item and
    // offers none of them.
    const struct {
        const char* what;
        std::function<void()> open;
        const char* offers;
    } cases[]{
        {"their own friend", [&] { show(m_pip, Chick, true, true); }, "Unlink Ok Indicator "},
        {"somebody else's", [&] { show(m_nori, Chick, true, false); }, "Ok Indicator "},
        {"a free one", [&] { show(m_nori, Crab, true, false); }, "Link "},
        {"one that isn't here", [&] { show(m_nori, Snail, false, false); }, "Ok "},
        {"from a letter", [&] { Screens().ShowItemTooltip(TableDataManager::GetData<DSItem>(SnailsLetter)); }, ""}};
    for (const auto& each : cases) {
        each.open();
        Pass(0.5f);
        SceneObject* popup = Screens().GetUI<UINpcPreviewPopup>()->Owner();
        std::string offers;
        for (const std::string name : {"Link", "Unlink", "Ok", "Indicator"})
            if (popup->Find(name == "Indicator" ? name : "Btn_" + name)->IsActive()) offers += name + " ";
        EXPECT_EQ(offers, each.offers) << each.what;
        // Each popup is closed before the next case, which might otherwise read the buttons of the
        // one before.
        Play({"back", "until no UINpcPreviewPopup within 1"});
    }
}

TEST_F(BefriendingTest, NobodyIsChosenAnyMoreAfterALookIntoTheCupboard) {
    Look(*m_nori);
    // The button for equipping shows that the third slot is chosen. After the other popup has been
    // opened and closed the slot is still there, but the button must be gone.
    Play({"tap Btn_Friends", "wait 0.5", "tap UICharacterSelectableFriendsSlot#2/Btn_Action", "wait 2",
          "expect UICharacterSelectableFriendsSlot#2/Btn_Equip", "tap Btn_More",
          "until UICharacterResourcesPopup within 1", "wait 0.5", "back", "until no UICharacterResourcesPopup within 1",
          "expect UICharacterSelectableFriendsSlot#2", "expect no UICharacterSelectableFriendsSlot#2/Btn_Equip"});
}
}  // namespace
