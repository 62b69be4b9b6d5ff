/*
 * Goes through the popup that lists the whale's colours and things, and through the preview of a
 * single one, up to buying it. The fixture makes an account without any of them, so a test owns
 * just what it gives itself. Open shows the list, which Rows turns into one line of text, and Look
 * shows a preview. A purchase changes the player's goods only when the server's answer has come,
 * from Confirm or from a reply that the test writes.
 */
#include "../prices.h"
#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/item_rows.h"
#include "common/wire/shop_operations.h"
#include "data/signed_in.h"
#include "engine/json.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_deco.h"
#include "whale/ui_whale_preview_popup.h"
#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_selectable_deco_slot.h"

namespace {
constexpr int32_t Moonstone = 3, OceanBlue = 3111001, CoralPink = 3111002, MossyGreen = 3111003, Bench = 3211004,
                  ReelOfGold = 108001;
using List = UIWhaleResourcesPopup::ListType;

class WhaleCupboardTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        // Set to 0 whatever the new account brings along.
        for (const auto& item : TableDataManager::TableOf<DSItem>())
            if (item.Type == "whale_color" || item.Type == "facilities_prop") Own(item.Key(), 0);
    }
    static void Own(int32_t item, int count) { UserData::UserInventory->Set(item, count); }
    // Leaves the inventory alone: what is placed and what is owned are separate counts, and the
    // popup has to compare them.
    static void Place(int32_t thing, int count) {
        for (int i = 0; i < count; ++i) UserData::UserWhaleDeco->m_datas.Add(thing, std::make_shared<PropData>());
    }
    static UIWhalePreviewPopup& Look(int32_t item, int32_t product = 0, bool onlyView = false) {
        // A product of 0 means that the item itself is looked at. The half second lets the popup
        // open before its buttons are read.
        Screens().ShowUI<UIWhalePreviewPopup>(
            {.m_item = TableDataManager::GetData<DSItem>(item), .m_productID = product, .m_onlyView = onlyView});
        Pass(0.5f);
        return *Screens().GetUI<UIWhalePreviewPopup>();
    }
    static void Open(UIWhaleResourcesPopup::UIArgument argument) {
        Screens().ShowUI<UIWhaleResourcesPopup>(std::move(argument));
        Pass(0.5f);
    }
    void Confirm() { m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()})); }
    // The rows that show, from above: the names in them, with a "-" for what the player doesn't have and a "*" for what
    // is worn.
    static std::string Rows() {
        std::string all;
        const auto* list = Screens().GetUI<UIWhaleResourcesPopup>()->GetInChildren<RecyclingList>();
        // Only the rows that the list shows at the moment are read, so a long list is compared by
        // its beginning. A headline gives its words, a row of cells gives each name with a comma,
        // as in "Yours | *Mossy Green, ".
        for (SceneObject* row : list->ShownItems()) {
            if (!all.empty()) all += " | ";
            if (SceneObject* words = row->FindChild("Words")) all += Interface::TextOf(words);
            for (const auto* cell : row->GetAllInChildren<UIWhaleSelectableDecoSlot>()) {
                if (cell->GetImage("Locked")->Owner()->IsActive()) all += '-';
                if (cell->GetImage("Equipped")->Owner()->IsActive()) all += '*';
                all += Interface::TextOf(cell->Owner()->Find("NameText")) + ", ";
            }
        }
        return all;
    }
};

