/*
 * Checks boxes with random contents from three sides: the chances the notice tells against what a
 * test server draws, the screen that shows the things drawn, and the shop tab where boxes are paid
 * for with films, tickets or moonstones. The screen tests use the fake network of ScreenTest,
 * where Purchases counts the requests that would buy something. The drawing test runs its own
 * server and compares it with the notice, which reads the tables in the game.
 */
#include <map>

#include "../prices.h"
#include "../server/server_test.h"
#include "../ui/screen_test.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/wire/shop_operations.h"
#include "engine/interface/recycling_list.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/quest_container.h"
#include "shop/ui_probability_notice_popup.h"
#include "shop/ui_shop.h"
#include "shop/ui_shop_randombox_reward_get.h"
#include "tables/table_compiler.h"

namespace {
constexpr int32_t Crumbs = 41, Hat = 2012017, BoxTicket = 23, SkipTicket = 8;
constexpr int32_t FreeClothes = 200001, Wardrobe = 200002, Wardrobes = 200003, Baskets = 204002, Basket = 204001;
using Items = UIShopRandomboxRewardGet::Items;

class BoxesTest : public ScreenTest {
protected:
    // Sets the time to 10:00 on a fixed day, so that remaining times can be compared as text. The
    // player has no tickets and exactly the moonstones for one Wardrobe; tests that need more add
    // it themselves.
    void SetUp() override {
        ScreenTest::SetUp();
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1).AddMinutes(600));
        EnterIsland();
        Hold(BoxTicket, 0);
        Hold(SkipTicket, 0);
        Hold(UserData::UserInventory->StoneID(), PriceOfProduct(Wardrobe));
    }
    static void Hold(int32_t item, const BigInt& count) { UserData::UserInventory->Set(item, count); }
    static Items Of(size_t count, int32_t item, const std::string& each) {
        return Items(count, ServerParameter::Item{item, each});
    }
    // Previous holds what the player had of each thing before the box was opened, given what came
    // out; both lists have one entry for each draw.
    static void OpenBox(int32_t product, const Items& previous, const Items& given) {
        UIShopRandomboxRewardGet::Open(product, previous, given);
        Pass(0.1f);
    }
    static void OpenTab() {
        Screens().ShowUI<UIShop>()->SetDisplay(UIShop::DisplayType::RandomBox, 1);
        Pass(0.5f);
    }
    // Counts from the beginning of the test, so a check for 1 also says that nothing was bought
    // earlier in it.
    size_t Purchases() const {
        return static_cast<size_t>(std::ranges::count_if(m_http.requests, [](const HttpRequest& request) {
            return request.url.find("Shop/Purchase") != std::string::npos;
        }));
    }

    // What the notice says, line by line: "Crumbs x3" → "18%".
    static std::vector<std::pair<std::string, std::string>> Notice(int32_t product) {
        UIProbabilityNoticePopup::Open(UIProbabilityNoticePopup::ProbabilityType::ShopRandomBox, product);
        Pass(0.5f);
        SceneObject* popup = Screens().GetUI<UIProbabilityNoticePopup>()->Owner();
        auto& list = popup->Need("List").Need<RecyclingList>();
        std::vector<std::pair<std::string, std::string>> lines;
        // The list reuses its rows and has them only for what is in view. Each line is therefore
        // scrolled to and given some frames before its texts are read.
        for (int i = 0; i < list.Count(); ++i) {
            list.MoveTo(i);
            Pass(0.1f);
            SceneObject* row = list.ItemAt(i);
            lines.emplace_back(row->Need("ItemNameText").Need<Label>().Text(),
                               row->Need("ProbabilityValueText").Need<Label>().Text());
        }
        // Closed again, so that the next call opens the notice for its own box.
        Screens().Hide<UIProbabilityNoticePopup>();
        Pass(0.5f);
        return lines;
    }
    // Reads lines of comma-separated text, the first of which names the columns, into the game's
    // own table. The manager gives its tables out as const; taking that away is lawful only as
    // long as the table object itself isn't const.
    template<class Row> static void Rows(std::string_view sheet) {
        auto& table = const_cast<std::remove_cvref_t<decltype(TableDataManager::TableOf<Row>())>&>(
            TableDataManager::TableOf<Row>());
        TableCompiler(TableDataManager::Instance()).Read(table, sheet);
    }
};

