/*
 * Drives the shop through its tabs: what each shows, which badges are lit, what a button costs,
 * and what reaches the server. SetUp fixes the hour, the tickets and the stones, on which the
 * expected texts and buttons depend. A test then changes records with Bought() or counts with
 * Hold() and calls Refresh() to make the open screen look again; where that call is left out, the
 * screen is meant to be behind. Purchases() tells how many requests to buy were sent, whatever the
 * screen shows.
 */
#include "shop/ui_shop.h"

#include "../prices.h"
#include "../ui/contrast.h"
#include "../ui/screen_test.h"
#include "../ui/text_fit.h"
#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"
#include "engine/interface/button.h"
#include "engine/play/object_search.h"
#include "net/store_sheet.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/shop_offer.h"
#include "shop/ui_shop_ticket_slot.h"

using testing::IsEmpty;

namespace {
using Tab = UIShop::DisplayType;
// Two kinds of number share this type: the tickets are items for Hold(), the others products for
// Bought() and ShopOffer. The compiler won't notice if they are mixed up.
constexpr int32_t DailyGift = 100000, Handful = 100001, GoldTicket = 21, HeartTicket = 22, BoxTicket = 23,
                  SkipTicket = 8, BagOfGold = 300001, Purse = 300006, ThankYouPresent = 109001,
                  MoonlightMarket = 101004;

class UIShopTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // Ten in the morning, 14 hours before midnight. The test of the daily gift reads "13h
        // 59m", as some seconds have gone by until then.
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1).AddMinutes(600));
        EnterIsland();
        // A ticket in hand lights a badge or takes the place of a price, so each test starts with
        // none.
        for (const int32_t ticket : {GoldTicket, HeartTicket, BoxTicket, SkipTicket}) Hold(ticket, 0);
        // Exactly the price of the bag: it can be paid, and the dearer chest can't.
        Hold(UserData::UserInventory->StoneID(), PriceOfProduct(BagOfGold));
        InAppPurchaseManager::Instance().Init();
        InAppPurchaseManager::Instance().InitStore();
        Pass(1);
    }

    static void Hold(int32_t item, const BigInt& count) { UserData::UserInventory->Set(item, count); }
    // Replaces what was on record. The age is counted back from the server's time, so 24 * 60
    // means yesterday at this hour.
    static void Bought(std::initializer_list<int32_t> products, int32_t minutesAgo = 0) {
        std::vector<ServerParameter::PurchaseRecord> records;
        for (const int32_t product : products) records.push_back({product, 1, Now().AddMinutes(-minutesAgo).ToText()});
        PurchaseRecord::Load(records);
    }
    static UIShop& Open(Tab tab = Tab::Package) {
        auto* shop = Screens().ShowUI<UIShop>();
        // The second argument is where the list is scrolled to: 1 is its top, 0 its lower end.
        shop->SetDisplay(tab, 1);
        Pass(0.5f);
        return *shop;
    }
    static void Refresh() {
        Screens().Refresh<UIShop>();
        Pass(0.1f);
    }
    size_t Purchases() const {
        // Other requests are in this list too, such as those for "Services", so the address
        // decides.
        return static_cast<size_t>(std::ranges::count_if(m_http.requests, [](const HttpRequest& request) {
            return request.url.find("Shop/Purchase") != std::string::npos;
        }));
    }
};

TEST_F(UIShopTest, OpensWithPackagesAndKeepsItsTabThroughRefreshes) {
    UIShop& shop = Open();
    Play({"expect Packages", "expect Tab_Package off", "expect Tab_GameMoney on", "tap Tab_Randombox", "wait 0.1"});
    Refresh();
    Play({"expect RandomBoxs", "expect no Packages", "expect Tab_Randombox off", "expect Tab_Package on", "back",
          "wait 1"});
    // A refresh keeps the tab, but closing forgets it: the shop opens with its packages again.
    Open();
    Play({"expect Packages", "expect no RandomBoxs"});

    // Where nothing may be sold for money, tickets take the place of what costs some.
    shop.GetButton("Tab_GameMoney")->Owner()->SetActive(false);
    for (const Tab tab : {Tab::Package, Tab::GameMoney}) {
        shop.SetDisplay(tab, 1);
        Play({"expect Tickets", "expect no Packages"});
    }
}

// The test of all screens sees only the first tab, and only before anything was bought.
TEST_F(UIShopTest, EveryTabHasRoomForItsTextsInEveryLanguage) {
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        const TextFit::Columns columns;
        for (const Tab tab : {Tab::Package, Tab::GameMoney, Tab::Ticket, Tab::RandomBox}) {
            SCOPED_TRACE(fmt::format("tab {} in language {}", static_cast<int>(tab), language));
            Open(tab);
            // Brings the tab to the state after a refresh, which may lay out its texts anew.
            Refresh();
            EXPECT_THAT(TextFit::Faults(), IsEmpty());
            EXPECT_THAT(Contrast::Below(4.5f), IsEmpty());
            // The first look was at the texts as they are. The second takes the widest ones, so
            // that short numbers of the moment don't hide a lack of room.
            columns.FillWithWidest();
            EXPECT_THAT(TextFit::Faults(), IsEmpty());
        }
    }
}

