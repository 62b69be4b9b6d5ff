/*
 * Plays the package part of the shop by script: a test opens a screen, taps, drags and waits, then
 * checks labels, active parts or the web requests that were recorded. SetUp fixes the clock, the
 * moonstones and the gold tickets and starts the purchase manager, and the tests shift one of
 * these at a time. What the player has bought is loaded straight into PurchaseRecord, so most
 * states of the shop need no request at all. Screens settle over simulated time, which is why a
 * Pass or a wait stands between an action and its check.
 */
#include "../prices.h"
#include "../ui/screen_test.h"
#include "common/tables/item_rows.h"
#include "common/wire/server_parameter.h"
#include "engine/interface/carousel.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/package_display.h"
#include "shop/ui_shop.h"
#include "shop/ui_shop_item_preview_popup.h"
#include "shop/ui_shop_package_item_slot.h"
#include "shop/ui_shop_package_preview_popup.h"

namespace {
// SkipTicket and GoldTicket are item IDs, for Hold and for the price list; the others are product
// IDs.
constexpr int32_t WelcomeBasket = 101001, SunshineSet = 101002, WeeklyPicnic = 101003, MoonlightMarket = 101004,
                  MorningPost = 101005, SirSparkle = 103001, ThankYouPresent = 109001, BagOfGold = 300001,
                  Purse = 300006, SkipTicket = 8, GoldTicket = 21;

class PackagesTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // Dates in the tests are chosen around this day: a sale that ends on 2026-04-01 is over,
        // one that ends on 2026-12-01 still runs.
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1));
        EnterIsland();
        // Enough for BagOfGold, so its preview starts with a button that can be pressed.
        Hold(UserData::UserInventory->StoneID(), 50);
        // A single gold ticket would put Btn_Substitute in the place of the price.
        Hold(GoldTicket, 0);
        InAppPurchaseManager::Instance().Init();
        InAppPurchaseManager::Instance().InitStore();
        Pass(1);
    }

    static void Hold(int32_t item, const BigInt& count) { UserData::UserInventory->Set(item, count); }
    // Each call replaces all earlier records, so a shorter list takes purchases back. Every
    // product counts as bought once, just now. The open shop has to be refreshed, and given a
    // moment, before it shows the change.
    static void Bought(std::initializer_list<int32_t> products) {
        std::vector<ServerParameter::PurchaseRecord> records;
        for (const int32_t product : products) records.push_back({product, 1, Now().ToText()});
        PurchaseRecord::Load(records);
        Screens().Refresh<UIShop>();
        Pass(0.3f);
    }
    static SceneObject& Open() {
        auto* shop = Screens().ShowUI<UIShop>();
        Pass(0.5f);
        return *shop->Owner();
    }
    // Shows the item popup directly. UIShopPackagePreviewPopup::Open, used elsewhere, picks a
    // screen by the product or opens none.
    static void Preview(int32_t product) {
        Screens().ShowUI<UIShopItemPreviewPopup>({.m_productID = product});
        Pass(0.5f);
    }
    // Counts what was sent, answered or not, since the test began. Abandoning a request does not
    // lower the number, so later checks compare with the running total.
    size_t Purchases() const {
        return static_cast<size_t>(std::ranges::count_if(m_http.requests, [](const HttpRequest& request) {
            return request.url.find("Shop/Purchase") != std::string::npos;
        }));
    }
};

TEST_F(PackagesTest, GroupsHideWhileEmptyAndComeBack) {
    SceneObject& shop = Open();
    // Adds up the active flags of the dots themselves, one for each visitor who can still be
    // bought.
    const auto dots = [&] {
        int count = 0;
        for (const SceneObject* dot : shop.Need("Visitors").Need("Dots").Children()) count += dot->IsActiveSelf();
        return count;
    };
    EXPECT_EQ(dots(), 5);
    // Three of the five visitors are gone, which leaves two dots.
    Bought({SirSparkle, 103002, 103003});
    EXPECT_EQ(dots(), 2);
    // With nobody left the group disappears together with its label.
    Bought({SirSparkle, 103002, 103003, 103004, 103005});
    Play({"expect no Visitors", "expect no VisitorsLabel"});
    // Without 103004 in the records one visitor is for sale again, and the group must return with
    // a single dot.
    Bought({SirSparkle, 103002, 103003, 103005});
    EXPECT_TRUE(shop.Need("Visitors").IsActive());
    EXPECT_TRUE(shop.Need("VisitorsLabel").IsActive());
    EXPECT_EQ(dots(), 1);
}

