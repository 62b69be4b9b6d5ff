/*
 * Performs what the player can do and checks that the achievement counters follow, then tests the
 * screen that lists them. The fixture sets the clock, makes a fresh account and loads the Main
 * scene before each test. Requests are collected in m_http and stay unanswered until a test calls
 * Confirm. The screen tests load their records straight into UserData::UserAchievements and then
 * play taps, drags and expectations against the real interface.
 */
#include "economy/achievements_manager.h"

#include "../ui/screen_test.h"
#include "actors/child_requests.h"
#include "aquarium/aquarium_controller.h"
#include "common/account/new_account.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "economy/facilities_logic.h"
#include "economy/item_logic.h"
#include "events/ui_achievement.h"
#include "facilities/photosynthesis_square.h"
#include "facilities/whale_growth_requests.h"
#include "photographs/ui_camera_quest.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_duration.h"
#include "scenes/main_controller.h"
#include "shop/ui_shop_item_preview_popup.h"
#include "shop/ui_shop_randombox_reward_get.h"
#include "whale/whale_requests.h"

namespace {
using Type = AchievementsManager::Type;
constexpr int32_t FishingHole = 2, Altar = 7, Square = 11;
constexpr int32_t Soup = 401, Puffer = 5021002, Chest = 5031002, Crumbs = 41;
constexpr int32_t BagOfGold = 300001, Basket = 204001;

// Somebody on the island with plenty of everything.
class AchievementsOfThePlayerTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The clock comes first, because the account and the added facilities are stamped with
        // Now().
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1, 10));
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        // The account may own one of these already, so only a missing one is added.
        for (const int32_t facility : {Altar, Square})
            if (!UserData::UserFacilities->Get(facility)) UserData::UserFacilities->Add(facility, 1, 1, 1, Now());
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        AchievementsManager::Instance().Refresh();
    }
    static void Provide() {
        // Soup is named apart because its key, 401, lies above the limit of 100. Puffer isn't
        // provided here: the case that collects it adds it itself.
        for (const DSItem& item : TableDataManager::TableOf<DSItem>())
            if (item.Key() < 100 || item.Key() == Soup) UserData::UserInventory->Set(item.Key(), 1'000'000'000);
    }
    // The result of Get is dereferenced at once, so the account must hold a record of that type.
    static int32_t Count(Type type) { return UserData::UserAchievements->Get(type)->m_count; }
    // Whatever was asked for: each reply finds in there what it needs.
    void Confirm() {
        // Doubled braces come out of fmt::format as single ones, and the only plain pair takes the
        // time.
        const std::string reply = fmt::format(
            R"({{"serverTime":"{}","newOne":{{"uid":"new","characterID":1001,"remainTime":"2027-01-01"}}}})",
            Now().ToText());
        // The position is kept between calls, so no request is answered twice. The size is read
        // anew on each turn, so requests that a reply sets off get their answer in the same call.
        for (; m_answered < m_http.requests.size(); ++m_answered) m_http.Answer(reply);
    }

private:
    size_t m_answered = 0;
};

TEST_F(AchievementsOfThePlayerTest, CountWhatTheyName) {
    // Null until the EquipAquaPet case has entered the aquarium. EquipAquaProp uses the same bowl
    // and must stay behind it, while the cases that need the island must stay before both.
    AquariumController* bowl = nullptr;
    const auto enterAquarium = [&] {
        Scenes::Load("Aquarium");
        Pass(1);
        bowl = AquariumController::Instance();
    };
    const struct {
        Type type;
        std::function<void()> act;
    } cases[] = {
        {Type::FountainShow,
         [] {
             UserData::UserDuration->m_fountain = DateTime::Min();
             FacilitiesLogic::OnFountainShow();
         }},
        {Type::GroupPhotosynthesis,
         [] { MainController::Instance()->GetFacilities<PhotosynthesisSquare>()->GroupPhotosynthesis(); }},
        {Type::FacilitiesLevelUp, [] { FacilitiesLogic::OnUpgradeFacilities(FishingHole); }},
        {Type::AltarLevelUp, [] { FacilitiesLogic::OnUpgradeFacilities(Altar); }},
        {Type::CameraQuest,
         [&] {
             Screens().ShowUI<UICameraQuest>()->CompleteQuest([] {});
             Play({"wait 0.5", "tap Btn_Reward", "wait 2"});
         }},
        {Type::WhaleLevel, [] { WebRequestAPI::LevelUp({}); }},
        {Type::CreateChild, [] { WebRequestAPI::CreateChild(1001, "Pip", {}); }},
        {Type::Feeding, [] { WebRequestAPI::Feeding(Soup, {}); }},
        {Type::AquaPetCollection, [] { ItemLogic::Increase(Puffer, 1, false); }},
        {Type::TicketRedemption,
         [&] {
             Screens().ShowUI<UIShopItemPreviewPopup>({.m_productID = BagOfGold});
             Play({"wait 0.5", "tap UIShopItemPreviewPopup/Btn_Substitute", "wait 0.5"});
         }},
        {Type::OpenShopRamdombox,
         [] {
             UIShopRandomboxRewardGet::Open(Basket, {{Crumbs, "0"}}, {{Crumbs, "3"}});
             Pass(0.1f);
         }},
        {Type::EquipAquaPet,
         [&] {
             enterAquarium();
             SceneObject* pet = nullptr;
             bowl->AddAquaPet(*TableDataManager::GetData<DSAquarium_Pet>(Puffer), pet);
         }},
        {Type::EquipAquaProp,
         [&] { bowl->SetProp(*TableDataManager::GetData<DSAquarium_Prop>(Chest), [](const ActiveProp&) {}); }},
    };
    // A type added to the table without a case here stops the test before any act is run.
    ASSERT_EQ(std::size(cases), TableDataManager::TableOf<DSWhale_Achievements>().size());
    for (const auto& each : cases) {
        Provide();
        // Read after Provide, so that only the act and its replies lie between the two counts.
        const int32_t before = Count(each.type);
        each.act();
        // Comes before the comparison, so that a counter which rises with the reply is seen too.
        Confirm();
        EXPECT_EQ(Count(each.type), before + 1) << static_cast<int>(each.type);
    }
}

