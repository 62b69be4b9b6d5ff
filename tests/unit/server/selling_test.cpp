/*
 * Checks what the server hands over and takes away when a player buys a product or redeems a store
 * receipt. The tests talk to a real server through a TestGame and take prices and contents from
 * the product tables, so that a change there moves the expectations along. Within a test the
 * purchases build on one account, whose inventory shows what each has cost.
 */
#include "presents.h"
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
        // Ordered items reach the account with the next sign-in, so both orders must come before
        // SignIn.
        home.server.Order("give Moonstone 500");
        home.server.Order("give 8 2");
        game.SignIn();
        game.Account();
    }
    WebResponse::Purchase Buy(int32_t productID, const std::string& payment) {
        WebRequest::Purchase request;
        WebRequest::Address(request, game.userID, productID);
        request.PaymentType = payment;
        // The two rates decide what a ticket is worth. "1.5A" counts as 1500 and "2" as 2, so the
        // tickets 300001 and 300003 are expected to give their ItemValue times 1500 and times 2.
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
        // The space after each entry ends its id, so that "5x3 " is not found in "5x30 " when a
        // part of the text is looked for.
        for (const ServerParameter::Item& item : items) text += fmt::format("{}x{} ", item.count, item.itemID);
        return text;
    }
    // A ticket holds what the player makes in some time.
    static std::string InTicket(int32_t productID, int32_t inASecond) {
        const auto* ticket = TableDataManager::GetData<DSProducts_Ticket>(productID);
        return fmt::format("{}x{} ", ticket->ItemValue * inASecond, ticket->ItemID);
    }
    static int64_t Count(const std::vector<ServerParameter::Item>& items, int32_t itemID) {
        // An item that the list lacks counts as 0. std::stoll throws above 64 bits, so this is for
        // small counts only.
        const auto item = std::ranges::find(items, itemID, &ServerParameter::Item::itemID);
        return item == items.end() ? 0 : std::stoll(item->count);
    }

    TestServer home;
    TestGame game{home.server.Address()};
};

TEST_F(SellingTest, TakesEachPaymentForWhatItBuys) {
    const auto stones = [](int32_t product) {
        return std::stoi(TableDataManager::GetData<DSProducts>(product)->PaymentValue);
    };
    const int32_t reels = TableDataManager::GetData<DSProducts>(108001)->SubstituteItemValue;
    home.server.Order("give 6 " + std::to_string(reels));
    game.SignIn();
    // The rows run in this order on one account. The reels pay for 108001 once, so its second row
    // is refused; 100000 goes once for an advertisement and once for a pass, so the third try
    // meets the limit of two. A refused row costs 0, since nothing may be taken then.
    const struct {
        int32_t product;
        const char* payment;
        std::string given;   // or a part of the refusal
        int32_t item, cost;  // what is paid with, and how many
    } purchases[] = {
        {101004, "stone", InPackage(101004), Stone, stones(101004)},
        {300005, "substitute", "that way", Stone, 0},
        {300001, "stone", InTicket(300001, 1500), Stone, stones(300001)},
        {300003, "stone", InTicket(300003, 2), Stone, stones(300003)},
        {100002, "stone", "that way", Stone, 0},
        {100002, "iap", "that way", Stone, 0},
        {108001, "substitute", InPackage(108001), Reels, reels},
        {108001, "substitute", "too little", Reels, 0},
        {100000, "advertisement", InPackage(100000), Reels, 0},
        {100000, "advertisementpass", InPackage(100000), Pass, 1},
        {100000, "advertisement", "for sale now", Reels, 0},  // two a day
        {109001, "bought", "that way", Pass, 0},
        {77, "stone", "no such product", Pass, 0},
    };
    for (const auto& each : purchases) {
        SCOPED_TRACE(fmt::format("{} for {}", each.product, each.payment));
        const int64_t before = Count(game.Account().userInventory, each.item);
        const auto reply = Buy(each.product, each.payment);
        EXPECT_THAT(reply.result == 0 ? Text(reply.given) : reply.errorMessage, HasSubstr(each.given));
        EXPECT_EQ(Count(game.Account().userInventory, each.item), before - each.cost);
    }
    home.clock.Advance(24 * 3600);
    EXPECT_EQ(Buy(100000, "advertisement").errorMessage, "") << "another day has begun";
}

TEST_F(SellingTest, HonoursAReceiptOnce) {
    const std::string receipt = StoreReceipt{"first", "brinefold.visitor.bling"}.Sign();
    const auto reply = Redeem(game, 103001, receipt);
    EXPECT_EQ(Text(reply.given), InPackage(103001));
    EXPECT_EQ(Count(reply.userInventory, Gold), 1000) << "as the game has told";
    ASSERT_EQ(game.Account().userSpecial.size(), 1u);
    EXPECT_EQ(game.Account().userSpecial[0].specialID, SirSparkle);
    const std::string owned = Text(reply.userInventory);

    // The same player gets the same answer again, but nothing more in the inventory.
    const auto again = Redeem(game, 103001, receipt);
    EXPECT_EQ(Text(again.given), InPackage(103001));
    EXPECT_EQ(Text(again.userInventory), owned);
    TestGame other(home.server.Address(), 8, "other");
    other.SignIn();
    other.Account();
    // To another player the used receipt brings neither an error nor an item.
    const auto late = Redeem(other, 103001, receipt);
    EXPECT_EQ(late.errorMessage, "");
    EXPECT_THAT(late.given, IsEmpty());

    // It was to be had only once, but this is paid, too.
    EXPECT_EQ(Text(Redeem(game, 103001, StoreReceipt{"second", "brinefold.visitor.bling"}.Sign()).given),
              InPackage(103001));
    EXPECT_EQ(Buy(109001, "bought").errorMessage, "") << "for whoever has spent money";

    std::string forged = receipt;
    // Only the name inside changes, so the signature no longer fits it. The last receipt in the
    // list below is signed properly, but for another product.
    forged.replace(forged.find("first"), 5, "third");
    for (const std::string& wrong : {forged, std::string("?"), StoreReceipt{"x", "brinefold.stone.5"}.Sign()})
        EXPECT_THAT(Redeem(game, 103001, wrong).errorMessage, HasSubstr("receipt")) << wrong;
}
}  // namespace