// Three packages go round and round, by finger, by dot, and by themselves.
TEST_F(PackagesTest, TheCarouselGoesRound) {
    auto& banners = Open().Need("Recommend").Need("View").Need<Carousel>();
    // Reads the title from the banner nearest to the middle, so index and content are checked
    // against each other.
    const auto shown = [&] {
        const auto* title = banners.ItemAt(banners.NearestIndex())->Find("TitleText");
        return title->Need<Label>().Text();
    };
    const auto expect = [&](int index, const char* title) {
        EXPECT_EQ(banners.NearestIndex(), index);
        EXPECT_EQ(shown(), title);
    };
    // Indices run on without wrapping. With three packages 0 is Welcome Basket, -1 is Thank-you
    // Present and -2 is Sunshine Set, which is also what 1 would show.
    expect(0, "Welcome Basket");
    // A quick pull to the right brings in the banner on the left, so the index drops below zero.
    Play({"drag 300 1300 300 0 0.2", "wait 1"});
    expect(-1, "Thank-you Present");
    Play({"drag 400 1300 110 0 4", "wait 1"});
    expect(-1, "Thank-you Present");  // too little to go on

    // None turns under a finger that holds one aside.
    const glm::vec2 middle = PlaceOf(*banners.Owner()).Centre();
    // Feeds the phases of one touch by hand, because the finger has to stay down between two steps
    // while time goes by.
    const auto touch = [](Input::Touch::Phase phase, glm::vec2 place) {
        Input::FeedTouch(1, phase, place);
        Pass(0.1f);
    };
    touch(Input::Touch::Phase::Began, middle);
    touch(Input::Touch::Phase::Moved, middle + glm::vec2(110, 0));
    // Longer than the carousel waits before it turns by itself, so a timer that ran on under the
    // finger would show up as another index.
    Pass(8);
    // The banner was pulled aside by 110, as in the slow drag before, and has to fall back to
    // where it was.
    touch(Input::Touch::Phase::Ended, middle + glm::vec2(110, 0));
    Pass(1);
    expect(-1, "Thank-you Present");
    // From -1 the second package is one step back at -2 or two steps ahead at 1.
    Play({"tap Recommend/Dot02", "wait 1"});
    expect(-2, "Sunshine Set");  // the shorter way
    // Left alone it moves up by one: from -2 to -1 here, and within the next five seconds to 0.
    Play({"wait 4.5"});
    expect(-1, "Thank-you Present");
    Play({"wait 5"});
    expect(0, "Welcome Basket");
}

TEST_F(PackagesTest, TheBannerOfAPresentSaysWhetherItIsEarned) {
    SceneObject& shop = Open();
    // Looks the banner up anew for each question, as Bought refreshes the shop in between. Index
    // -1 is the present, the last of the three.
    const auto isShown = [&](const char* part) {
        auto& banners = shop.Need("Recommend").Need("View").Need<Carousel>();
        return banners.ItemAt(-1)->Need(part).IsActiveSelf();
    };
    EXPECT_TRUE(isShown("Locked"));
    EXPECT_FALSE(isShown("Btn_Purchase"));
    // A purchase for money, though not of a package, is enough to earn the present.
    Bought({100001});
    EXPECT_TRUE(isShown("Unlocked"));
    EXPECT_FALSE(isShown("Locked"));
    // The present has a screen of its own, to which the common entry point must lead.
    UIShopPackagePreviewPopup::Open(ThankYouPresent);
    Pass(0.3f);
    Play({"expect UIShopBonusFirstPurchase", "expect no UIShopPackagePreviewPopup"});
}

