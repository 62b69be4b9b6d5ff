/*
 * Checks beside which facilities looting treasures lie, how long they stay, and that touching one
 * twice brings a single reward. The tests of places fill the shared list Models::Models first,
 * since Arrive enters the island, swaps the facilities and loads the manager, which then works
 * with that list. After moving the clock they call Tick before they read Seen, so that the places
 * can react to the new time. The last test leaves the places aside and plays the shop's windows.
 */
#include <set>

#include "../ui/screen_test.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/wire/web_response.h"
#include "engine/json.h"
#include "events/looting_event_manager.h"
#include "events/looting_event_model.h"
#include "player/facilities_container.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t Bottles = 31, Barrel = 2;

class TreasuresTest : public ScreenTest {
protected:
    using Models = GameEvent::EventLootingData;

    // Each call is a new visit. The facilities are exchanged after entering and before Load, so
    // the manager meets just the ones given. The list of treasures is left alone, which lets a
    // second call show that they outlast a visit.
    void Arrive(const std::vector<int32_t>& facilities) {
        EnterIsland();
        UserData::UserFacilities->Clear();
        for (const int32_t id : facilities) UserData::UserFacilities->Add(id, 1, 1, 1, Now());
        m_manager = MainController::Instance()->GetInChildren<LootingEventManager>(true);
        m_manager->Load();
        Tick();
    }
    void Tick() const {
        for (LootingEventModel* place : Places()) place->OnUpdate(MainController::UpdateStep);
    }
    std::vector<LootingEventModel*> Places() const {
        return m_manager->Owner()->GetAllInChildren<LootingEventModel>(true);
    }
    // The facilities beside which treasures are to be seen.
    std::string Seen() const {
        // Sorted, so the order of the places doesn't matter, and doubles are kept: two treasures
        // at one house would read "Store Store".
        std::multiset<std::string> seen;
        for (const LootingEventModel* place : Places())
            if (place->Owner()->Find("Treasure")) seen.insert(place->Owner()->Parent()->Name());
        return fmt::format("{}", fmt::join(seen, " "));
    }

    Ref<LootingEventManager> m_manager;
};

TEST_F(TreasuresTest, LieBesideWhatWasBuiltAndAreThereAgainAtTheNextVisit) {
    Models::Models = {{1, 0, Now()}, {Barrel, 0, Now()}, {3, 0, Now().AddSeconds(30)}};
    Arrive({});
    EXPECT_EQ(Seen(), "");
    Arrive({6});
    EXPECT_EQ(Seen(), "Store") << "there is one place, and two wait";
    Arrive({4, 5, 6});
    // The third treasure is due after 30 seconds, so at 31 all three have come, and now there are
    // three places for them.
    ServerSyncTime::Instance().Set(Now().AddSeconds(31));
    Tick();
    EXPECT_EQ(Seen(), "Nursery Restaurant Store");
    Arrive({4, 5, 6});
    EXPECT_EQ(Seen(), "Nursery Restaurant Store") << "after a trip to the sea";
}

TEST_F(TreasuresTest, GoWhenTheirTimeIsOverAndMakeRoomForOthers) {
    const int32_t lifeTime = GameSetting::EventInt("LootingModelLifeTime");
    const DateTime came = Now();
    Models::Models = {{1, 0, came}};
    Arrive({6});
    // The last second still counts: at exactly lifeTime the treasure lies there, one second later
    // it is gone.
    ServerSyncTime::Instance().Set(came.AddSeconds(lifeTime));
    Tick();
    EXPECT_EQ(Seen(), "Store");
    ServerSyncTime::Instance().Set(came.AddSeconds(lifeTime + 1));
    Tick();
    EXPECT_EQ(Seen(), "");
    // The list began with one entry, so others were added. None of them is to be seen yet; 200
    // seconds after the end one lies at the Store again.
    ASSERT_EQ(Models::Models.size(), 3u);
    ServerSyncTime::Instance().Set(came.AddSeconds(lifeTime + 200));
    Tick();
    EXPECT_EQ(Seen(), "Store");
}

TEST_F(TreasuresTest, AreFoundOnce) {
    Models::Models = {{Barrel, 0, Now().AddSeconds(5)}};
    Arrive({6});
    LootingEventModel* place = nullptr;
    // A place counts as taken as soon as a treasure is meant for it, even while that is still 5
    // seconds away and nothing shows.
    for (LootingEventModel* each : Places())
        if (each->IsTaken()) place = each;
    ASSERT_TRUE(place);
    place->OnTouchEvent({});
    EXPECT_TRUE(m_http.requests.empty()) << "it hasn't come yet";
    ServerSyncTime::Instance().Set(Now().AddSeconds(6));
    Tick();
    const BigInt before = UserData::UserInventory->GetCount(Bottles);
    place->OnTouchEvent({});
    // This touch comes before the first has been answered, and must neither send a second request
    // nor double the reward.
    place->OnTouchEvent({});
    Pass(0.1f);
    ASSERT_EQ(m_http.requests.size(), 1u);
    EXPECT_TRUE(Screens().IsScreenLock());
    m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
    Pass(0.1f);
    EXPECT_EQ(UserData::UserInventory->GetCount(Bottles),
              before + TableDataManager::GetData<DSLooting_Setting>(Barrel)->RewardItemValue);
    EXPECT_FALSE(Screens().IsScreenLock());
}

TEST_F(TreasuresTest, NoCrateOpensAfterTheirEnd) {
    Arrive({6});
    GameEvent::UserLooting = std::make_unique<Models>();
    GameEvent::LastRefresh = Now();
    Play({"open UILooting", "open UILootingShop", "wait 0.5", "expect Btn_AdvertisementPass"});
    // The event ends while its shop is open. The window has to notice at the next tap, say so and
    // send nothing.
    GameEvent::Clear();
    Play({"tap Btn_AdvertisementPass", "until ToastMsg \"Its last day is over\" within 2",
          "expect no Btn_AdvertisementPass", "expect UILootingShop/RemainText \"Its last day is over\""});
    EXPECT_TRUE(m_http.requests.empty());
}
}  // namespace