// A thousand draws of the real server lie within five standard deviations of what the player reads.
TEST_F(BoxesTest, TheServerDrawsAsTheNoticeSays) {
    constexpr int Boxes = 100, Draws = 10 * Boxes;
    TestServer home;
    // Enough for all hundred purchases, so that none of them is refused for want of moonstones.
    home.server.Order(fmt::format("give Moonstone {}", Boxes * PriceOfProduct(Baskets)));
    TestGame game(home.server.Address());
    game.SignIn();
    game.Account();
    std::map<std::string, int> drawn;
    for (int box = 0; box < Boxes; ++box) {
        WebRequest::Purchase request;
        WebRequest::Address(request, game.userID, Baskets);
        request.PaymentType = "stone";
        request.RegenPerGold = request.RegenPerHeart = "1";
        const auto reply = game.Send(request);
        // The loop relies on ten things from each box: 100 boxes must make the 1,000 draws that
        // the calculation below assumes.
        ASSERT_EQ(reply.given.size(), 10u) << reply.errorMessage;
        for (const ServerParameter::Item& item : reply.given) {
            const auto* row = TableDataManager::GetData<DSItem>(item.itemID);
            // The key has to be written exactly as the notice writes its lines, "Crumbs x3", or
            // the two can't be matched.
            ++drawn[GameUtil::Format("{0} x{1}", Localization::GetText(row->Title_), item.count)];
        }
    }
    int seen = 0;
    for (const auto& [name, chance] : Notice(Baskets)) {
        // For a chance of 18% the mean is 1,000 * 0.18 = 180 and the deviation sqrt(1,000 * 0.18 *
        // 0.82), about 12.1. So anything from 120 to 240 passes, and chance alone hardly ever
        // makes this fail.
        const double share = std::stod(chance) / 100, deviation = std::sqrt(Draws * share * (1 - share));
        // A thing that was never drawn is added to the map with 0 here and is judged like the
        // others.
        EXPECT_NEAR(drawn[name], Draws * share, 5 * deviation) << name << " " << chance;
        seen += drawn[name];
    }
    EXPECT_EQ(seen, Draws) << "something came that the notice doesn't tell";
}

TEST_F(BoxesTest, TheNoticeRoundsChancesAndCountsWhatItCantShow) {
    using Lines = std::vector<std::pair<std::string, std::string>>;
    // Package 90001 has two rows, but the notice shows only the first, 1,500 gold written as
    // "1.5A". Package 99999 has no row: it gets no line, yet its weight still counts, so 1 of 1 +
    // 7 makes 12.5%.
    Rows<DSPackage_Setting>("Key,ItemID,Count\n90001,2,1500\n90001,4,7\n90002,4,2\n90003,3,1\n");
    const struct {
        std::vector<std::pair<int, int>> weights;  // of these packages
        Lines lines;
    } cases[] = {
        {{{50, 90001}, {30, 90002}, {20, 90003}},
         {{"Gold x1.5A", "50%"}, {"Heart x2", "30%"}, {"Moonstone x1", "20%"}}},
        {{{1, 90001}, {1, 90002}, {1, 90003}},
         {{"Gold x1.5A", "33.3333%"}, {"Heart x2", "33.3333%"}, {"Moonstone x1", "33.3333%"}}},
        {{{1, 90001}, {7, 99999}}, {{"Gold x1.5A", "12.5%"}}},
        {{{1, 90001}, {99999, 90002}}, {{"Gold x1.5A", "0.001%"}, {"Heart x2", "99.999%"}}},
        {{{5, 90003}}, {{"Moonstone x1", "100%"}}},
    };
    // Each case gets a key of its own, 90001 and up, so its weights don't mix with those of the
    // case before.
    int32_t box = 90000;
    for (const auto& each : cases) {
        ++box;
        Rows<DSProducts_Randombox>(fmt::format("Key,RandomRewardType\n{},{}\n", box, box));
        std::string rewards = "Key,Weight,PackageID\n";
        for (const auto& [weight, package] : each.weights) rewards += fmt::format("{},{},{}\n", box, weight, package);
        Rows<DSRandomrewards>(rewards);
        EXPECT_EQ(Notice(box), each.lines) << rewards;
    }
}

