/*
 * Checks the list of wishes: which rows it has, which quest a tap rewards, and where the way to a
 * wish leads. Load puts quests in as if the server had sent them and refreshes the screen, and
 * UIQuest::Rows gives the rows even before the screen is open. Tests on tapping count the requests
 * in m_http, because a button acts after its bounce and the list may change before that.
 */
#include "hud/ui_quest.h"

#include "../ui/screen_test.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "engine/picture/camera.h"
#include "player/facilities_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"

namespace {
using Slot = UIQuest::SlotType;

class UIQuestTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        EnterIsland();
        Pass(0.5f);
    }
    static void Load(std::vector<ServerParameter::Quest> quests) {
        UserData::UserQuest->Load(quests);
        Screens().Refresh<UIQuest>();
    }
    static void Open() {
        Screens().ShowUI<UIQuest>();
        Pass(0.5f);
    }
    // The first quest of the chain that asks for it.
    static int32_t QuestOf(std::string_view type) {
        // The type belongs to the quest but a loaded quest needs the key of the list's row, so the
        // two tables are joined by QuestID. The 1 below merely lets a failed test run on.
        for (const DSWhale_Questlist& row : TableDataManager::TableOf<DSWhale_Questlist>())
            if (TableDataManager::GetData<DSWhale_Quest>(row.QuestID)->Type == type) return row.Key();
        ADD_FAILURE() << "no quest of type " << type;
        return 1;
    }
    static glm::vec3 Eye() { return CameraManager::Instance().m_mainCamera->Owner()->Position(); }
};

TEST_F(UIQuestTest, TheWhalesLevelsOpenMorePlaces) {
    Load({{1, 0, true}, {2}, {3}, {4}, {5}, {6}});
    const auto count = [](Slot type) {
        return std::ranges::count(UIQuest::Rows(), type, &UIQuest::SlotInfo::m_slotType);
    };
    // There are four places: level 1 opens two, level 3 a third and level 5 the last, and those
    // not yet open show as locked. Quest 1 is completed and takes none.
    for (const auto& [level, open] : {std::pair(1, 2), {3, 3}, {5, 4}}) {
        UserData::Level = level;
        EXPECT_EQ(count(Slot::DoingQuestSlot), open);
        EXPECT_EQ(count(Slot::LockedQuestSlot), 4 - open);
    }
    EXPECT_EQ(UIQuest::Rows()[1], (UIQuest::SlotInfo{Slot::DoingQuestSlot, 2}));
    EXPECT_EQ(UIQuest::Rows().back(), (UIQuest::SlotInfo{Slot::NextQuestSlot, 8}));

    Load({{2}});  // what the server hasn't filled yet isn't locked
    EXPECT_EQ(count(Slot::DoingQuestSlot), 1);
    EXPECT_EQ(count(Slot::LockedQuestSlot), 0);
    UserData::Level = 1;
    Open();
    Play({"expect UnlockText \"Opens at whale Lv.3\"", "expect UnlockText#2 \"Opens at whale Lv.5\""});
}

TEST_F(UIQuestTest, SaysThatAllWishesHaveComeTrue) {
    std::vector<ServerParameter::Quest> all;
    for (const DSWhale_Questlist& row : TableDataManager::TableOf<DSWhale_Questlist>())
        all.push_back({row.Key(), 0, true});
    // With the last wish still open there is neither a next one to announce nor a reason to
    // celebrate; both loads differ in this flag alone.
    all.back().completed = false;
    Load(all);
    Open();
    Play({"expect UIDoingQuestSlot", "expect no UIAllQuestsDone", "expect no UINextQuestLabel/Title"});
    all.back().completed = true;
    Load(all);
    Play({"wait 0.2", "expect no UIDoingQuestSlot", "expect UIAllQuestsDone", "expect no UIQuestLockSlot",
          "expect no UINextQuestLabel/Title"});
}