TEST_F(UIShopTest, BadgesSayWhereSomethingIsFree) {
    // Each case names one badge that must be lit and one that must be dark; the others are not
    // looked at.
    struct Case {
        const char* what;
        std::initializer_list<int32_t> bought;
        int32_t held;
        const char *badge, *none;
    };
    const Case cases[] = {
        {"nothing was bought for money", {MoonlightMarket}, 0, "GameMoneyNew_Noti", "PackageNew_Noti"},
        {"a present is due", {Handful}, 0, "PackageNew_Noti", "TicketNew_Noti"},
        {"and was taken", {Handful, ThankYouPresent}, 0, "GameMoneyNew_Noti", "PackageNew_Noti"},
        {"gold", {}, GoldTicket, "TicketNew_Noti", "PackageNew_Noti"},
        {"hearts", {}, HeartTicket, "TicketNew_Noti", "PackageNew_Noti"},
        {"a box", {}, BoxTicket, "RandomboxNew_Noti", "TicketNew_Noti"},
    };
    Open();
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        Bought(each.bought);
        if (each.held) Hold(each.held, 1);
        Refresh();
        for (const auto& [badge, shown] : {std::pair(each.badge, true), {each.none, false}})
            EXPECT_EQ(Screens().GetUI<UIShop>()->GetImage(badge)->Owner()->IsActiveSelf(), shown) << badge;
        // Taken back for the next case: a gold ticket left over would light TicketNew_Noti, which
        // must be dark when only a box ticket is held.
        if (each.held) Hold(each.held, 0);
    }
}

TEST_F(UIShopTest, WhoWavesFromABannerGoesOnWaving) {
    Open();
    // A Ref turns false when its object is gone. If Refresh built the banner anew, another guest
    // would stand there and this one would have stopped in the middle of its wave.
    const Ref guest = Screens().GetUI<UIShop>()->Owner()->Find("SunshineGuest");
    ASSERT_TRUE(guest);
    Refresh();
    EXPECT_TRUE(guest);
}

TEST_F(UIShopTest, WhoHasEveryPackageIsTold) {
    Open();
    Play({"expect no SoldOut"});
    Bought({101001, 101002, 109001, 103001, 103002, 103003, 103004, 103005});
    Refresh();
    Play({"expect SoldOut/Thanks", "expect no Recommend", "expect no Visitors"});
    PurchaseRecord::Clear();
    Refresh();
    Play({"expect no SoldOut", "expect Recommend", "expect Visitors"});
}

TEST_F(UIShopTest, PricesTellWhatTheyCostAndWhetherTheyCanBePaid) {
    Open(Tab::GameMoney);
    Play({"expect Handful/PriceText \"€1.19\"", "expect Handful/Btn_Purchase/Money", "expect Handful/Bonus"});
    // The bonus is for the first purchase, so one record of it is enough to take it away.
    Bought({Handful});
    Refresh();
    Play({"expect no Handful/Bonus", "tap Tab_Ticket", "wait 0.2",
          fmt::format("expect BagOfGold/PriceText \"{}\"", PriceOfProduct(BagOfGold)).c_str(),
          "expect no BagOfGold/Btn_Purchase/Money"});
    // Waits() is true of a button whose price the player can't pay. The first match is taken
    // unchecked, so the path has to exist.
    const auto isTooDear = [](const char* price) { return FindForPlay(price)[0]->Need<Button>().Waits(); };
    EXPECT_FALSE(isTooDear("BagOfGold/Btn_Purchase"));
    EXPECT_TRUE(isTooDear("ChestOfGold/Btn_Purchase"));
    Hold(GoldTicket, 4);  // one is enough for the bag, and the chest takes five
    Refresh();
    Play({"expect BagOfGold/Btn_Substitute", "expect no BagOfGold/Btn_Purchase", "expect no ChestOfGold/Btn_Substitute",
          "expect ChestOfGold/Btn_Purchase"});
}

