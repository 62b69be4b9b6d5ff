/*
 * Runs the steps that change a player's items on the game's side and on the server's, and holds
 * the results against each other. Load gives both sides the same items; the game's steps work on
 * the shared Inventory(), the server's on the account behind m_call. Both are then written as one
 * sorted text, so a single comparison covers everything owned. Other tests cover what happens when
 * a cost can't be paid, which differs between the two sides.
 */
#include "server/server_steps.h"

#include "../net/fake_http.h"
#include "common/account/inventory.h"
#include "common/wire/whale_operations.h"
#include "core/scene_controller.h"
#include "economy/server_steps.h"
#include "economy_test.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"
#include "shop/advertisement_requests.h"

namespace {
class ServerStepsTest : public EconomyTest {
protected:
    enum : int32_t { Pass = 8, Package = 100 };

    void SetUp() override {
        EconomyTest::SetUp();
        // The request manager is a singleton, so it is dropped before and after each test to keep
        // requests from reaching the next one.
        WebRequestManager::Instance().DestroySingleton();
        Rows<DSItem>("Key,Origin,Type\n8,1,advertisement_pass\n");
        Rows<DSPackage_Setting>("Key,ItemID,Count\n100,3,7\n100,20,1\n");
        Settings("AdvertisementPassItemID,8\n");
        Load({{Gold, "50"}, {Stone, "10"}, {Pass, "1"}});
    }
    void TearDown() override {
        WebRequestManager::Instance().DestroySingleton();
        EconomyTest::TearDown();
    }
    void Load(const std::vector<ServerParameter::Item>& items) {
        m_player.account.userInventory = items;
        Inventory().Load(0, items);
    }
    // Writes items as key:count in order of key. Counts of 0 are left out, so it makes no
    // difference whether a side keeps a used-up item or removes it.
    static std::string Owned(std::vector<ServerParameter::Item> items) {
        std::ranges::sort(items, {}, &ServerParameter::Item::itemID);
        std::string text;
        for (const ServerParameter::Item& item : items)
            if (item.count != "0") text += fmt::format("{}:{} ", item.itemID, item.count);
        return text;
    }
    static std::string OwnedHere() {
        std::vector<ServerParameter::Item> items;
        for (const ItemData& item : Inventory().GetAll()) items.push_back({item.Key, item.Count.ToString()});
        return Owned(items);
    }

    Player m_player;
    // Built from m_player, so it has to be declared after it.
    Call m_call{m_player, m_player.account};
    FakeHttp m_http;
    Log::Capture m_log;
};

TEST_F(ServerStepsTest, BothSidesComeToTheSame) {
    const std::vector<ServerParameter::Item> items{{Gold, "100000000000000000000"}, {Hat, "1"}};
    // The cases build on each other, and each text is the total so far. Stones go 10 - 4 = 6, then
    // 6 + 7 = 13 with the package, which also adds a second hat. The gold of the list is beyond 64
    // bits, so neither side may count it in a plain integer.
    const struct {
        const char* name;
        std::function<void()> here, there;
        const char* owned;
    } cases[]{
        {"cost", [] { TakeCost(Stone, 4); }, [&] { TakeCost(m_call, Stone, 4); }, "2:50 3:6 8:1 "},
        {"pass", [] { SpendPass(); }, [&] { SpendPass(m_call); }, "2:50 3:6 "},
        {"advertisement", [] { CreditAdvertisement(); }, [&] { CreditAdvertisement(m_call); }, "2:50 3:6 6:1 "},
        {"list", [&] { GrantItems(items, false, true); }, [&] { GrantItems(m_call, items); },
         "2:100000000000000000050 3:6 6:1 20:1 "},
        {"package", [] { GrantPackage(Package, false); }, [&] { GrantPackage(m_call, Package); },
         "2:100000000000000000050 3:13 6:1 20:2 "},
    };
    for (const auto& each : cases) {
        each.here();
        each.there();
        EXPECT_EQ(OwnedHere(), each.owned) << each.name;
        EXPECT_EQ(Owned(m_player.account.userInventory), each.owned) << each.name;
    }
    EXPECT_TRUE(Inventory().IsNew(Hat));
    const auto before = CountsBefore({{Hat, "9"}, {Water, "9"}});
    // The counts are texts, joined here: 2 hats and no water give \"20\". The 9s passed in have no
    // influence.
    EXPECT_EQ(before[0].count + before[1].count, "20");
    // No row describes a package 7, which is an error rather than an empty gift.
    EXPECT_THROW(GrantPackage(7, false), std::runtime_error);
}

TEST_F(ServerStepsTest, WhatCantBePaidStartsTheGameAnewAndEndsThere) {
    bool wentOn = false;
    const WebTask task = WebRequestManager::Instance().Request(NewRequest<WebRequest::LevelUp>(), [&] {
        GrantItems({{Water, "5"}}, false);
        // Eleven stones are asked for and ten are there. The step leaves the callback at this
        // point, so the next line isn't reached and the task ends as faulted, but the water
        // granted above isn't taken back.
        TakeCost(Stone, 11);
        wentOn = true;
    });
    m_http.Answer(R"({"result":0,"errorMessage":"","serverTime":"2026-03-05T10:00:00+00:00"})");
    EXPECT_TRUE(SceneController::IsLoading());
    EXPECT_FALSE(wentOn);
    EXPECT_TRUE(task.IsFaulted());
    EXPECT_EQ(Inventory().GetCount(Water), 5) << "what was done before stays";
    EXPECT_EQ(Inventory().GetCount(Stone), 10);
}

TEST_F(ServerStepsTest, ACallbackMayBeLeftOut) {
    // The empty callback must not be called when the answer comes; the pass is still spent and the
    // advertisement credited.
    WebRequestAPI::AdvertisementPass(3, {});
    EXPECT_TRUE(m_http.requests.back().url.ends_with("/3"));
    m_http.Answer(R"({"result":0,"errorMessage":"","serverTime":"2026-03-05T10:00:00+00:00"})");
    EXPECT_EQ(OwnedHere(), "2:50 3:10 6:1 ");
}

TEST_F(ServerStepsTest, TheServerPaysWithWhatItHasntHeardOfYet) {
    // The account has 50 gold, and paying 60 leaves 0 instead of a refusal or a negative count.
    TakeCost(m_call, Gold, 60);  // the game has earned ten by now
    EXPECT_EQ(::Inventory::Count(m_player.account, Gold), 0);
    EXPECT_THROW(TakeCost(m_call, Stone, 11), Refusal) << "which it counts itself";
    // Once the call brings the game's own counts, there is nothing left unheard, so even 1 gold is
    // refused at a count of 0.
    m_call.hasCounts = true;
    EXPECT_THROW(TakeCost(m_call, Gold, 1), Refusal);
}

TEST_F(ServerStepsTest, AValueOfThePathIsANumberOrRefused) {
    const std::vector<std::string> values{"ann", "-12", "12x", ""};
    m_call.values = values;
    EXPECT_EQ(m_call.Number(1), -12);
    // The whole text has to be a number: digits followed by a letter are refused, and so is an
    // empty value.
    EXPECT_THROW(m_call.Number(2), Refusal);
    EXPECT_THROW(m_call.Number(3), Refusal);
}
}  // namespace