// The tap is bound to the quest its row showed. First that quest is completed during the bounce,
// so nothing may be sent or locked. Then the first row changes from quest 2 to quest 3, and the
// request must still name 2.
TEST_F(UIQuestTest, ATapCountsForTheQuestThatTheRowShowedThen) {
    Load({{1, 1000}, {2, 1}});
    Open();
    const size_t before = m_http.requests.size();
    Play({"tap UIDoingQuestSlot/Btn_Complete"});
    Load({{1, 1000, true}, {2, 1}, {3, 1}});  // the button still bounces
    Pass(1);
    EXPECT_EQ(m_http.requests.size(), before) << "its reward was taken";
    EXPECT_FALSE(Screens().IsScreenLock());
    Play({"tap UIDoingQuestSlot/Btn_Complete"});
    Load({{3, 1}, {2, 1}});
    Pass(1);
    ASSERT_EQ(m_http.requests.size(), before + 1);
    EXPECT_THAT(m_http.requests.back().body, testing::HasSubstr("\"questID\":2"));
    EXPECT_TRUE(Screens().IsScreenLock());
}

TEST_F(UIQuestTest, AFlurryOfTapsTakesTheRewardOnce) {
    Load({{1, 1000}});
    Open();
    const size_t before = m_http.requests.size();
    // Frames of 1/120 second make each hold of 0.01 seconds last about two frames, so three taps
    // fit in before the first bounce ends.
    PlayHand drumming{[] { World::Frame(1 / 120.0); }, &OpenSample};
    for (int i = 0; i < 3; ++i) drumming.Do("hold Btn_Complete 0.01");  // before the button has bounced once
    Pass(1);
    EXPECT_EQ(m_http.requests.size(), before + 1);
}

TEST_F(UIQuestTest, LeadsToWhereAWishComesTrue) {
    const auto go = [&](std::string_view type) {
        Load({{QuestOf(type)}});
        // Toasts left from the trip before would otherwise delay or pass for the one expected
        // next.
        GameNotificationManager::Instance().Clear();
        Open();
        Play({"tap Btn_Navigation", "until no UIQuest within 1"});
    };
    MainController& main = *MainController::Instance();
    go("CreateHatchery");
    EXPECT_EQ(Eye(), main.m_cameraPositions["NavHatcheryCameraPosition"]->Position());
    Play({"until ToastMsg \"The fishing hole has to be a little bigger first.\" within 1"});
    const glm::vec3 before = Eye();
    // A store has no spot of its own to look at before it is built, so a toast tells the way and
    // the camera must stay where it was.
    go("CreateStore");
    Play({"until ToastMsg \"You can build it in the list of facilities.\""});
    EXPECT_EQ(Eye(), before);
    go("TicketRedemption");
    Play({"until UIShop/TitleText \"Tickets\"", "back"});
    EXPECT_EQ(Eye(), before);
    go("WhaleLevel");
    Play({"until UIFacilitiesUpgradePopup within 1", "expect Tab_Skill off", "back"});
    // The list begins with its row; the one before it, if there is any, is just out of sight.
    for (const auto& [type, tab, row] : {std::tuple("Nest_01LevelUp", "Tab_Speical", "FacilitiesText \"Robin Nest\""),
                                         {"CafeWorkerLevelUp", "Tab_Upgrade", "FacilitiesText#2 \"Cafe\""},
                                         {"GroupPhotosynthesis", "Tab_Upgrade", "FacilitiesText#2 \"Sunny Square\""}}) {
        go(type);
        Play({"until UIFacilitiesUpgradePopup within 1", fmt::format("expect {} off", tab).c_str(),
              fmt::format("expect UIFacilitiesUpgradePopup/{}", row).c_str(), "back"});
    }
}

// A passing message shows them as they stand.
TEST_F(UIQuestTest, WhatIsMissingIsSaidWithoutNumbers) {
    for (const DSWhale_Quest& quest : TableDataManager::TableOf<DSWhale_Quest>())
        EXPECT_THAT(quest.NavigationError_.In(Language::ENG), Not(testing::HasSubstr("{"))) << quest.Type;
}
}  // namespace
