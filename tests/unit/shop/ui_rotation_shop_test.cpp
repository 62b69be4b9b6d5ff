/*
 * Checks the six places of the rotation shop: what can be paid, what is sold out, when a question
 * comes first, and how new offers arrive with a new day. SetUp fixes three prices, Have() fills
 * the purse, and Open() loads the offers before it shows the screen that reads them. Later changes
 * to purse or offers show after a Refresh, and the count of HTTP requests tells whether the shop
 * has asked the server for something.
 */
#include "../ui/screen_test.h"
#include "common/account/guide_field.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"
#include "engine/interface/button.h"
#include "player/item_container.h"
#include "player/rotation_shop.h"
#include "player/user_guides.h"

namespace {
class UIRotationShopTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIHeader", "");  // somebody signs in
        // The expectations rest on these prices: 45 shells pay for 40 but not for 50, and 20
        // stones are just enough for 20.
        SetPrice(1, 0, 40);
        SetPrice(1, 1, 50);
        SetPrice(2, 0, 20);
    }
    static void SetPrice(int32_t group, int32_t index, int32_t price) {
        // Writes into the table's own row, which is what the shop reads its price from. An index
        // that the group lacks changes nothing.
        for (const DSRotation_Shop_Setting& offer : RowsOf<DSRotation_Shop_Setting>(group))
            if (offer.Index == index) const_cast<DSRotation_Shop_Setting&>(offer).PaymentValue = std::to_string(price);
    }
    static void Have(int32_t shells, int32_t stones, int32_t passes) {
        ItemContainer& items = *UserData::UserInventory;
        items.Set(items.ShellFishID(), shells);
        items.Set(items.StoneID(), stones);
        items.Set(GameDefine::AdvertisementPassItemID(), passes);
    }
    // In each place: which offer of its group, and how often it was bought.
    static void Open(std::vector<ServerParameter::RotationShopProduct> display) {
        RotationShop::Load(Now(), std::move(display));
        OpenSample("UIRotationShop", "");
        Pass(1);
    }
};

TEST_F(UIRotationShopTest, SellsWhatThePlayerCanPayUntilItIsGone) {
    Have(45, 20, 0);
    // The third and fourth place hold the same offer, bought once and twice: with two to be had,
    // only the fourth is sold out.
    Open({{0, 1}, {1, 0}, {5, 1}, {5, 2}, {0, 0}, {0, 1}});
    Play({"expect UIRotationShopSlot count 6", "expect UIRotationShopSlot#1/NameText \"Gold Ticket\"",
          "expect UIRotationShopSlot#1/Btn_Purchase on",       // 40 shells, 1 of 2 sold
          "expect UIRotationShopSlot#2/Btn_Purchase off",      // 50 shells
          "expect no UIRotationShopSlot#3/Soldout",            //
          "expect UIRotationShopSlot#4/Soldout",               // the second of two is sold
          "expect no UIRotationShopSlot#4/Btn_Purchase",       //
          "expect UIRotationShopSlot#5/Btn_Purchase on",       // 20 moonstones
          "expect UIRotationShopSlot#6/Btn_Advertisement on",  //
          "expect no UIRotationShopSlot#6/Btn_AdvertisementPass"});
    const auto* others = Screens().GetUI("UIRotationShop")->Owner()->Need("Btn_Rotation").Get<Button>();
    EXPECT_FALSE(others->Waits());
    // One stone below the price of new offers. That price may be 20 at most, since 20 stones have
    // just been enough for it, and the fifth place must now be too dear as well.
    const int32_t tooFew = GameSetting::Int("RotationShopRefreshRequiredCount") - 1;
    Have(45, tooFew, 2);
    Screens().Refresh<class UIRotationShop>();
    Pass(0.1f);
    Play({"expect UIRotationShopSlot#5/Btn_Purchase off", "expect no UIRotationShopSlot#6/Btn_Advertisement",
          "expect UIRotationShopSlot#6/AdvertisementPassText \"Yours: 2\"",
          fmt::format("expect UIRotationShop/StoneText \"{}\"", tooFew).c_str()});
    EXPECT_TRUE(others->Waits());
}