TEST_F(BoxesTest, EachTapBringsTheNextThingWhateverPlays) {
    Items given = Of(10, Hat, "1");
    // Five different things, twice over: neighbours differ, so the name on the screen proves that
    // a tap has moved on by one. Numbers 1 and 6 are the same Hat.
    for (int32_t i = 0; i < 10; ++i) given[static_cast<size_t>(i)].itemID = Hat + i % 5;
    OpenBox(Wardrobes, Of(10, Hat, "0"), given);
    Play({"expect UICoroutineSkip", "expect no Directing"});
    for (const ServerParameter::Item& item : given) {
        // Nothing waits between the taps, so each comes while the show of the thing before is
        // still running.
        Play({"tap 540 500"});
        const std::string& name = Localization::GetText(TableDataManager::GetData<DSItem>(item.itemID)->Title_);
        Play({fmt::format("expect Directing/NameText \"{}\"", name).c_str(), "expect no UICoroutineSkip"});
    }
    // All the previous counts are 0, yet only the first Hat is marked as new: Given06 is the same
    // thing and was already there by then.
    Play({"expect no Given01", "until Given10 within 1", "expect no Directing", "expect Given01/Noti_new",
          "expect no Given06/Noti_new", "wait 1", "tap UIShopRandomboxRewardGet/Btn_Close", "wait 1",
          "expect UIShopAdornmentPurchaseCompletePopup", "expect no UIShopRandomboxRewardGet"});
}

// Skips once during the opening, which leads straight to the final popup, and then from the show
// itself after no tap, one tap and the tenth. In the show the button leads to the overview of all
// ten, which must stay: two seconds later no single thing may have come back.
TEST_F(BoxesTest, ItCanBeSkippedAtAnyMoment) {
    const Items given = Of(10, Hat, "1");
    OpenBox(Wardrobes, given, given);
    Play({"tap UICoroutineSkip/Btn_Skip", "wait 1", "expect no UIShopRandomboxRewardGet",
          "expect UIShopAdornmentPurchaseCompletePopup/Present10", "back", "wait 1"});
    for (const int taps : {0, 1, 10}) {
        SCOPED_TRACE(taps);
        OpenBox(Wardrobes, given, given);
        Pass(1.2f);
        for (int i = 0; i < taps; ++i) Play({"tap 540 500"});
        Play({"tap UIShopRandomboxRewardGet/Btn_Skip", "until Given10 within 0.5", "wait 2", "expect Given10",
              "expect no Directing", "tap UIShopRandomboxRewardGet/Btn_Close", "wait 1", "back", "wait 1"});
    }
}

TEST_F(BoxesTest, OfASmallBoxTheFirstThingIsShown) {
    // Two held before and three drawn fill the gauge, 2 + 3 = 5 of 5. With a single thing there is
    // nothing to skip and no overview, so going back leads directly to the final popup.
    OpenBox(Basket, {{Crumbs, "2"}}, {{Crumbs, "3"}});
    Pass(1.2f);
    Play({"expect no UIShopRandomboxRewardGet/Btn_Skip", "tap 540 500", "wait 1", "expect GaugeText \"5/5\"",
          "expect Noti \"Enough for your companion to grow!\"", "expect CountText \"x3\"", "expect no Given", "back",
          "wait 1", "expect UIShopAdornmentPurchaseCompletePopup", "expect no UISystemMessagePopup"});
}