TEST_F(UIShopTest, TheGiftOfTheDayIsFreeThenCostsAFilmAndIsThereAgainTomorrow) {
    // The state of the gift is made of two things, the time of the last purchase and the count of
    // that day. Both are set before the refresh.
    const auto take = [](int32_t count, int32_t minutesAgo) {
        Bought({DailyGift}, minutesAgo);
        UserData::DailyGiftRepeatPurchasesCount = count;
        Refresh();
    };
    Open(Tab::GameMoney);
    Play({"expect LimitText \"0 / 2\"", "expect Btn_DailyGift", "expect no DailyGift/Btn_Advertisement"});
    take(1, 0);
    Play({"expect LimitText \"1 / 2\"", "expect no Btn_DailyGift", "expect DailyGift/Btn_Advertisement"});
    Hold(SkipTicket, 2);
    Refresh();
    Play({"expect no DailyGift/Btn_Advertisement", "expect AdvertisementPassText \"Yours: 2\""});
    take(2, 0);
    // A tap on the finished gift answers with a message and sends nothing.
    Play({"expect LimitText \"2 / 2\"", "expect Completed", "expect no Btn_AdvertisementPass",
          "expect DailyGift/RemainText ~ \"13h 59m\"", "tap DailyGift/Btn_Purchase", "until ToastMsg ~ \"tomorrow\""});
    EXPECT_EQ(Purchases(), 0u);

    // Yesterday's count: the server has to begin the day first, also when its button was there before midnight.
    const auto expectNewDay = [&](const auto& act) {
        const size_t before = m_http.requests.size();
        act();
        EXPECT_TRUE(Screens().IsShowProgress());
        ASSERT_GT(m_http.requests.size(), before);
        EXPECT_THAT(m_http.requests.back().url, testing::HasSubstr("Services"));
        Screens().HideProgress();
    };
    expectNewDay([&] { take(1, 24 * 60); });
    for (const int passes : {0, 1}) {
        Hold(SkipTicket, passes);
        // Draws the button as for a purchase of today. The record is then moved to yesterday
        // without a refresh, as if midnight had passed, so the check must come with the tap and
        // not just with the drawing.
        take(1, 0);
        Bought({DailyGift}, 24 * 60);
        expectNewDay([&] {
            Play({passes ? "tap DailyGift/Btn_AdvertisementPass" : "tap DailyGift/Btn_Advertisement", "wait 0.5"});
        });
    }
    EXPECT_EQ(Purchases(), 0u);
}

TEST_F(UIShopTest, WhoeverTapsTwiceBuysOnce) {
    Open(Tab::GameMoney);
    const auto tapTwice = [&](const char* line) {  // whether or not the second finds a way
        m_hand.Do(line);
        m_hand.Do(line);
        Pass(0.5f);
    };
    // What costs money opens the sheet of the store, and the gift sends its request directly: both
    // ways have to hold back the second tap.
    tapTwice("tap Handful/Btn_Purchase");
    EXPECT_EQ(Scenes::FindAll<StoreSheet>().size(), 1u);
    Play({"tap StoreSheet/Btn_Cancel", "wait 0.5"});
    tapTwice("tap Btn_DailyGift");
    EXPECT_EQ(Purchases(), 1u);
}

TEST_F(UIShopTest, SendsNothingThatCantBeHad) {
    int purchases = 0;
    const auto count = [&](const auto&, const auto&) { ++purchases; };
    // The purse can be had again after 480 minutes: one minute earlier nothing is sent, and at 480
    // the request goes out.
    Bought({Purse}, 479);
    ShopOffer(Purse).Pay(PurchasePaymentType::Advertisement, count);
    ShopOffer(12345).Pay(PurchasePaymentType::Stone, count);
    // Fewer stones than the bag costs: a popup says so, and no request is made.
    Hold(UserData::UserInventory->StoneID(), 9);
    ShopOffer(BagOfGold).Pay(PurchasePaymentType::Stone, count);
    Pass(0.5f);
    Play({"expect UINotEnoughItemPopup"});
    EXPECT_EQ(Purchases(), 0u);
    Bought({Purse}, 480);
    ShopOffer(Purse).Pay(PurchasePaymentType::Advertisement, count);
    Pass(0.5f);
    EXPECT_EQ(Purchases(), 1u);
}

TEST_F(UIShopTest, ItsLowerEndIsReachedInTheFirstFrames) {
    auto* shop = Screens().ShowUI<UIShop>();
    Pass(0.5f);
    shop->SetDisplay(Tab::GameMoney, 1);
    Pass(0.1f);
    auto& view = shop->Owner()->Find("ScrollRect")->Need<ScrollView>();
    // Makes the content higher than the view. The way over the other tab has it laid out afresh,
    // and the lower end must be right within the first tenth of a second.
    shop->Owner()->Find("Boat")->Need<Rect>().SetHeight(900);
    shop->SetDisplay(Tab::Ticket, 1);
    Pass(0.1f);
    shop->SetDisplay(Tab::GameMoney, 0);
    Pass(0.1f);
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 0.01f);
    // If everything fitted into the view, there would be no lower end to reach and the line above
    // would prove nothing.
    EXPECT_LT(view.VisibleShare().y, 0.9f);
}

// The labels say what so many hours bring, the tickets hold seconds.
TEST_F(UIShopTest, TicketsBringWhatTheirLabelsSay) {
    Open(Tab::Ticket);
    int labels = 0;
    for (const auto* slot : Scenes::FindAll<UIShopTicketSlot>())
        for (UIShopTicketValue* label : slot->Owner()->GetAllInChildren<UIShopTicketValue>(true)) {
            ++labels;
            const auto* ticket = TableDataManager::GetData<DSProducts_Ticket>(slot->ProductID());
            // A label of 2 hours, for example, needs a ticket of 7200 seconds.
            EXPECT_EQ(label->Hours() * 3600, ticket->ItemValue) << slot->Owner()->Name();
        }
    // Without this the test would also pass if no label were found.
    EXPECT_EQ(labels, 5);
}
}  // namespace
