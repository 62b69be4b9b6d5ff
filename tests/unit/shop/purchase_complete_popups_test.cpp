/*
 * Checks the two popups that follow a purchase: one lists what was given, the other also offers to
 * buy the same random box again. Each test fills in an argument, shows the popup and reads or taps
 * it by script. The popups report back through callbacks, which here only count or note down that
 * they were called, so no purchase is made. Which button is offered depends on the box and on the
 * items held when the popup is shown.
 */
#include "../prices.h"
#include "../ui/screen_test.h"
#include "common/tables/game_define.h"
#include "common/tables/item_rows.h"
#include "engine/picture/device.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/ui_shop_adornment_purchase_complete_popup.h"
#include "shop/ui_shop_purchase_complete_popup.h"

namespace {
constexpr int32_t Stone = 3, BoxTicket = 23, WardrobeBox = 200002;

class PurchaseCompletePopupsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The sample popup is put away again, so that every test shows it with an argument of its
        // own.
        OpenSample("UIShopPurchaseCompletePopup", "");
        Screens().Hide("UIShopPurchaseCompletePopup");
        Pass(1);
    }
};

TEST_F(PurchaseCompletePopupsTest, ReportOnceThatPresentsWereSeen) {
    int seen = 0;
    // Both ways to close must report, and each round starts counting afresh.
    for (const char* close : {"back", "tap Btn_Close"}) {
        seen = 0;
        Screens().ShowUI<UIShopPurchaseCompletePopup>(
            {.m_title = "From the sea", .m_given = {{Stone, "1500"}}, .m_callback = [&] { ++seen; }});
        Pass(1);
        Play({"expect NameText \"From the sea\"", "expect Present01/CountText \"x1500\"",
              "expect Present01/PresentName \"Moonstone\"", "expect no Present02", close});
        // The popup has been closed by the script already. Hiding it once more must not run the
        // callback a second time, or seen would be 2.
        Screens().Hide<UIShopPurchaseCompletePopup>();
        Pass(1);
        Play({"expect no UIShopPurchaseCompletePopup"});
        EXPECT_EQ(seen, 1) << close;
    }
}

TEST_F(PurchaseCompletePopupsTest, AreNamedAfterTheProduct) {
    // A known product's name wins over the title that was passed in; product 0 has none, so the
    // title stays.
    for (const auto& [product, name] :
         {std::pair(101001, "Welcome Basket"), {WardrobeBox, "Wardrobe Box"}, {0, "Something"}}) {
        // While the last is still open.
        Screens().ShowUI<UIShopPurchaseCompletePopup>({.m_title = "Something", .m_prodcutID = product});
        Pass(0.1f);
        Play({fmt::format("expect NameText \"{}\"", name).c_str()});
    }
}

TEST_F(PurchaseCompletePopupsTest, OfferTheSameBoxAsItCanBePaid) {
    const int32_t price = PriceOfProduct(WardrobeBox);
    // Notes which callback ran, in order, so a wrong or doubled one shows up in the text.
    std::string bought;
    // One argument serves every opening below; later steps only exchange the box in it.
    UIShopAdornmentPurchaseCompletePopup::UIArgument box{
        .m_randombox = TableDataManager::GetData<DSProducts_Randombox>(WardrobeBox),
        .m_given = {{2012001, "1"}},
        .m_substitute = [&] { bought += "ticket "; },
        .m_purchase = [&] { bought += "stones "; }};
    ItemContainer& items = *UserData::UserInventory;
    // The items are set before the popup is shown, so that it chooses its buttons by them.
    const auto open = [&](int tickets, int stones) {
        items.Set(BoxTicket, tickets);
        items.Set(Stone, stones);
        Screens().ShowUI<UIShopAdornmentPurchaseCompletePopup>(box);
        Pass(1);
    };
    // Tickets come before moonstones: while there are any, the price is not offered.
    open(2, 100);
    Play({"expect SubstituteValueText \"Yours: 2\"", "expect no Btn_Purchase", "expect no Btn_Shortcut",
          "tap Btn_Substitute", "wait 1"});
    // Exactly the price is still enough.
    open(0, price);
    Play({fmt::format("expect PriceText \"{}\"", price).c_str(), "expect no Btn_Substitute", "tap Btn_Purchase",
          "wait 1"});
    EXPECT_EQ(bought, "ticket stones ");
    // One moonstone less leaves the button in its place but off, and back must still work.
    open(0, price - 1);
    Play({"expect Btn_Purchase off", "back", "wait 1", "expect no UIShopAdornmentPurchaseCompletePopup"});

    // Whoever has skipped the film taps in the middle once more.
    for (const bool hasShortcut : {false, true}) {
        open(0, price);
        SceneObject& popup = *Screens().GetUI<UIShopAdornmentPurchaseCompletePopup>()->Owner();
        popup.Need("Btn_Shortcut").SetActive(hasShortcut);
        // On a screen 1000 wide the button has to end before 400, so a tap in the middle at 500
        // cannot buy anything. This has to hold whether or not the shortcut stands beside it.
        EXPECT_LT(PlaceOf(popup.Need("Btn_Purchase")).max.x, Device::Size().x * 0.4f);
        Play({"back", "wait 1"});
    }

    constexpr int32_t FilmBox = 200001;
    box.m_randombox = TableDataManager::GetData<DSProducts_Randombox>(FilmBox);
    // This box is paid with a film or a pass. The box tickets and moonstones still held must not
    // bring back the price.
    for (const int passes : {0, 1}) {
        items.Set(GameDefine::AdvertisementPassItemID(), passes);
        open(2, 100);
        Play({passes ? "expect Btn_AdvertisementPass" : "expect Btn_Advertisement",
              passes ? "expect no Btn_Advertisement" : "expect no Btn_AdvertisementPass", "expect no Btn_Purchase",
              "back", "wait 1"});
    }
    // Without a box there is nothing to buy again, whatever the player holds.
    box.m_randombox = nullptr;
    open(2, 100);
    Play({"expect no Btn_Purchase", "expect no Btn_Substitute"});
}
}  // namespace