// An event puts the list back to its top while the button still bounces.
TEST_F(AchievementsOfThePlayerTest, ATapCountsForTheRowThatWasTapped) {
    // Each record is an id, a level and a count. Only id 7, in the third row, can be claimed here.
    UserData::UserAchievements->Load({{1, 1, 0}, {4, 1, 0}, {7, 1, 1}});
    Screens().ShowUI("UIAchievement");
    Play({"wait 0.5", "expect UIDoingAchievementSlot count 3", "expect Btn_Complete#2 off", "tap Btn_Complete#3"});
    // Id 3 now stands third in the loaded order. A claim that looked its row up again by position
    // could name the wrong achievement, but the request must still say 7.
    UserData::UserAchievements->Load({{1, 1, 1}, {2, 1, 1}, {3, 1, 9}, {4, 1, 0}, {7, 1, 1}});
    Screens().Refresh<class UIAchievement>();
    Pass(1);
    EXPECT_THAT(m_http.requests.back().body, testing::HasSubstr("\"achievementsID\":7"));
    // Nothing has answered the claim, so the lock must still be on.
    EXPECT_TRUE(Screens().IsScreenLock());
}

TEST_F(AchievementsOfThePlayerTest, AClaimKeepsTheListWhereItIs) {
    const auto* list = Screens().ShowUI<UIAchievement>()->GetInChildren<RecyclingList>(true);
    Pass(0.5f);
    const float top = list->PlaceOf(0);
    Play({"drag List 0 600", "wait 4"});
    const float before = list->PlaceOf(0);
    // Proves that the drag moved the list at all, without which the comparisons below would mean
    // nothing.
    EXPECT_GT(std::abs(before - top), 100);
    Screens().Refresh<UIAchievement>();
    Pass(0.2f);
    EXPECT_NEAR(list->PlaceOf(0), before, 1);
    // A refresh keeps the place, but hiding the screen and showing it again starts from the top.
    Screens().Hide<UIAchievement>();
    Pass(0.5f);
    Screens().ShowUI<UIAchievement>();
    Pass(0.2f);
    EXPECT_NEAR(list->PlaceOf(0), top, 1);
}

TEST_F(AchievementsOfThePlayerTest, FinishedOnesWearAMedal) {
    const DSWhale_Achievementslist& last = RowsOf<DSWhale_Achievementslist>("feeding").back();
    // A finished achievement is stored one level above the last row. If that row has level 10, the
    // record holds 11, and the screen must still show Lv10 with the goal of that row.
    UserData::UserAchievements->Load({{7, last.Level + 1, 9'999}});
    Screens().ShowUI("UIAchievement");
    // The formatted strings are temporaries that live until Play returns, so their c_str pointers
    // hold for the whole call.
    Play({"wait 0.5", fmt::format("expect LevelText \"Lv{}\"", last.Level).c_str(),
          fmt::format("expect ProgressText \"9999/{}\"", last.Value).c_str(), "expect Completed",
          "expect no Btn_Complete", "back", "wait 0.5", "expect no UIAchievement"});
}

TEST_F(AchievementsOfThePlayerTest, TheirMessageLeadsToTheListFromTheIslandOnly) {
    // Both are one event short of their goal, so a single Event brings each message.
    UserData::UserAchievements->Load({{1, 1, 0}, {7, 1, 0}});
    AchievementsManager::Instance().Event(Type::Feeding);
    // Waits until the message has gone, so that it can't be taken for the one expected in the
    // aquarium.
    Play({"until ToastMsg \"Achievement reached!\" within 2", "expect Btn_Shortcut", "until no ToastMsg"});
    Scenes::Load("Aquarium");
    Pass(1);
    AchievementsManager::Instance().Event(Type::FountainShow);
    Play({"until ToastMsg \"Achievement reached!\" within 2", "expect no Btn_Shortcut"});
}
}  // namespace