// An item inside a banner has a button of its own, yet a tap on it must open the package. The same
// item is tapped again within the preview, after which a single back has to be enough to leave it.
TEST_F(PackagesTest, ATapOnWhatABannerHoldsOpensIt) {
    Open();
    // Its neighbours peep in from both sides.
    Play({"tap Recommend/UIShopPackageSlot#2/Item01/Btn_Action", "until UIShopPackagePreviewPopup within 1", "wait 0.5",
          "tap UIShopPackagePreviewPopup/Item01/Btn_Action", "wait 0.5", "back", "wait 0.5",
          "expect no UIShopPackagePreviewPopup"});
}

TEST_F(PackagesTest, NoBannerTurnsOnUnderAFingerThatRestsOnIt) {
    Open();
    // Six seconds is more than the carousel needs to turn by itself. The preview that opens on
    // release shows that the touch still counted as a tap on the banner.
    Play({"hold Recommend/UIShopPackageSlot#2/Package 6", "until UIShopPackagePreviewPopup within 1"});
}

TEST_F(PackagesTest, RowsSellOnceAndLookLikeIt) {
    Open();
    Play({"expect MorningParcel/Btn_Advertisement", "expect no MorningParcel/Btn_Purchase",
          "expect WeeklyPicnic/Btn_Purchase/Money"});
    // The second tap comes while the first request is still unanswered, and must not send another.
    for (int tap = 0; tap < 2; ++tap) m_hand.Do("tap MorningParcel/Btn_Advertisement");
    Pass(0.5f);
    EXPECT_EQ(Purchases(), 1u);
    // No reply will come in this test. The open request is dropped before the rows are used again,
    // and its outcome is supplied by Bought.
    WebRequestManager::Instance().AbandonRequests();
    Bought({MorningPost, WeeklyPicnic});
    // The remaining hours follow from the clock set in SetUp; another time there would change the
    // 20h. A row that is sold out keeps its price button, switched off, even where a film was the
    // way to pay.
    Play({"expect MorningParcel/RemainText \"20h\"", "expect no MorningParcel/Btn_Advertisement",
          "expect MorningParcel/Btn_Purchase off", "expect WeeklyPicnic/Btn_Purchase off"});
    // Too few for MoonlightMarket. The tap must lead to the popup about lacking items instead of
    // the preview, and the total stays at the one request from before.
    Hold(UserData::UserInventory->StoneID(), 39);
    Play({"tap MoonlightMarket/Btn_Purchase", "wait 0.5", "expect UINotEnoughItemPopup",
          "expect no UIShopPackagePreviewPopup"});
    EXPECT_EQ(Purchases(), 1u);
}

// On its row, and again where it is paid with moonstones or tickets.
TEST_F(PackagesTest, RowsAndPreviewsShowWhatIsInAPackage) {
    // Takes in inactive cells and then leaves them out by their own flag, so spare slots do not
    // count. Counts of 100 and 2 give "x100 x2 ".
    const auto shown = [](const SceneObject& place) {
        std::string all;
        for (const auto* cell : place.GetAllInChildren<UIShopPackageItemSlot>(true))
            if (cell->Owner()->IsActiveSelf()) all += Interface::TextOf(cell->Owner()->Find("ItemValueText")) + ' ';
        return all;
    };
    // Builds the same text from the table. Since both are plain strings, the order of the cells
    // has to match the order of the rows.
    const auto contents = [](int32_t product) {
        std::string all;
        for (const DSPackage_Setting& each : RowsOf<DSPackage_Setting>(product)) all += 'x' + each.Count + ' ';
        return all;
    };
    SceneObject& shop = Open();
    EXPECT_EQ(shown(shop.Need("MorningParcel")), contents(MorningPost));
    EXPECT_EQ(shown(shop.Need("MoonlightMarket")), contents(MoonlightMarket));
    EXPECT_EQ(shown(shop.Need("WeeklyPicnic")), contents(WeeklyPicnic));
    Preview(MoonlightMarket);
    EXPECT_EQ(shown(*Screens().GetUI<UIShopItemPreviewPopup>()->Owner()), contents(MoonlightMarket));
    Play({"back", "wait 0.5"});
    // A single item has no rows of contents, so the same popup must do without that part.
    Preview(BagOfGold);
    Play({"expect UIShopItemPreviewPopup", "expect no UIShopItemPreviewPopup/Contents"});
}