// One can have many slippers.
TEST_F(UIRotationShopTest, HasSoldOutOfWhatThePlayerOwnsForGood) {
    constexpr int32_t CoralPink = 3111002, BunnySlippers = 2042002;
    Have(0, 100, 0);
    Open({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {1, 0}, {0, 0}});
    Play({"expect UIRotationShopSlot#5/Btn_Purchase on"});
    for (const int32_t item : {CoralPink, BunnySlippers}) UserData::UserInventory->Set(item, 1);
    Screens().Refresh<class UIRotationShop>();
    Pass(0.1f);
    Play({"expect UIRotationShopSlot#5/Soldout"});
    // Slot 5 is entry 4 here. It goes from offer 1 to offer 0 of its group while both things are
    // still owned, so the kind of thing makes the difference.
    RotationShop::Data.m_display[4].index = 0;
    Screens().Refresh<class UIRotationShop>();
    Pass(0.1f);
    Play({"expect UIRotationShopSlot#5/Btn_Purchase on"});
}

TEST_F(UIRotationShopTest, AsksOnceMoreBeforeTheFirstShoes) {
    Have(0, 100, 0);
    // Clears the one bit of this guide. With it missing the shop asks before it sells; with all
    // bits set, further down, the same tap sends its request at once.
    UserData::CompletedGuideField = AllGuides & ~static_cast<int32_t>(GuideField::SpecialSkin);
    Open({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 0}, {0, 0}});
    // Counted after the opening, so that what the screen itself asks for doesn't matter.
    const size_t before = m_http.requests.size();
    Play({"tap UIRotationShopSlot#5/Btn_Purchase", "wait 1", "expect UIMessagePopup/RequiredText \"20\"",
          "tap UIMessagePopup/NegativeBtn", "wait 1"});
    EXPECT_EQ(m_http.requests.size(), before);
    UserData::CompletedGuideField = AllGuides;
    Play({"tap UIRotationShopSlot#5/Btn_Purchase"});
    Pass(0.5f);
    EXPECT_FALSE(Screens().IsShowUI("UIMessagePopup"));
    EXPECT_EQ(m_http.requests.size(), before + 1);
}

TEST_F(UIRotationShopTest, HasNewOffersAtTheEndOfTheDayForNothing) {
    Open({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 0}, {0, 0}});
    Have(0, 100, 0);
    const size_t before = m_http.requests.size();
    Play({"tap Btn_Rotation", "wait 1", "expect UIMessagePopup"});
    // A whole day, so the date changes whatever the hour is. The question is still open then, and
    // the shop must not fetch new offers beneath it; the tap on its button gets them without
    // paying.
    ServerSyncTime::Instance().Set(Now().AddSeconds(24 * 3600));
    Pass(3);
    EXPECT_EQ(m_http.requests.size(), before);
    Play({"tap UIMessagePopup/PositiveBtn"});
    Pass(1);
    ASSERT_EQ(m_http.requests.size(), before + 1);
    EXPECT_THAT(m_http.requests.back().url, testing::HasSubstr("RotationShop/Get"));
}

TEST_F(UIRotationShopTest, TheCoverGoesWithTheNewOffersAlsoWhenTheCounterHasClosed) {
    Open({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 0}, {0, 0}});
    ServerSyncTime::Instance().Set(Now().AddSeconds(24 * 3600));
    Pass(3);
    EXPECT_TRUE(Screens().IsShowProgress());
    // The cover belongs to all screens, not to the shop, so the reply has to lift it even though
    // the shop is hidden by then.
    Screens().Hide("UIRotationShop");
    Pass(1);
    // Doubled braces are single ones to fmt, and {0} puts the same time into both fields.
    m_http.Answer(fmt::format(R"({{"result":0,"serverTime":"{0}","lastRotationTime":"{0}"}})", Now().ToText()));
    Pass(0.1f);
    EXPECT_FALSE(Screens().IsShowProgress());
}
}  // namespace
