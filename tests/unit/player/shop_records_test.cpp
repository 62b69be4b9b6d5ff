/*
 * Checks the records that decide what the shop offers. PurchaseRecord compares the last purchase
 * of a product with its row in the tables and with the clock, and the daily present has a counter
 * of its own in UserData. RotationShop keeps the offers of one day, both from the server and in
 * the save file. The clock stands at 10:00 unless a test moves it.
 */
#include "player_test.h"

#include "common/wire/server_parameter.h"
#include "player/purchase_record.h"
#include "player/rotation_shop.h"

namespace {
struct PurchaseRecordTest : PlayerTest {
    PurchaseRecordTest() {
        Rows<DSProducts>("Key,ProductType,RepeatPurchases,RepeatPurchasesCoolDown,EndOfSale,PaymentType\n"
                         "1,package,0,0,,IAP\n"
                         "2,gamemoney,1,30,,stone\n"
                         "3,gamemoney,1,0,2026-03-05 09:59:59,stone\n"
                         "4,gamemoney,1,0,whenever,stone\n"
                         "5,gamemoney,1,30,,advertisement");
        Settings("DailyGiftProductID,5\nDailyGiftRepeatPurchasesCount,4\nDailyContentsUpdateOffset,0");
    }
};

TEST_F(PurchaseRecordTest, KnowsWhatCanBeBoughtNow) {
    const Log::Capture quiet;
    const struct {
        int32_t product;
        const char* last;  // null: never bought
        bool available;
    } cases[] = {
        {1, nullptr, true},
        {1, "2020-01-01T00:00:00Z", false},
        {2, nullptr, true},
        {2, "2026-03-05T09:30:01Z", false},
        {2, "2026-03-05T18:30:00+09:00", true},
        {3, nullptr, false},
        {4, "2026-03-05T10:00:00Z", true},
        {99, nullptr, false},
    };
    for (const auto& each : cases) {
        // Empties the records, so that a product without a last purchase starts with a count of 0.
        PurchaseRecord::Load({});
        if (each.last) PurchaseRecord::Load({{each.product, 3, each.last}});
        EXPECT_EQ(PurchaseRecord::PurchaseCount(each.product), each.last ? 3 : 0);
        EXPECT_EQ(PurchaseRecord::AvailablePurchase(each.product), each.available) << each.product << " " << each.last;
    }
}

TEST_F(PurchaseRecordTest, GivesTheDailyPresentTwiceWithoutAWait) {
    // The first two presents of the day come without a wait, the next two only after the 30
    // minutes of the product's row, and after four there are none until the next day.
    for (const auto& [taken, rightAfter, later] :
         {std::tuple(0, true, true), {1, true, true}, {2, false, true}, {3, false, true}, {4, false, false}}) {
        UserData::DailyGiftRepeatPurchasesCount = taken;
        PurchaseRecord::Load({{5, 1, Today(9, 59).ToText()}});
        EXPECT_EQ(PurchaseRecord::AvailablePurchase(5), rightAfter) << taken;
        PurchaseRecord::Load({{5, 1, Today(9, 0).ToText()}});
        EXPECT_EQ(PurchaseRecord::AvailablePurchase(5), later) << taken;
        // Hour -1 is 23:00 on the day before. A purchase from then makes the present available
        // again, whatever the counter still says.
        PurchaseRecord::Load({{5, 1, Today(-1).ToText()}});
        EXPECT_TRUE(PurchaseRecord::AvailablePurchase(5)) << taken << ", but yesterday";
    }
}

TEST_F(PurchaseRecordTest, TellsTheFirstPurchaseOfAKind) {
    PurchaseRecord::Load({{2, 1, Today(9).ToText()}, {99, 1, Today(9).ToText()}});
    // True means that nothing of the kind has been bought yet. Product 99 has no row and so counts
    // as no kind at all.
    EXPECT_FALSE(PurchaseRecord::CheckFirstPurchaseComplete("stone"));
    EXPECT_TRUE(PurchaseRecord::CheckFirstPurchaseComplete("iap"));
    PurchaseRecord::HasPaidMoney = true;
    EXPECT_FALSE(PurchaseRecord::CheckFirstPurchaseComplete("iap")) << "for a pass whose season is over";
    EXPECT_TRUE(PurchaseRecord::CheckFirstPackagePurchaseComplete());
    EXPECT_TRUE(PurchaseRecord::CheckPU());
    PurchaseRecord::Load({{1, 1, Today(1).ToText()}});
    EXPECT_FALSE(PurchaseRecord::CheckFirstPackagePurchaseComplete());
    EXPECT_FALSE(PurchaseRecord::CheckPU());
    // The package was bought at 1:00, and the answer turns back to true at 1:00 on the next day.
    SetNow(Today(25));
    EXPECT_TRUE(PurchaseRecord::CheckPU());
}

using RotationShopTest = PlayerTest;
TEST_F(RotationShopTest, KeepsItsOffersForTheDay) {
    RotationShop::Load(Today(1), {{4, 1}, {2, 0}});
    RotationShop::Save();
    RotationShop::Load(Today(1), {});
    EXPECT_TRUE(RotationShop::Expired()) << "without offers";
    // Reads the offers back from the save file. They can be shown, but remain expired until the
    // server sends its own.
    RotationShop::Load();
    EXPECT_EQ(RotationShop::Data.m_display.at(0).index, 4);
    EXPECT_TRUE(RotationShop::Expired()) << "the server may have drawn others since";
    RotationShop::Load(Today(1), {{4, 1}, {2, 0}});
    EXPECT_FALSE(RotationShop::Expired());
    // Midnight ends the offers, since the day begins at an offset of 0.
    SetNow(Today(24));
    EXPECT_TRUE(RotationShop::Expired());

    UserPrefs::DeleteKey("RotationShop");
    RotationShop::Load();
    EXPECT_TRUE(RotationShop::Data.m_display.empty());
    EXPECT_EQ(RotationShop::Data.m_lastRotationTime, DateTime::Min());
}
}  // namespace