// Everything counted in moonstones, as it would cost one by one; gold and hearts come on top.
TEST_F(PackagesTest, AreWorthWhatTheirBadgesSay) {
    constexpr int32_t HeartTicket = 22, BoxTicket = 23, Handful = 100001;
    std::map<int32_t, double> prices{{UserData::UserInventory->StoneID(), 1},
                                     {SkipTicket, 10},
                                     {GoldTicket, 10},
                                     {HeartTicket, 10},
                                     {BoxTicket, 30}};
    for (const DSItem_Saleprice& garment : TableDataManager::TableOf<DSItem_Saleprice>())
        prices.emplace(garment.Key(), std::stod(garment.SalePriceValue));
    const auto worth = [&](int32_t product) {
        double sum = 0;
        // An item without a price is entered as 0 by the index operator. Gold and hearts therefore
        // add nothing, and the sum is a lower bound.
        for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(product))
            sum += prices[content.ItemID] * std::stod(content.Count);
        return sum;
    };
    const auto money = [](int32_t product) {
        // Cuts off the currency sign by its length in bytes, as it takes more than one: "€2.99"
        // becomes 2.99.
        return std::stod(InAppPurchaseManager::Instance().GetPrice(product).substr(std::string_view("€").size()));
    };
    // Moonstones for one euro in the plain offer, the measure for all packages sold for money.
    const double stonesForOne = worth(Handful) / money(Handful);
    for (const int32_t product : {WelcomeBasket, SunshineSet, WeeklyPicnic}) {
        const std::string& badge = TableDataManager::GetData<DSProducts>(product)->ValueText;
        // stod accepts the plus sign and stops at the percent sign. A package for €2.99 with
        // "+100%" must hold what 2 x 2.99 = 5.98 euros buy in plain moonstones.
        const double times = badge.empty() ? 1 : 1 + std::stod(badge) / 100;  // "+100%" is twice as much
        EXPECT_GE(worth(product), times * money(product) * stonesForOne) << product;
    }
    // This one is paid in moonstones, so its worth compares with its price without conversion.
    EXPECT_GT(worth(MoonlightMarket), std::stod(TableDataManager::GetData<DSProducts>(MoonlightMarket)->PaymentValue));
}

TEST_F(PackagesTest, PreviewsKnowTheirKind) {
    // isOnce tells whether the preview shows LimitInfo. Two visitors are among the cases because
    // they differ in it.
    struct Case {
        int32_t product;
        const char* screen;
        std::string price;
        bool isOnce;
    };
    for (const Case& each :
         {Case{WelcomeBasket, "UIShopPackagePreviewPopup", "€2.99", true},
          {MoonlightMarket, "UIShopPackagePreviewPopup", std::to_string(PriceOfProduct(MoonlightMarket)), false},
          {SirSparkle, "UIShopPackageSpecialPreviewPopup", "€2.99", false},
          {103004, "UIShopPackageSpecialPreviewPopup", "€4.99", true}}) {
        UIShopPackagePreviewPopup::Open(each.product);
        Pass(0.5f);
        auto* preview = Screens().GetUI(each.screen);
        // The screen's name in the path keeps the search away from price labels of the shop or
        // other popups.
        Play({fmt::format("expect {}/PriceText \"{}\"", each.screen, each.price).c_str()});
        EXPECT_EQ(preview->GetImage("LimitInfo")->Owner()->IsActiveSelf(), each.isOnce) << each.product;
        Play({"back", "wait 0.5"});
    }
    for (const int32_t other : {BagOfGold, MorningPost}) {  // no package, and nothing that it can be paid with there
        UIShopPackagePreviewPopup::Open(other);
        Pass(0.5f);
        Play({"expect no UIShopPackagePreviewPopup"});
    }
}

