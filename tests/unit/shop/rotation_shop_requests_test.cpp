/*
 * Tests the shop whose offers change by the day or for moonstones, with game and server both
 * taking part. RotationShop::Data holds the offers on display; the Get and Refresh requests fill
 * it, and the helpers here read it to find an offer and buy it by its place. Places are valid only
 * until the next draw, so a test looks for its offer again after each one. After a purchase the
 * counts of the game are compared with those of the server.
 */
#include "../server/requests_test.h"

#include <set>

#include "common/rotation_offer.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "player/item_container.h"
#include "player/rotation_shop.h"
#include "shop/advertisement_requests.h"
#include "shop/rotation_shop_requests.h"

namespace {
constexpr int32_t Moonstone = 3, Shell = 5, Reel = 6;

// A player of the real server, with something to spend.
class RotationShopRequestsTest : public RequestsTest {
protected:
    RotationShopRequestsTest() {
        // Ordered in the constructor, which runs before SetUp, so the account has both by the time
        // the base class sets up.
        for (const char* order : {"give 3 1000", "give 5 1000"}) m_home.server.Order(order);
    }
    void SetUp() override {
        RequestsTest::SetUp();
        // The other helpers read the display, so it has to be there before any test begins.
        ASSERT_EQ(Ask(WebRequestAPI::RotationShopGet({})), "");
    }

    // The request is already on its way when this is called; three frames let the reply come in.
    // An empty text means success.
    static std::string Ask(const WebTask& task) {
        Frames(3);
        return task.Error();
    }
    // The display holds places, not table rows, so the offer is looked up from it each time.
    static const DSRotation_Shop_Setting& OfferIn(size_t place) {
        return *RotationOffer(RotationShop::Data.m_display, static_cast<int32_t>(place));
    }
    std::string Buy(size_t place) {
        // Cleared first, so that after a refused purchase nothing is left from the one before.
        m_given.clear();
        return Ask(WebRequestAPI::Purchase(OfferIn(place), static_cast<int32_t>(place),
                                           [this](const auto& /*previous*/, const auto& given) { m_given = given; }));
    }
    // The first place that shows something paid this way; others are drawn until there is one.
    static size_t Find(std::string_view payment) {
        for (int tries = 0; tries < 50; ++tries) {
            for (size_t place = 0; place < RotationShop::Data.m_display.size(); ++place)
                if (OfferIn(place).PaymentType == payment) return place;
            // Each further draw costs moonstones and replaces the whole display, so places and
            // offers found before no longer hold.
            EXPECT_EQ(Ask(WebRequestAPI::RotationShopRefresh({})), "");
        }
        throw std::runtime_error("no such offer comes up");
    }
    // Game and server agree on it.
    BigInt Count(int32_t item) const {
        const BigInt here = UserData::UserInventory->GetCount(item);
        // Asks for the server's own account. An item that is not listed there counts as 0, as it
        // does in the game.
        const WebResponse::UserAccount account = AtServer();
        const auto there = std::ranges::find(account.userInventory, item, &ServerParameter::Item::itemID);
        EXPECT_EQ(here.ToString(), there == account.userInventory.end() ? "0" : there->count) << item;
        return here;
    }
    static std::vector<int32_t> Display() {
        std::vector<int32_t> offers;
        for (size_t place = 0; place < RotationShop::Data.m_display.size(); ++place)
            offers.push_back(OfferIn(place).PackageID);
        return offers;
    }