// What is drawn before counts, and what nobody can grow on any more is exchanged.
TEST_F(BoxesTest, GrowthItemsTellWhatBecomesOfThem) {
    OpenBox(Baskets, Of(10, Crumbs, "70"), Of(10, Crumbs, "5"));
    Pass(1.2f);
    // Ten draws of five crumbs each, with 70 held before. The first makes 70 + 5 = 75 and still
    // counts in full. The second is shown as 75 + 5 = 80, but its five crumbs are all exchanged,
    // so x0 remain.
    Play({"tap 540 500", "expect GaugeText \"75/5\"", "expect CountText \"x5\"", "expect no ExchangeBubble",
          "tap 540 500", "expect GaugeText \"80/5\"", "expect ExchangeBubble",
          fmt::format("expect ChangeCount \"{}\"",
                      5 * TableDataManager::GetData<DSNpc_Replacement>(Crumbs)->ReplacementItemValue)
              .c_str(),
          "expect CountText \"x0\""});
}

TEST_F(BoxesTest, AFilmBringsOneAndThenNoneForAWhile) {
    OpenTab();
    Play({"expect FreeClothes/Btn_Advertisement", "expect no FreeClothes/RemainText"});
    // Five minutes after the last film 7h 55m are left, which makes a wait of eight hours.
    // FreePets keeps a wait of its own and still offers its film.
    PurchaseRecord::Load({{FreeClothes, 1, Now().AddMinutes(-5).ToText()}});
    Screens().Refresh<UIShop>();
    Pass(0.1f);
    Play({"expect no FreeClothes/Btn_Advertisement", "expect FreeClothes/RemainText ~ \"7h 55m\"",
          "expect FreePets/Btn_Advertisement"});
    Hold(SkipTicket, 2);
    PurchaseRecord::Clear();
    Screens().Refresh<UIShop>();
    Pass(0.1f);
    Play({"expect FreeClothes/AdvertisementPassText \"Yours: 2\"", "expect no FreeClothes/Btn_Advertisement"});
    // Two taps before any reply could come must make one purchase. Do is used here without looking
    // at its result, because the second tap may find the button out of reach.
    m_hand.Do("tap FreeClothes/Btn_AdvertisementPass");
    m_hand.Do("tap FreeClothes/Btn_AdvertisementPass");
    Pass(0.5f);
    EXPECT_EQ(Purchases(), 1u);
}

TEST_F(BoxesTest, TicketsGoBeforeMoonstones) {
    OpenTab();
    // Without tickets the moonstone price is shown. The stones suffice for one Wardrobe but not
    // for Wardrobes, so the tap ends in a popup and buys nothing.
    Play({fmt::format("expect Wardrobe/PriceText \"{}\"", PriceOfProduct(Wardrobe)).c_str(),
          "expect no Wardrobe/Btn_Substitute", "tap Wardrobes/Btn_Purchase", "wait 0.5", "expect UINotEnoughItemPopup",
          "back", "wait 0.5"});
    Screens().GetUI<UIShop>()->SetDisplay(UIShop::DisplayType::RandomBox, 0);
    Pass(0.2f);
    // Pearl is sold for tickets, and with none left the tap brings only a message; the count below
    // shows that the server wasn't asked.
    Play({"expect Pearl/SubstituteValueText", "tap Pearl/Btn_Substitute", "until ToastMsg ~ \"enough\""});
    EXPECT_EQ(Purchases(), 0u);
    // With five tickets Basket changes from moonstones to a ticket, while Baskets keeps its
    // moonstone button.
    Hold(BoxTicket, 5);
    Screens().Refresh<UIShop>();
    Pass(0.1f);
    Play({"expect Basket/SubstituteCostText \"1\"", "expect Basket/SubstituteValueText \"Yours: 5\"",
          "expect no Basket/Btn_Purchase", "expect Baskets/Btn_Purchase"});
    m_hand.Do("tap Pearl/Btn_Substitute");
    m_hand.Do("tap Pearl/Btn_Substitute");
    Pass(0.5f);
    EXPECT_EQ(Purchases(), 1u);
}
}  // namespace