TEST_F(WhaleCupboardTest, OffersTheOneThingThatCanBeDoneWithWhatIsLookedAt) {
    // Looking only hides every button, though the bench is owned, and a product is offered for
    // sale in spite of that. Otherwise a thing goes by its numbers: with 2 owned and 1 placed one
    // is free, with 2 placed none is. For a colour it matters only whether it is the worn one,
    // even if it is held twice.
    const struct {
        const char* what;
        int32_t item;
        int owned, placed, moonstones;
        const char* button;
        int32_t worn = 0, product = 0;
        bool onlyView = false;
    } cases[] = {
        {"free to place", Bench, 2, 1, 0, "Btn_Equip"},
        {"all placed", Bench, 2, 2, 0, "Btn_UnEquip"},
        {"for sale", Bench, 0, 0, PriceOf(Bench), "Btn_Lock"},
        {"too dear", Bench, 0, 0, PriceOf(Bench) - 1, "Btn_Lock Btn_NotEnough"},
        {"a colour", CoralPink, 1, 0, 0, "Btn_Equip"},
        {"worn", CoralPink, 1, 0, 0, "Btn_UnEquip", CoralPink},
        {"worn and held twice", CoralPink, 2, 0, 0, "Btn_UnEquip", CoralPink},
        {"beside the worn one", CoralPink, 1, 0, 0, "Btn_Equip", MossyGreen},
        {"neither owned nor for sale", OceanBlue, 0, 0, 99, "Btn_Ok"},
        {"as a product, though owned", Bench, 1, 0, 0, "Btn_Lock", 0, ReelOfGold},
        {"only to look at", Bench, 1, 0, 99, "", 0, 0, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        Own(each.item, each.owned);
        Own(Moonstone, each.moonstones);
        UserData::UserWhaleDeco->m_skinID = each.worn;
        // The cases share one account, so things placed for the case before would count in this
        // one.
        UserData::UserWhaleDeco->m_datas.clear();
        Place(each.item, each.placed);
        auto& popup = Look(each.item, each.product, each.onlyView);
        // Joined in the order of the list below, whatever the layout: one moonstone too few gives
        // "Btn_Lock Btn_NotEnough".
        std::string shown;
        for (const char* name : {"Btn_Equip", "Btn_UnEquip", "Btn_Lock", "Btn_NotEnough", "Btn_Ok"})
            if (popup.GetButton(name)->Owner()->IsActive()) shown += (shown.empty() ? "" : " ") + std::string(name);
        EXPECT_EQ(shown, each.button);
        popup.Hide();
        Pass(0.5f);
    }
}

// Five to a row, first what the player has. Who comes from the sea chooses among colours alone.
TEST_F(WhaleCupboardTest, ShowsWhatThereIsAndWhatIsMissing) {
    for (const int32_t color : {OceanBlue, MossyGreen}) Own(color, 1);
    UserData::UserWhaleDeco->m_skinID = MossyGreen;
    // Without an argument there are colours alone: the bar with the skin shows and the tabs don't.
    Open({});
    EXPECT_EQ(Rows(),
              "Yours | Ocean Blue, *Mossy Green,  | Still to find | -Coral Pink, -Twilight, -Sunrise, -Snow White, ");
    Play({"expect WhaleSkinBar", "expect no Tab_Color", "expect no Tab_CommonParts", "back", "wait 0.5",
          "expect no UIWhaleResourcesPopup"});

    std::string told;
    // Writes down each call, so that both the number and the order of them are checked. The group
    // stays "common" when the list changes to colours.
    const auto tell = [&](List list, const std::string& group) {
        told += (list == List::Color ? "colours " : "things ") + group + ", ";
    };
    Open({.m_listType = List::Parts, .m_group = "common", .m_onChangedValue = tell});
    Play({"expect no WhaleSkinBar", "expect Tab_CommonParts off", "expect no Tab_TextParts"});
    EXPECT_TRUE(Rows().starts_with("Still to find | -Lantern, -Little Boat, -Palm, -Bench, -Cherry Tree,  | -"))
        << Rows();
    // The tab of the list that shows is off, and the other one can be tapped; a tap swaps the two.
    Play({"tap Tab_Color", "expect Tab_Color off", "expect Tab_CommonParts on", "tap Btn_Close", "wait 0.5"});
    EXPECT_EQ(told, "things common, colours common, colours common, ");
}
// The first thing for the whale is shown, and then where it goes.
TEST_F(WhaleCupboardTest, SellsWhatIsLookedAtOnce) {
    // Clears this one bit and leaves the others, so only the guide to decorating is still to come.
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::Decorating);
    // The 35 beyond the price must be left at the end, which shows that the bench is paid for
    // once.
    Own(Moonstone, PriceOf(Bench) + 35);
    Open({.m_listType = List::Parts, .m_group = "common"});
    Play({"tap UIWhaleResourcesPartsSlot/D/Btn_Action", "until UIWhalePreviewPopup/TitleText \"Bench\" within 1",
          "wait 0.5", "tap UIWhalePreviewPopup/Btn_Lock"});
    // A second tap right after the first, as from an impatient finger: one request must go out,
    // not two.
    m_hand.Do("tap UIWhalePreviewPopup/Btn_Lock");
    Pass(0.5f);
    ASSERT_EQ(m_http.requests.size(), 1u);
    Play({"expect no UIWhalePreviewPopup"});
    EXPECT_TRUE(Rows().starts_with("Still to find")) << "before the server has agreed";
    Confirm();
    EXPECT_EQ(UserData::UserInventory->GetCount(Moonstone), 35);
    // Time for the list to be built anew. The bench moves up under "Yours", and the guide waits
    // until the reward has been closed.
    Pass(1);
    EXPECT_TRUE(Rows().starts_with("Yours | Bench,  | Still to find | -Lantern")) << Rows();
    EXPECT_FALSE(UserData::HasCompletedGuide(GuideField::Decorating)) << "while the bench is shown";
    Play({"until UIRewardItemPopup within 2", "wait 1", "tap UIRewardItemPopup/Btn_Ok", "wait 1"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide22");
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::Decorating));
    EXPECT_FALSE(UserData::PlayingGuide);
}