    std::vector<ServerParameter::Item> m_given;
};

TEST_F(RotationShopRequestsTest, ShowsOtherOffersOnAnotherDayOrForAPrice) {
    const auto today = Display();
    EXPECT_EQ(today.size(), TableDataManager::TableOf<DSRotation_Shop>().size());
    // A purchase and another Get on the same day must leave the offers alone. Find must not draw
    // here either, which relies on every draw having something for seashells.
    ASSERT_EQ(Buy(Find("shellfish")), "");
    EXPECT_EQ(Ask(WebRequestAPI::RotationShopGet({})), "");
    EXPECT_EQ(Display(), today);

    // Counted just before the draw, so that only its price makes the difference.
    const BigInt left = Count(Moonstone) - GameSetting::Int("RotationShopRefreshRequiredCount");
    EXPECT_EQ(Ask(WebRequestAPI::RotationShopRefresh({})), "");
    EXPECT_EQ(Count(Moonstone), left);

    const DateTime drawn = RotationShop::Data.m_lastRotationTime;
    m_home.clock.Advance(24 * 3600);
    // The day has changed but no new offers were fetched. Buying from the old display still works
    // and must not draw by itself.
    EXPECT_EQ(Buy(Find("shellfish")), "") << "the player still sees the offers of yesterday";
    EXPECT_EQ(RotationShop::Data.m_lastRotationTime, drawn);
    // Asking on the new day draws, and without a price: the moonstones stay at what was left.
    EXPECT_EQ(Ask(WebRequestAPI::RotationShopGet({})), "");
    EXPECT_GT(RotationShop::Data.m_lastRotationTime, drawn);
    EXPECT_EQ(Count(Moonstone), left);
    for (const auto& each : RotationShop::Data.m_display) EXPECT_EQ(each.purchaseCount, 0);
    const auto tomorrow = Display();
    // A set drops repeats, so its size falls short if an offer came up twice.
    EXPECT_EQ(std::set(tomorrow.begin(), tomorrow.end()).size(), tomorrow.size()) << "an offer is there twice";
}

// The reply to a redraw gets lost with the game, which comes back with the offers of its save file.
TEST_F(RotationShopRequestsTest, AsksForTheOffersAfterEachSignIn) {
    EXPECT_FALSE(RotationShop::Expired());
    const auto saved = Display();
    // Keeps the whole state from before the draw, to be put back as if the game had never heard of
    // the new offers.
    const RotationShop::RotationData before = RotationShop::Data;
    while (Display() == saved) ASSERT_EQ(Ask(WebRequestAPI::RotationShopRefresh({})), "");
    const auto drawn = Display();
    // Puts the old state into the save file, from which the next sign-in loads it. The server
    // still has the newer draw.
    RotationShop::Data = before;
    RotationShop::Save();
    SignIn();
    EXPECT_EQ(Display(), saved);
    // The saved offers may be from today, yet after a sign-in they count as expired until the
    // server has been asked.
    EXPECT_TRUE(RotationShop::Expired());
    ASSERT_EQ(Ask(WebRequestAPI::RotationShopGet({})), "");
    EXPECT_EQ(Display(), drawn);
    EXPECT_FALSE(RotationShop::Expired());
}

// Whatever comes up, something is there for seashells, for moonstones and for a film.
TEST_F(RotationShopRequestsTest, TakesAllThreeKindsOfPaymentEachDay) {
    // A day here is a paid redraw; the clock stands still.
    for (int day = 0; day < 10; ++day) {
        std::set<std::string> payments;
        for (size_t place = 0; place < Display().size(); ++place) payments.insert(OfferIn(place).PaymentType);
        EXPECT_EQ(payments.size(), 3);
        ASSERT_EQ(Ask(WebRequestAPI::RotationShopRefresh({})), "");
    }
}

TEST_F(RotationShopRequestsTest, SellsAsOftenAsAnOfferSays) {
    const size_t place = Find("shellfish");
    const DSRotation_Shop_Setting& offer = OfferIn(place);
    const BigInt shells = Count(Shell);
    // Buys up to the limit. With a limit of 3 and a price of 20 that would take 60 seashells,
    // which the sum below checks in one go.
    for (int32_t i = 0; i < offer.Limit; ++i) ASSERT_EQ(Buy(place), "");
    EXPECT_EQ(RotationShop::Data.m_display.at(place).purchaseCount, offer.Limit);
    EXPECT_EQ(Count(Shell), shells - BigInt::FromText(offer.PaymentValue) * offer.Limit);
    const DSPackage_Setting& content = RowsOf<DSPackage_Setting>(offer.PackageID).front();
    // Only the last purchase is in here, as Buy clears the list each time.
    ASSERT_EQ(m_given.size(), 1);
    EXPECT_EQ(m_given[0].itemID, content.ItemID);
    EXPECT_EQ(m_given[0].count, content.Count);
    // Called for the comparison between game and server inside it; the number itself is not
    // needed.
    Count(content.ItemID);

    EXPECT_THAT(Buy(place), testing::HasSubstr("sold out"));
    // Nothing was given, and the list was emptied before the attempt.
    EXPECT_TRUE(m_given.empty());
}

// It was drawn before it came from elsewhere.
TEST_F(RotationShopRequestsTest, SellsNobodyWhatTheyOwnForGood) {
    constexpr int32_t CoralPink = 3111002;
    // Goes by the first item in the package that is on display for moonstones.
    const auto soldForStones = [] {
        const int32_t package = OfferIn(Find("stone")).PackageID;
        return RowsOf<DSPackage_Setting>(package).front().ItemID;
    };
    while (soldForStones() != CoralPink) ASSERT_EQ(Ask(WebRequestAPI::RotationShopRefresh({})), "");
    // The server gives the item while its offer is still on display, and signing in tells the game
    // about it.
    m_home.server.Order(fmt::format("give {} 1", CoralPink));
    SignIn();
    const BigInt stones = Count(Moonstone);
    EXPECT_THAT(Buy(Find("stone")), testing::HasSubstr("has this already"));
    // The refusal must not cost anything.
    EXPECT_EQ(Count(Moonstone), stones);
    // From now on no draw may bring it up. Draws are random, so one would prove little; twenty
    // make a slip likely to show.
    for (int draw = 0; draw < 20; ++draw) {
        ASSERT_EQ(Ask(WebRequestAPI::RotationShopRefresh({})), "");
        EXPECT_NE(soldForStones(), CoralPink);
    }
}

// A pass that the player has is taken in place of a film; either brings a reel.
TEST_F(RotationShopRequestsTest, TakesAPassForAnAdvertisement) {
    // Uses up spare passes until no more than one is left, so that the next purchase takes the
    // last one.
    const int32_t pass = GameDefine::AdvertisementPassItemID();
    while (Count(pass) > 1) ASSERT_EQ(Ask(WebRequestAPI::AdvertisementPass(0, {})), "");
    const size_t place = Find("advertisement");
    const BigInt reels = Count(Reel);
    ASSERT_EQ(Buy(place), "");
    EXPECT_EQ(Count(pass), 0);
    // No pass is left, so this second purchase is paid with a film. Two purchases make two reels.
    ASSERT_EQ(Buy(place), "");
    EXPECT_EQ(Count(Reel), reels + 2);
}
}  // namespace
