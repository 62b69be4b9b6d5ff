/*
 * Draws one offer of the rotation shop and sells it for stones or shells, or for a film or a pass.
 * Price, stock and contents are all answered by Deal, a small value made of the place and its
 * table row. Each tap copies the Deal into the callbacks that follow, so reusing the slot for
 * another offer doesn't change what is being bought. A question or a film may come in between,
 * which is why Buy checks everything again.
 */
#include "shop/ui_rotation_shop_slot.h"

#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/rotation_offer.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/quest_manager.h"
#include "player/item_container.h"
#include "player/rotation_shop.h"
#include "player/user_guides.h"
#include "shop/advertisement_manager.h"
#include "shop/rotation_shop_requests.h"
#include "shop/ui_rotation_shop.h"
#include "shop/ui_shop_adornment_purchase_complete_popup.h"
#include "ui/price_tag.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_COMPONENT(UIRotationShopSlot);

namespace {
constexpr int32_t Yes = 2007, BuyThis = 2206;

// What players don't know yet before a guide has told them.
bool IsNewToPlayer(int32_t itemID) {
    const auto* colour = RowOf<DSCharacter_Color>(itemID);
    // Special colours and foot parts share one guide, so completing it ends the question for both.
    return !UserData::HasCompletedGuide(GuideField::SpecialSkin) &&
           ((colour && colour->Special == 1) || ItemData::IsFootParts(itemID));
}
}  // namespace

bool UIRotationShopSlot::Deal::IsFree() const { return GameUtil::IsSameWord(setting->PaymentType, "advertisement"); }

int32_t UIRotationShopSlot::Deal::Currency() const {
    const ItemContainer& items = *UserData::UserInventory;
    // A free offer has no currency, hence 0. Below, any payment word other than "stone" means
    // shells, so a further kind of payment would need its own case.
    if (IsFree()) return 0;
    return GameUtil::IsSameWord(setting->PaymentType, "stone") ? items.StoneID() : items.ShellFishID();
}

// The first row stands for the whole package in picture, name and count. Null if the package has
// no rows.
const DSPackage_Setting* UIRotationShopSlot::Deal::Goods() const {
    const auto contents = RowsOf<DSPackage_Setting>(setting->PackageID);
    return contents.empty() ? nullptr : &contents.front();
}

bool UIRotationShopSlot::Deal::IsOnSale() const {
    const auto& display = RotationShop::Data.m_display;
    // After a refresh or a new day another offer may lie at this index, and then the old Deal no
    // longer sells. The order matters: display is read by index only once the offer has been found
    // there. With a Limit of 1, a purchaseCount of 0 still sells and 1 doesn't.
    return setting && RotationOffer(display, index) == setting &&
           display[static_cast<size_t>(index)].purchaseCount < setting->Limit &&
           !IsOwnedForGood(*setting, [](int32_t itemID) { return UserData::UserInventory->GetCount(itemID); });
}

bool UIRotationShopSlot::Deal::CanPay() const {
    return IsFree() || UserData::UserInventory->Have(Currency(), BigInt::FromText(setting->PaymentValue));
}

// Runs go at once if there is nothing to ask, otherwise when the player agrees, which may be much
// later; so go mustn't rely on the slot still showing the same offer.
void UIRotationShopSlot::Deal::AskAndThen(std::function<void()> go) const {
    const DSPackage_Setting* goods = Goods();
    if (!goods || !IsNewToPlayer(goods->ItemID)) return go();
    UIMessagePopup::Ask({.m_titleText = Text(Words::Notice),
                         .m_messageText = Text(BuyThis),
                         .m_positiveBtnText = Text(Yes),
                         .m_positive = std::move(go),
                         .m_requiredItemID = Currency(),
                         .m_requiredItemValue = IsFree() ? 0 : BigInt::FromText(setting->PaymentValue)});
}