// As a live event does, whose first reward is a thing for the whale.
TEST_F(WhaleCupboardTest, SellsTheProductThatBringsIt) {
    // The item that pays for the product. Without one the button is off and nothing tells of a
    // lack, unlike with moonstones.
    constexpr int32_t Reel = 6;
    Own(Reel, 0);
    Look(Bench, ReelOfGold);
    Play({"expect Btn_Lock off", "expect no Btn_NotEnough", "back", "wait 0.5"});
    Own(Reel, 1);
    Look(Bench, ReelOfGold);
    Play({"expect SalePriceText \"1\"", "tap UIWhalePreviewPopup/Btn_Lock"});
    m_hand.Do("tap UIWhalePreviewPopup/Btn_Lock");
    Pass(0.5f);
    ASSERT_EQ(m_http.requests.size(), 1u);
    EXPECT_THAT(m_http.requests[0].body, testing::HasSubstr("\"PaymentType\":\"substitute\""));
    // A product keeps its preview open until the answer is there, whereas the purchase with
    // moonstones closed it at once.
    Play({"expect UIWhalePreviewPopup"});
    // Names what was given and what the player now has, with the counts as text, where Confirm
    // sends no more than the time.
    WebResponse::Purchase reply;
    reply.serverTime = Now().ToText();
    reply.given = {{.itemID = Bench, .count = "1"}};
    reply.userInventory = {{.itemID = Bench, .count = "1"}};
    m_http.Answer(WriteJson(reply));
    Play({"until no UIWhalePreviewPopup within 1", "until UIRewardItemPopup within 2"});
    EXPECT_FALSE(Screens().IsScreenLock());
}

// Things of a group have their power together, wherever the player keeps them. As long as it sleeps, its words are
// plain.
TEST_F(WhaleCupboardTest, NamesThePowerOfAThing) {
    constexpr int32_t Palm = 3211003, Letter = 3221001;
    // The bench isn't owned, yet its words say 1 of 10: the palm counts for the group, and two of
    // it count once.
    Own(Palm, 2);
    const auto words = [](int32_t item) {
        auto& popup = Look(item);
        SceneObject* panel = popup.Owner()->Find("MysticAbilityText");
        // A panel that is switched off counts as no words, whatever text it may still hold.
        std::string text = panel->IsActive() ? panel->Need<Label>().Text() : "";
        popup.Hide();
        Pass(0.5f);
        return text;
    };
    EXPECT_EQ(words(Bench), "All gold 100 → 103% (1/10)");
    EXPECT_EQ(words(Letter), "");
}

TEST_F(WhaleCupboardTest, ClosesTheWordsAboutAPowerWithTheThing) {
    constexpr int32_t Palm = 3211003;
    Look(Bench);
    // One step back while the explanation is open; the next preview has to begin without it.
    Play({"tap MysticAbilityInfo", "until MysticAbilityGuidePopup within 1", "back", "wait 0.5"});
    Look(Palm);
    Play({"expect MysticAbilityText", "expect no MysticAbilityGuidePopup"});
}

// Wherever an item can be looked at, as among rewards.
TEST_F(WhaleCupboardTest, OnlyShowsWhatATooltipIsFor) {
    // An owned bench would offer Btn_Equip in an ordinary preview, so its absence is due to the
    // tooltip.
    Own(Bench, 1);
    Screens().ShowItemTooltip(TableDataManager::GetData<DSItem>(Bench));
    Play({"wait 0.5", "expect TitleText \"Bench\"", "expect no Btn_Equip", "expect no Btn_Ok", "tap Btn_Close",
          "wait 0.5", "expect no UIWhalePreviewPopup"});
}

// Who lacks moonstones is told where they are.
TEST_F(WhaleCupboardTest, TellsWhatIsLacking) {
    // Too few for the bench. The tap leads to the popup about it and sends no request.
    Own(Moonstone, 24);
    Look(Bench);
    Play({"tap UIWhalePreviewPopup/Btn_NotEnough", "until UINotEnoughItemPopup within 1"});
    EXPECT_TRUE(m_http.requests.empty());
}
}  // namespace
