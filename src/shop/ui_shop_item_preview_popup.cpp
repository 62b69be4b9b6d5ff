/*
 * Presents one product with its picture, its contents or gain, and a single way to pay, then
 * handles what the purchase brings. OnShow looks the product up, and Set draws it, again on each
 * refresh. ShowButtons picks the way to pay, and the click handlers hand the payment to ShopOffer
 * with the same callback from Completed. That callback leads to OnPurchaseCompleted, which
 * branches on the type of product.
 */
#include "shop/ui_shop_item_preview_popup.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "economy/achievements_manager.h"
#include "economy/quest_manager.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "shop/package_display.h"
#include "shop/ui_shop_randombox_reward_get.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIShopItemPreviewPopup);

UIShopItemPreviewPopup::UIArgument UIShopItemPreviewPopup::Sample() { return {.m_productID = 300002}; }

void UIShopItemPreviewPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShopItemPreviewPopup::Hide>("Btn_Close");
    AddClickListener<&UIShopItemPreviewPopup::OnPurchase>("Btn_Purchase");
    // Goes to the same handler as the ordinary button, because OnPurchase itself deals with too
    // few stones.
    AddClickListener<&UIShopItemPreviewPopup::OnPurchase>("Btn_NotEnough");
    AddClickListener<&UIShopItemPreviewPopup::OnSubstitute>("Btn_Substitute");
    AddClickListener<&UIShopItemPreviewPopup::OnAdvertisement>("Btn_Advertisement");
    AddClickListener<&UIShopItemPreviewPopup::OnAdvertisementPass>("Btn_AdvertisementPass");
}

void UIShopItemPreviewPopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_product = argument ? TableDataManager::GetData<DSProducts>(argument->m_productID) : nullptr;
    // The other methods use m_product without a test, so the screen does not stay open without
    // one.
    if (!m_product) return Hide();
    Set();
}

void UIShopItemPreviewPopup::OnRefresh() {
    UIBase::OnRefresh();
    if (m_product) Set();
}

void UIShopItemPreviewPopup::Set() {
    // ShowGain turns on one of these at most, and boxes and packages none, so what an earlier
    // product left has to go first.
    SetActive("ItemDetail-gold", false);
    SetActive("ItemDetail-heart", false);
    SetActive("ItemDetail-other", false);
    ShowGoods();
    ShowButtons();
}

void UIShopItemPreviewPopup::ShowGoods() {
    // Generic because the three row types are unrelated but share the names of their title and
    // description. The picture is passed in, as a package keeps it in another column.
    const auto show = [this](const auto* row, const std::string& picture) {
        SetText("TitleText", Localization::GetText(row->Title_));
        SetText("DescText", Localization::GetText(row->Desc_));
        SetIcon("Thumbnail", picture);
    };
    const int32_t id = m_product->Key();
    if (const auto* box = RowOf<DSProducts_Randombox>(id)) show(box, box->Thumbnail);
    const auto* package = RowOf<DSPackage>(id);
    if (package) show(package, package->Icon);
    // The pointer serves as the flag: the contents show only when there is a package row.
    SetActive("Contents", package);
    PackageDisplay::ShowContents(*this, id);
    if (const auto* ticket = RowOf<DSProducts_Ticket>(id)) {
        show(ticket, ticket->Thumbnail);
        ShowGain(ticket->ItemID, ticket->ItemValue);
    }
}

// So many seconds of the gold or the hearts that the island makes now, or so many of another thing.
void UIShopItemPreviewPopup::ShowGain(int32_t itemID, int32_t value) {
    const ItemContainer& items = *UserData::UserInventory;
    const auto show = [&](const char* detail, const char* text, std::string gain) {
        SetActive(detail, true);
        SetText(text, std::move(gain));
    };
    using GameUtil::BigInteger;
    // At 50 gold a second, a value of 3600 shows 180000 in the short form of GetUnit. For another
    // item, a value of 5 is simply a count of 5.
    if (itemID == items.GoldID()) {
        show("ItemDetail-gold", "GainGold",
             BigInteger::GetUnit(UserData::NormalizedRegenPerGoldNotContainBuff() * value));
    } else if (itemID == items.HeartID()) {
        show("ItemDetail-heart", "GainHeart",
             BigInteger::GetUnit(UserData::NormalizedRegenPerHeartNotContainBuff() * value));
    } else {
        SetItemIcon("OtherIcon", itemID);
        show("ItemDetail-other", "GainOther", GameUtil::CountText(value));
    }
}

