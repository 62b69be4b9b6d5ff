/*
 * Opens the advertisement shop with chosen purchase records to see which reel it offers, and holds
 * the amounts in the offers' descriptions against the tables.
 */
#include "../ui/screen_test.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"
#include "player/purchase_record.h"

namespace {
// Once this is on record, ReelOfSurprises gives way to ReelOfGold.
constexpr int32_t OnlyOnce = 108004;

class UIAdvertisementShopTest : public ScreenTest {
protected:
    static void Open() {
        OpenSample("UIAdvertisementShop", "");
        Pass(1);
    }
    static void Bought(int32_t product) { PurchaseRecord::Load({{product, 1, Now().ToText()}}); }
};

TEST_F(UIAdvertisementShopTest, LooksAtEachOpeningAndRefreshWhatCanBeHad) {
    Open();
    Play({"expect ReelOfSurprises", "expect PriceText \"1\""});
    Bought(OnlyOnce);
    Screens().Refresh<class UIAdvertisementShop>();
    Pass(0.1f);
    Play({"expect no ReelOfSurprises", "expect ReelOfGold"});
    PurchaseRecord::Clear();
    Screens().Refresh<class UIAdvertisementShop>();
    Pass(0.1f);
    Play({"expect ReelOfSurprises", "back", "wait 1"});
    // Recorded while the screen is closed, and no Refresh follows: opening alone has to look at
    // the records.
    Bought(OnlyOnce);
    Open();
    Play({"expect no ReelOfSurprises"});
}

TEST_F(UIAdvertisementShopTest, SaysHowMuchIsInEachOffer) {
    for (const int32_t offer : {108001, 108002, 108003, OnlyOnce}) {
        const auto content = RowsOf<DSPackage_Setting>(offer);
        ASSERT_EQ(content.size(), 1);
        // The texts must write the amount in the short form that GetUnit gives, not as the plain
        // number of the table.
        const std::string amount = GameUtil::BigInteger::GetUnit(BigInt::FromText(content.front().Count));
        for (auto language = 1; language < static_cast<int>(Language::Count); ++language)
            EXPECT_THAT(TableDataManager::GetData<DSPackage>(offer)->Desc_.In(Language{language}),
                        testing::HasSubstr(amount));
    }
}
}  // namespace