void UIRotationShopSlot::Deal::Buy() const {
    // Stock and money may have changed while a question was open or a film was running.
    if (!IsOnSale() || !CanPay()) return;
    // The callback carries the goods and nothing of the slot, which may show something else by the
    // time the purchase is through.
    WebRequestAPI::Purchase(*setting, index, [goods = Goods()](const auto& /*previous*/, const auto& given) {
        QuestManager::Instance().Event(QuestData::QuestType::RotationProductBuy);
        const auto* item = TableDataManager::GetData<DSItem>(goods->ItemID);
        UIManager::Instance().ShowUI<UIShopAdornmentPurchaseCompletePopup>({
            .m_title = item ? Localization::GetText(item->Title_) : "",
            .m_given = given,
            .m_shortcut =
                [] {
                    // Looked up when pressed, since the shop may be gone by then. Close and not
                    // Hide, so that the shop's own closing callback runs too.
                    if (auto* shop = UIManager::Instance().GetUI<UIRotationShop>()) shop->Close();
                },
        });
    });
}

void UIRotationShopSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIRotationShopSlot::OnPreview>("Thumbnail");
    AddClickListener<&UIRotationShopSlot::OnPurchase>("Btn_Purchase");
    // A pass takes the same way as a payment, without a film, since CanPay holds for every free
    // offer.
    AddClickListener<&UIRotationShopSlot::OnPurchase>("Btn_AdvertisementPass");
    AddClickListener<&UIRotationShopSlot::OnAdvertisement>("Btn_Advertisement");
}

void UIRotationShopSlot::Set(int32_t index, const DSRotation_Shop_Setting& setting) {
    // Set first, because the rest is read through it. The row is kept by address, so it must
    // outlive the slot and any callback still holding the Deal.
    m_deal = {index, &setting};
    const DSPackage_Setting* goods = m_deal.Goods();
    const int32_t itemID = goods ? goods->ItemID : 0;
    SetItemIcon("Thumbnail", itemID);
    const auto* item = TableDataManager::GetData<DSItem>(itemID);
    SetText("NameText", item ? Localization::GetText(item->Title_) : "");
    GetImage("TypeIcon")->SetSprite(GetItemType(itemID));
    SetActive("TypeIcon", GetItemType(itemID));
    SetText("Count", goods ? GameUtil::CountText(BigInt::FromText(goods->Count)) : "");

    // At most one of the three buttons shows: none when sold out, the price for a paid offer, and
    // for a free one the pass if the player has it, else the film.
    const bool isOnSale = m_deal.IsOnSale(), isFree = m_deal.IsFree();
    const bool hasPass = UserData::UserInventory->HasPass();
    SetActive("Soldout", !isOnSale);
    GetButton("Btn_Purchase")->Owner()->SetActive(isOnSale && !isFree);
    GetButton("Btn_Advertisement")->Owner()->SetActive(isOnSale && isFree && !hasPass);
    GetButton("Btn_AdvertisementPass")->Owner()->SetActive(isOnSale && isFree && hasPass);
    if (!isFree)
        GetButton("Btn_Purchase")->Need<PriceTag>().Set(m_deal.Currency(), BigInt::FromText(setting.PaymentValue));
}

void UIRotationShopSlot::OnPreview() {
    if (const DSPackage_Setting* goods = m_deal.Goods())
        UIManager::Instance().ShowItemTooltip(TableDataManager::GetData<DSItem>(goods->ItemID));
}

void UIRotationShopSlot::OnPurchase() {
    m_deal.AskAndThen([deal = m_deal] { deal.Buy(); });
}

void UIRotationShopSlot::OnAdvertisement() {
    // The question comes before the film, so nobody watches one for something they then decline.
    m_deal.AskAndThen([deal = m_deal] {
        AdvertisementManager::Instance().Watch(AdvertisementManager::AdvertisementType::RotationShop,
                                               [deal] { deal.Buy(); });
    });
}
