#include "device_test.h"

#include <fmt/format.h>

#include "common/big_int.h"
#include "common/purchase_rule.h"
#include "economy/facility_requests.h"
#include "events/looting_requests.h"
#include "kitchen/kitchen_requests.h"
#include "player/item_container.h"
#include "plays/books.h"
#include "shop/advertisement_requests.h"
#include "shop/purchase_requests.h"
#include "shop/rotation_shop_requests.h"
#include "whale/whale_requests.h"

namespace {
// What the player has is changed by the same, and game and server agree on it, whatever becomes of a request.
class FatesTest : public DeviceTest {
protected:
    enum class Fate { Arrives, ReplyGetsLost, TheGameDies, TwoAtOnce };
    using Counts = std::map<int32_t, BigInt>;

    static void Await(const WebTask& task) {
        for (int i = 0; i < 100 && !task.IsOver(); ++i) Frames(1);
        EXPECT_TRUE(task.IsCompleted()) << task.Error();
    }
    static Counts Held() {
        Counts counts;
        for (const ItemData& item : UserData::UserInventory->GetAll()) counts[item.Key] = item.Count;
        return counts;
    }
    // "-10 of 3, 1 of 3211001".
    static std::string Change(const Counts& before, int times) {
        Counts changes = Held();
        for (const auto& [id, count] : before) changes[id] -= count;
        std::string text;
        for (const auto& [id, change] : changes)
            if (change != 0)
                text += fmt::format("{}{} of {}", text.empty() ? "" : ", ", (change / times).ToString(), id);
        return text;
    }
    std::string Meet(Fate fate, const std::function<WebTask()>& ask) {
        Await(WebRequestAPI::SyncUserData({}));
        const Counts before = Held();
        if (fate == Fate::ReplyGetsLost || fate == Fate::TheGameDies) home.server.Order("drop");
        const WebTask task = ask();
        if (fate == Fate::TwoAtOnce) Await(ask());
        if (fate == Fate::TheGameDies) {
            Frames(2);
            DieAndStart();
        } else {
            Await(task);
        }
        return Change(before, fate == Fate::TwoAtOnce ? 2 : 1);
    }
};

TEST_F(FatesTest, EverythingIsPaidAndHadOnce) {
    for (const char* order : {"give Moonstone 900", "give 8 9", "give 21 50", "give 401 9", "give 406 9", "give 301 99",
                              "give 302 99", "give 311 99"})
        home.server.Order(order);
    EndAndStart();
    using enum PurchasePaymentType;
    const struct {
        const char* change;
        std::function<WebTask()> ask;
    } requests[] = {
        {"-1 of 401", [] { return WebRequestAPI::Feeding(401, {}); }},
        {"-1 of 406", [] { return WebRequestAPI::Feeding(406, {}); }},
        {"-6 of 301, -6 of 302, -2 of 311, 2 of 401", [] { return WebRequestAPI::FoodCraft(1, 2, {}); }},
        {"-10 of 3, 1 of 3211001", [] { return WebRequestAPI::SalepriceItemBuy(3211001); }},
        {"1 of 31", [] { return WebRequestAPI::LootingEventGet(1, {}); }},
        {"100000 of 2, -40 of 3, 300 of 4, 2 of 8, 1 of 23", [] { return WebRequestAPI::Purchase(101004, Stone, {}); }},
        {"100000 of 2, 300 of 4, 2 of 8, -4 of 21, 1 of 23",
         [] { return WebRequestAPI::Purchase(101004, Substitute, {}); }},
        {"1 of 6, -1 of 8", [] { return WebRequestAPI::AdvertisementPass(1, {}); }},
        {"1 of 6", [] { return WebRequestAPI::WatchingAdvertisement(1, {}); }},
        {"-5 of 3", [] { return WebRequestAPI::RotationShopRefresh({}); }},
    };
    for (const auto& each : requests)
        for (const Fate fate : {Fate::Arrives, Fate::ReplyGetsLost, Fate::TheGameDies, Fate::TwoAtOnce}) {
            SCOPED_TRACE(fmt::format("request {}, fate {}", &each - requests, static_cast<int>(fate)));
            EXPECT_EQ(Meet(fate, each.ask), each.change);
            const PlayResult books = CompareBooks({});
            EXPECT_TRUE(books.held) << books.found;
        }
}
}  // namespace