// One of them shows. What stands in for the price goes first.
void UIShopItemPreviewPopup::ShowButtons() {
    const ShopOffer offer(m_product->Key());
    // Cleared on every drawing, because the way to pay may have changed since the last one and the
    // returns below leave early.
    for (const char* each : {"Btn_Purchase", "Btn_Advertisement", "Btn_AdvertisementPass"})
        GetButton(each)->Owner()->SetActive(false);
    if (offer.ShowSubstitute(*this)) return;
    if (offer.IsPaidWith("advertisement") && offer.IsAvailable()) return offer.ShowFilm(*this);
    const auto buy = GetButton("Btn_Purchase");
    buy->Owner()->SetActive(true);
    offer.ShowPrice(*this);
    buy->Need<PriceTag>().SetRefusal(offer.IsAvailable() ? PriceTag::Refusal::Excuse : PriceTag::Refusal::None);
}

ShopOffer::OnPurchased UIShopItemPreviewPopup::Completed() {
    // Tied to this screen, since the answer may come after it has gone. The type is copied when
    // the payment starts.
    return WhileThere(this, [this, type = m_product->ProductType](const Items& previous, const Items& given) {
        OnPurchaseCompleted(type, previous, given);
    });
}

void UIShopItemPreviewPopup::OnPurchase() {
    const ShopOffer offer(m_product->Key());
    // A click while the screen is closing must not pay a second time. The other handlers test the
    // same.
    if (IsClosing() || !offer.IsPaidWith("stone")) return;
    // Without enough stones the screen makes way first. Pay is called all the same, so the
    // shortage is met there.
    if (offer.LacksStones()) Hide();
    offer.Pay(Completed());
}

void UIShopItemPreviewPopup::OnSubstitute() {
    if (!IsClosing()) ShopOffer(m_product->Key()).Pay(PurchasePaymentType::Substitute, Completed());
}

void UIShopItemPreviewPopup::OnAdvertisement() {
    if (!IsClosing()) ShopOffer(m_product->Key()).Watch(ShopOffer::Place::ShopRandomBox, Completed());
}

void UIShopItemPreviewPopup::OnAdvertisementPass() {
    if (!IsClosing()) ShopOffer(m_product->Key()).Pay(PurchasePaymentType::AdvertisementPass, Completed());
}

// Boxes and packages hide this screen before the next one opens. A ticket hides it last, because
// OnTicket reads the position of an icon on it. Any other type leaves the screen open.
void UIShopItemPreviewPopup::OnPurchaseCompleted(const std::string& productType, const Items& previous,
                                                 const Items& given) {
    const int32_t id = m_product->Key();
    if (GameUtil::IsSameWord(productType, "randombox")) {
        Hide();
        UIShopRandomboxRewardGet::Open(id, previous, given);
    } else if (GameUtil::IsSameWord(productType, "ticket")) {
        OnTicket();
        Hide();
    } else if (GameUtil::IsSameWord(productType, "package")) {
        Hide();
        ShopOffer(id).ShowGiven(given);
    }
}

void UIShopItemPreviewPopup::OnTicket() {
    const auto* ticket = TableDataManager::GetData<DSProducts_Ticket>(m_product->Key());
    const ItemContainer& items = *UserData::UserInventory;
    // Other tickets only announce their item and return here, so the achievement and the quest
    // count gold and heart tickets alone.
    if (ticket->ItemID != items.GoldID() && ticket->ItemID != items.HeartID())
        return GameNotificationManager::Instance().AddLast(
            std::make_shared<GameNotificationManager::RewardItemNotificationArgument>(ticket->ItemID, 0,
                                                                                      ticket->ItemValue));
    AchievementsManager::Instance().Event(AchievementsManager::Type::TicketRedemption);
    QuestManager::Instance().Event(QuestManager::QuestType::TicketRedemption);
    const char* icon = ticket->ItemID == items.GoldID() ? "GoldIcon" : "HeartIcon";
    MassiveCollectingItemUI::Action(ticket->ItemID, GetImage(icon)->Owner()->Position(), 10);
}
