/*
 * Checks who may lock the screen against touches, and that each lock ends. A ScreenLock holds the
 * lock as long as the object lives or until it is overwritten, while SetScreenLock and
 * SetScreenUnlock work a separate switch; the screen is free when neither is in force. The tests
 * let holders end by scope, by a move, by a change of scene, by a show that breaks off and by the
 * answer to a request. Requests stay open until the fake HTTP gets an answer, so a test decides
 * when their lock may go.
 */
#include "ui/screen_lock.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/npc_base_model.h"
#include "actors/special_requests.h"
#include "aquarium/waterstone_model.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/web_response.h"
#include "economy/quest_requests.h"
#include "economy/services_requests.h"
#include "engine/json.h"
#include "facilities/whale_growth_requests.h"
#include "net/health_requests.h"
#include "photographs/ui_camera_quest.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_npc_growth_up.h"
#include "scenes/main_controller.h"
#include "screen_test.h"
#include "tutorial/tutorial_requests.h"

namespace {
class ScreenLockTest : public ScreenTest {
protected:
    // A whole answer without success, with which a test can end a request that is still open.
    static constexpr const char* Refusal =
        R"({"result":3,"errorMessage":"No.","serverTime":"2026-03-05T10:00:00+00:00"})";
};

TEST_F(ScreenLockTest, EndsWithWhoeverHoldsIt) {
    ScreenLock none;
    EXPECT_FALSE(Screens().IsScreenLock());
    ScreenLock first = ScreenLock::Take();
    {
        const ScreenLock second = ScreenLock::Take();
        // The move passes the hold on to none and leaves first without one. The switch runs out by
        // itself after 0.2 s, and neither that nor the unlock below may touch the holders.
        none = std::move(first);
        Screens().SetScreenLock(0.2f);
        Pass(0.5f);
        Screens().SetScreenUnlock();
    }
    EXPECT_TRUE(Screens().IsScreenLock()) << "the one that was handed on";
    // Now both the switch and a holder lock the screen, so giving up the holder alone doesn't free
    // it.
    Screens().SetScreenLock();
    none = {};
    EXPECT_TRUE(Screens().IsScreenLock()) << "by the switch";
    Screens().SetScreenUnlock();
    EXPECT_FALSE(Screens().IsScreenLock());
}

TEST_F(ScreenLockTest, EndsWithItsScene) {
    EnterIsland();
    ScreenLock before = ScreenLock::Take();
    // This request holds a lock as well, and its answer comes after the scene has changed.
    WebRequestAPI::SkillUpgrade(1, {});
    Scenes::Load("Main");
    Pass(0.2f);
    EXPECT_FALSE(Screens().IsScreenLock());
    const ScreenLock now = ScreenLock::Take();
    // Two late endings follow, that of the old holder and that of the old request. Neither may
    // take away the lock that was taken in the new scene.
    before = {};
    m_http.Answer(Refusal);
    EXPECT_TRUE(Screens().IsScreenLock()) << "that of another scene has ended";
}

// What a show is about may go before its end.
TEST_F(ScreenLockTest, EndsWithAShowThatBreaksOff) {
    constexpr int32_t Crab = 4011002;
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    // The crab joins the account before the scene loads and InitGameObjects runs, so that its
    // model can be found by its key below.
    UserData::UserNpc->Add(NpcData::Create(Crab, 1, 1));
    EnterIsland();
    CharacterManager::Instance().InitGameObjects();
    const std::string uid = UserData::UserNpc->Get(Crab)->m_npcInfo.front().m_key;
    auto* crab = CharacterManager::Instance().Get<NpcBaseModel>(uid);
    const struct {
        const char* what;
        std::function<void()> begin, breakOff;
    } shows[]{
        {"the pay for a portrait",
         [&] {
             Screens().ShowUI<UICameraQuest>()->CompleteQuest({});
             Play({"wait 0.5", "tap Btn_Reward"});
         },
         [] { Screens().Hide<UICameraQuest>(); }},
        {"a birthday",
         [&] { Screens().ShowUI<UINpcGrowthUp>({.m_data = TableDataManager::GetData<DSNpc>(Crab), .m_model = crab}); },
         [] { Screens().Hide<UINpcGrowthUp>(); }},
        {"a new friend",
         [&] {
             CloseLook::GoOnTo(*CharacterManager::Instance().GetAll<CharacterModel>(false)[1], CloseLook::Mode::Info);
             Pass(2.5f);
             Screens().GetUI<UICharacterFocusing>()->OnEquipFriends(uid, Crab);
         },
         [&] {
             // The model is gone before the answer arrives. From here on crab points to nothing
             // that lives, so shows that use it have to stand earlier in the list.
             crab->Owner()->DestroyNow();
             m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
         }},
        {"the spring", [] { MainController::Instance()->GetInChildren<WaterstoneModel>(true)->SetActive({}); },
         [] { MainController::Instance()->StopRoutines(); }},
    };
    const Log::Capture quiet;
    for (const auto& show : shows) {
        show.begin();
        Pass(0.5f);
        EXPECT_TRUE(Screens().IsScreenLock()) << show.what;
        show.breakOff();
        Pass(5);
        EXPECT_FALSE(Screens().IsScreenLock()) << show.what;
        // Clears the switch, so a lock that one show leaves on doesn't make the next one look
        // right or wrong.
        Screens().SetScreenUnlock();
    }
}

TEST_F(ScreenLockTest, LetsAMessageBeAnswered) {
    int answers = 0;
    const auto ask = [&] { UIMessagePopup::Ask({.m_titleText = "Stay?", .m_positive = [&] { ++answers; }}); };
    OpenSample("UINotEnoughItemPopup", "");
    Pass(0.5f);
    {
        // The order decides: a message that is asked after the lock was taken can be answered,
        // while the popup that was open before can't be closed.
        const ScreenLock lock = ScreenLock::Take();
        ask();
        Play({"wait 0.5", "tap PositiveBtn", "until no UIMessagePopup within 1"});
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(m_hand.Do("tap UINotEnoughItemPopup/Btn_Close").held);
    }
    ask();
    Pass(0.5f);
    const ScreenLock later = ScreenLock::Take();
    EXPECT_FALSE(m_hand.Do("tap PositiveBtn").held) << "it was asked before";
}

TEST_F(ScreenLockTest, IsHeldForWhatThePlayerAsks) {
    EnterIsland();
    // Pairs a request with whether it should lock the screen: the first two do, and those that
    // follow run in the background without stopping the player.
    for (const auto& [ask, isLocked] : std::initializer_list<std::pair<WebTask (*)(), bool>>{
             {[] { return WebRequestAPI::SkillUpgrade(1, {}); }, true},
             {[] { return WebRequestAPI::CompleteQuest(1, {}, {}); }, true},
             {[] { return WebRequestAPI::RefreshQuest(); }, false},
             {[] { return WebRequestAPI::RefreshServices({}); }, false},
             {[] { return WebRequestAPI::HealthCheck({}); }, false},
             {[] { return WebRequestAPI::CompleteGuide(1); }, false},
             {[] { return WebRequestAPI::SpecialRewardGet(1, {}); }, false}}) {
        ask();
        EXPECT_EQ(Screens().IsScreenLock(), isLocked) << m_http.requests.back().url;
        // Answering ends the request, so the next round starts without a lock from this one.
        m_http.Answer(Refusal);
        EXPECT_FALSE(Screens().IsScreenLock()) << m_http.requests.back().url;
    }
}
}  // namespace