TEST_F(PackagesTest, TellTheirLastDay) {
    // A full time is cut to its day, and text that is no date is passed through as it stands, even
    // when empty.
    DSProducts product;
    for (const auto& [end, text] : {std::pair("2026-12-01T12:00:00Z", "2026.12.01"), {"Soon", "Soon"}, {"", ""}}) {
        product.EndOfSale = end;
        EXPECT_EQ(PackageDisplay::EndOfSale(product), text);
    }
    const auto* set = TableDataManager::GetData<DSProducts>(SunshineSet);
    // The popup gets only an ID and looks the product up, so the date has to be changed in the
    // table row itself.
    const_cast<DSProducts*>(set)->EndOfSale = "2026-12-01T12:00:00Z";
    UIShopPackagePreviewPopup::Open(SunshineSet);
    Pass(0.5f);
    Play({"expect EndOfSaleText \"2026.12.01\"", "back", "wait 0.5"});
    // Before the clock of SetUp: the preview still opens, but its button is off.
    const_cast<DSProducts*>(set)->EndOfSale = "2026-04-01T12:00:00Z";
    UIShopPackagePreviewPopup::Open(SunshineSet);
    Pass(0.5f);
    Play({"expect UIShopPackagePreviewPopup/Btn_Purchase off"});
}

// One button at a time: what stands in for the price, the price, or that it is lacking.
TEST_F(PackagesTest, ItemPreviewsOfferOneWayToPay) {
    Preview(BagOfGold);
    Play({"expect UIShopItemPreviewPopup/Btn_Purchase", "expect no Btn_NotEnough", "expect no Btn_Substitute",
          "expect ItemDetail-gold", "expect no ItemDetail-heart"});
    // With one ticket at hand the price gives way to the ticket, although the moonstones would do.
    Hold(GoldTicket, 1);
    Screens().Refresh<UIShopItemPreviewPopup>();
    Pass(0.1f);
    Play({"expect Btn_Substitute", "expect no UIShopItemPreviewPopup/Btn_Purchase"});
    // The ticket has to go first, or it would hide that moonstones are lacking.
    Hold(GoldTicket, 0);
    // One moonstone short, the closest case that must be refused. The price stays in view,
    // switched off, and Btn_NotEnough leads on to the other popup.
    Hold(UserData::UserInventory->StoneID(), PriceOfProduct(BagOfGold) - 1);
    Screens().Refresh<UIShopItemPreviewPopup>();
    Pass(0.1f);
    Play({fmt::format("expect PriceText \"{}\"", PriceOfProduct(BagOfGold)).c_str(),
          "expect UIShopItemPreviewPopup/Btn_Purchase off", "tap Btn_NotEnough", "wait 0.5",
          "expect UINotEnoughItemPopup", "expect no UIShopItemPreviewPopup", "back", "wait 0.5"});
    // Up to here no button was pressed that may buy.
    EXPECT_EQ(Purchases(), 0u);

    // Purse is paid with a film. Without a skip ticket the film is offered, with one the pass
    // takes its place, and that tap is the first to send a purchase.
    Hold(SkipTicket, 0);
    Preview(Purse);
    Play({"expect UIShopItemPreviewPopup/Btn_Advertisement", "expect no UIShopItemPreviewPopup/Btn_AdvertisementPass",
          "expect no UIShopItemPreviewPopup/Btn_Purchase"});
    Hold(SkipTicket, 1);
    Screens().Refresh<UIShopItemPreviewPopup>();
    Pass(0.1f);
    Play({"expect no UIShopItemPreviewPopup/Btn_Advertisement", "tap UIShopItemPreviewPopup/Btn_AdvertisementPass",
          "wait 0.5"});
    EXPECT_EQ(Purchases(), 1u);
}

TEST_F(PackagesTest, ItemPreviewsBuyOnceAndOnlyWhatIsForSale) {
    Preview(BagOfGold);
    for (int tap = 0; tap < 2; ++tap) m_hand.Do("tap UIShopItemPreviewPopup/Btn_Purchase");
    Pass(0.5f);
    EXPECT_EQ(Purchases(), 1u);
    WebRequestManager::Instance().AbandonRequests();
    Play({"back", "wait 0.5"});
    const auto* ticket = TableDataManager::GetData<DSProducts>(BagOfGold);
    // Also covers a date without a time of day.
    const_cast<DSProducts*>(ticket)->EndOfSale = "2026-04-01";
    // Now the sale is over and the moonstones are lacking too. The end of the sale must win, since
    // getting more moonstones would not help.
    Hold(UserData::UserInventory->StoneID(), 0);
    Preview(BagOfGold);
    Play({"expect UIShopItemPreviewPopup/Btn_Purchase off", "expect no Btn_NotEnough"});
}
}  // namespace
