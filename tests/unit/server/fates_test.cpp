/*
 * Sends many kinds of paid or rewarded requests through four fates and checks that the player's
 * items change by the same amounts under all of them. Meet notes what is held, brings the fate
 * about and gives the difference as a text, which is compared with one worked out from the tables
 * or written out. After that CompareBooks has to find game and server in agreement. State carries
 * over from one request to the next, so the player needs supplies for them all.
 */
#include "device_test.h"

#include <fmt/format.h>

#include "common/big_int.h"
#include "common/purchase_rule.h"
#include "common/recipe.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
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
constexpr int32_t Market = 101004, Colour = 3211001;

// What the player has is changed by the same, and game and server agree on it, whatever becomes of a request.
class FatesTest : public DeviceTest {
protected:
    // The two in the middle both drop the reply. In the first the game lives on and repeats the
    // request itself, in the second it has to do so after a new start.
    enum class Fate { Arrives, ReplyGetsLost, TheGameDies, TwoAtOnce };
    using Counts = std::map<int32_t, BigInt>;

    // Gives up after 100 frames, so a request that never ends fails the check instead of hanging
    // the test.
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
    static std::string Text(const Counts& changes) {
        std::string text;
        // The map runs by ascending ID, so expected texts have to name the lower ID first, as in
        // "1 of 6, -1 of 8". Items whose count is unchanged are left out.
        for (const auto& [id, change] : changes)
            if (change != 0) text += fmt::format("{}{} of {}", text.empty() ? "" : ", ", change.ToString(), id);
        return text;
    }
    static std::string Change(const Counts& before, int times) {
        Counts changes = Held();
        // An item that was used up may be missing from what is held now. The subscript then begins
        // at 0, and the loss still shows.
        for (const auto& [id, count] : before) changes[id] -= count;
        // Two feedings give -2 of 401, which divided by 2 reads "-1 of 401", the same text as for
        // one.
        for (auto& [id, change] : changes) change /= times;
        return Text(changes);
    }
    static std::string Cooked(int32_t recipeID, int32_t times) {
        const auto* recipe = TableDataManager::GetData<DSWhale_Recipe>(recipeID);
        Counts changes{{recipe->RecipeItemID, recipe->RecipeItemCount * times}};
        // Subtracted from the same map, so an ingredient listed twice, or one that is also the
        // product, adds up correctly.
        for (const Ingredient& each : IngredientsOf(*recipe)) changes[each.itemID] -= each.count * times;
        return Text(changes);
    }
    static std::string Purchased(int32_t packageID, int32_t payment, const BigInt& price) {
        // The price is entered first and the contents are added to it, so a package that holds
        // some of its own currency shows the net change.
        Counts changes{{payment, -price}};
        for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID))
            changes[content.ItemID] += BigInt::FromText(content.Count);
        return Text(changes);
    }
    std::string Meet(Fate fate, const std::function<WebTask()>& ask) {
        // Whatever was still under way is settled before the counting, or it would be taken for a
        // part of this request.
        Await(WebRequestAPI::SyncUserData({}));
        const Counts before = Held();
        if (fate == Fate::ReplyGetsLost || fate == Fate::TheGameDies) home.server.Order("drop");
        const WebTask task = ask();
        // The first task has been started but not waited for, so both requests are on their way
        // together. It is awaited further down.
        if (fate == Fate::TwoAtOnce) Await(ask());
        if (fate == Fate::TheGameDies) {
            // Two frames let the request go out before the game dies. The old task is not awaited,
            // as the game that asked for it is gone; the new start has to settle the matter.
            Frames(2);
            DieAndStart();
        } else {
            Await(task);
        }
        return Change(before, fate == Fate::TwoAtOnce ? 2 : 1);
    }
};

TEST_F(FatesTest, EverythingIsPaidAndHadOnce) {
    // Each request is made five times in all, once for three of the fates and twice for the last.
    // Nine of 401 therefore outlast the five that are eaten.
    for (const char* order : {"give Moonstone 900", "give 8 9", "give 21 50", "give 401 9", "give 406 9", "give 301 99",
                              "give 302 99", "give 311 99"})
        home.server.Order(order);
    // The orders change the account on the server, and the game learns of them when it loads the
    // account at its new start.
    EndAndStart();
    using enum PurchasePaymentType;
    // Prices are read from the tables, so the expected changes follow when a price is altered
    // there.
    const auto* market = TableDataManager::GetData<DSProducts>(Market);
    const auto* colour = TableDataManager::GetData<DSItem_Saleprice>(Colour);
    const struct {
        std::string change;
        std::function<WebTask()> ask;
    } requests[] = {
        {"-1 of 401", [] { return WebRequestAPI::Feeding(401, {}); }},
        {"-1 of 406", [] { return WebRequestAPI::Feeding(406, {}); }},
        {Cooked(1, 2), [] { return WebRequestAPI::FoodCraft(1, 2, {}); }},
        {Text({{colour->SalePriceItemID, -BigInt::FromText(colour->SalePriceValue)}, {Colour, 1}}),
         [] { return WebRequestAPI::SalepriceItemBuy(Colour); }},
        {"1 of 31", [] { return WebRequestAPI::LootingEventGet(1, {}); }},
        {Purchased(Market, UserData::UserInventory->StoneID(), BigInt::FromText(market->PaymentValue)),
         [] { return WebRequestAPI::Purchase(Market, Stone, {}); }},
        {Purchased(Market, market->SubstituteItemID, market->SubstituteItemValue),
         [] { return WebRequestAPI::Purchase(Market, Substitute, {}); }},
        {"1 of 6, -1 of 8", [] { return WebRequestAPI::AdvertisementPass(1, {}); }},
        {"1 of 6", [] { return WebRequestAPI::WatchingAdvertisement(1, {}); }},
        {Text({{UserData::UserInventory->StoneID(), -GameSetting::Int("RotationShopRefreshRequiredCount")}}),
         [] { return WebRequestAPI::RotationShopRefresh({}); }},
    };
    for (const auto& each : requests)
        for (const Fate fate : {Fate::Arrives, Fate::ReplyGetsLost, Fate::TheGameDies, Fate::TwoAtOnce}) {
            // Names the request by its place in the array and the fate by its number, as a failure
            // would otherwise not tell which pair it was.
            SCOPED_TRACE(fmt::format("request {}, fate {}", &each - requests, static_cast<int>(fate)));
            EXPECT_EQ(Meet(fate, each.ask), each.change);
            // The right change in the game isn't enough; this also catches a server that has
            // counted differently.
            const PlayResult books = CompareBooks({});
            EXPECT_TRUE(books.held) << books.found;
        }
}
}  // namespace
