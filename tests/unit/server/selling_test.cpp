#include "server_test.h"

#include <gmock/gmock.h>

#include "common/big_int.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/shop_operations.h"
#include "common/wire/store_receipt.h"

using testing::HasSubstr;
using testing::IsEmpty;

namespace {
constexpr int32_t Gold = 2, Stone = 3, Reels = 6, Pass = 8, SirSparkle = 6001;

class SellingTest : public testing::Test {
protected:
    SellingTest() {
        home.server.Order("give Moonstone 500");
        home.server.Order("give 6 1");
        home.server.Order("give 8 2");
        game.SignIn();
        game.Account();
    }
    WebResponse::Purchase Buy(int32_t productID, const std::string& payment) {
        WebRequest::Purchase request;
        WebRequest::Address(request, game.userID, productID);
        request.PaymentType = payment;
        request.RegenPerGold = "1.5A";
        request.RegenPerHeart = "2";
        return game.Send(request);
    }
    static WebResponse::Purchase Redeem(TestGame& who, int32_t productID, const std::string& receipt) {
        WebRequest::PurchaseKit request;
        WebRequest::Address(request, who.userID, productID);
        request.items = {{Gold, "1000"}};
        request.purchase_bypass_info = receipt;
        return who.Send(request);
    }
    static std::string Text(const std::vector<ServerParameter::Item>& items) {
        std::string text;
        for (const ServerParameter::Item& item : items) text += fmt::format("{}x{} ", item.count, item.itemID);
        return text;
    }
    static int64_t Count(const std::vector<ServerParameter::Item>& items, int32_t itemID) {
        const auto item = std::ranges::find(items, itemID, &ServerParameter::Item::itemID);
        return item == items.end() ? 0 : std::stoll(item->count);
    }

    TestServer home;
    TestGame game{home.server.Address()};
};

TEST_F(SellingTest, TakesEachPaymentForWhatItBuys) {
    const struct {
        int32_t product;
        const char* payment;
        const char* given;    // or a part of the refusal
        int32_t price, left;  // the item, and how many the player has afterwards
    } purchases[] = {
        {101004, "stone", "100000x2 300x4 1x23 2x8 ", Stone, 510},
        {300005, "substitute", "that way", Stone, 510},
        {300001, "stone", "21600000x2 ", Stone, 500},  // four hours of 1,500 gold a second
        {300003, "stone", "28800x4 ", Stone, 490},
        {100002, "stone", "that way", Stone, 490},
        {100002, "iap", "that way", Stone, 490},
        {108001, "substitute", "1x21 ", Reels, 0},
        {108001, "substitute", "too little", Reels, 0},
        {100000, "advertisement", "5x3 ", Reels, 0},
        {100000, "advertisementpass", "5x3 ", Pass, 6},
        {100000, "advertisement", "for sale now", Reels, 1},  // two a day; a pass earns a reel, too
        {109001, "bought", "that way", Pass, 6},
        {77, "stone", "no such product", Pass, 6},
    };
    for (const auto& each : purchases) {
        SCOPED_TRACE(fmt::format("{} for {}", each.product, each.payment));
        const auto reply = Buy(each.product, each.payment);
        EXPECT_THAT(reply.result == 0 ? Text(reply.given) : reply.errorMessage, HasSubstr(each.given));
        EXPECT_EQ(Count(game.Account().userInventory, each.price), each.left);
    }
    home.clock.Advance(24 * 3600);
    EXPECT_EQ(Buy(100000, "advertisement").errorMessage, "") << "another day has begun";
}

TEST_F(SellingTest, HonoursAReceiptOnce) {
    const std::string receipt = StoreReceipt{"first", "brinefold.visitor.bling"}.Sign();
    const auto reply = Redeem(game, 103001, receipt);
    EXPECT_EQ(Text(reply.given), "1x6001 30x3 ");
    EXPECT_EQ(Count(reply.userInventory, Gold), 1000) << "as the game has told";
    ASSERT_EQ(game.Account().userSpecial.size(), 1u);
    EXPECT_EQ(game.Account().userSpecial[0].specialID, SirSparkle);
    const std::string owned = Text(reply.userInventory);

    const auto again = Redeem(game, 103001, receipt);
    EXPECT_EQ(Text(again.given), "1x6001 30x3 ");
    EXPECT_EQ(Text(again.userInventory), owned);
    TestGame other(home.server.Address(), 8, "other");
    other.SignIn();
    other.Account();
    const auto late = Redeem(other, 103001, receipt);
    EXPECT_EQ(late.errorMessage, "");
    EXPECT_THAT(late.given, IsEmpty());

    // It was to be had only once, but this is paid, too.
    EXPECT_EQ(Text(Redeem(game, 103001, StoreReceipt{"second", "brinefold.visitor.bling"}.Sign()).given),
              "1x6001 30x3 ");
    EXPECT_EQ(Buy(109001, "bought").errorMessage, "") << "for whoever has spent money";

    std::string forged = receipt;
    forged.replace(forged.find("first"), 5, "third");
    for (const std::string& wrong : {forged, std::string("?"), StoreReceipt{"x", "brinefold.stone.5"}.Sign()})
        EXPECT_THAT(Redeem(game, 103001, wrong).errorMessage, HasSubstr("receipt")) << wrong;
}
}  // namespace
