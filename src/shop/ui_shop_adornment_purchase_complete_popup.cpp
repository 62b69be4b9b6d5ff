/*
 * Shows the things a purchase gave and offers what can follow: wearing one of them or buying the
 * box again. OnShow hides the optional buttons, takes the callbacks out of the argument, and turns
 * on again what applies. WayToWearing builds the shortcut and ShowBuyAgain picks one way to pay.
 * No payment starts here; the buttons only run what the opener passed in.
 */
#include "shop/ui_shop_adornment_purchase_complete_popup.h"

#include "actors/character_model.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "shop/shop_offer.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_decorating.h"

REGISTER_SCREEN(UIShopAdornmentPurchaseCompletePopup);

namespace {
// Props and colours are separate tables keyed by the item ID, and being in either one is enough.
bool IsForResidents(int32_t itemID) {
    return TableDataManager::HasData<DSCharacter_Prop>(itemID) || TableDataManager::HasData<DSCharacter_Color>(itemID);
}
bool IsForWhale(int32_t itemID) {
    return TableDataManager::HasData<DSWhale_Prop>(itemID) || TableDataManager::HasData<DSWhale_Color>(itemID);
}
}  // namespace

UIShopAdornmentPurchaseCompletePopup::UIArgument UIShopAdornmentPurchaseCompletePopup::Sample() {
    const auto* box = TableDataManager::GetData<DSProducts_Randombox>(200001);
    UIArgument opened{.m_title = GameUtil::Format(Text(Words::IsOpen), Localization::GetText(box->Title_)),
                      .m_randombox = box};
    // Both ends count, so this gives ten items with one of each. The callbacks stay empty, which
    // the handlers allow for.
    for (int32_t hat = 2012001; hat <= 2012010; ++hat) opened.m_given.push_back({hat, "1"});
    return opened;
}

void UIShopAdornmentPurchaseCompletePopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShopAdornmentPurchaseCompletePopup::Hide>("Btn_Close");
    AddClickListener<&UIShopAdornmentPurchaseCompletePopup::Shortcut>("Btn_Shortcut");
    AddClickListener<&UIShopAdornmentPurchaseCompletePopup::OnSubstitute>("Btn_Substitute");
    // One handler serves all three, since the way of paying is settled inside the callback, not by
    // the button.
    for (const char* name : {"Btn_Purchase", "Btn_Advertisement", "Btn_AdvertisementPass"})
        AddClickListener<&UIShopAdornmentPurchaseCompletePopup::OnPurchase>(name);
    m_slots = UIShopPurchaseCompleteItemSlot::Below(*Owner());
}

void UIShopAdornmentPurchaseCompletePopup::OnShow() {
    UIBase::OnShow();
    // Done before the argument is looked at, so that no button from an earlier showing survives,
    // even when there is no argument.
    for (const char* name :
         {"Btn_Substitute", "Btn_Purchase", "Btn_Advertisement", "Btn_AdvertisementPass", "Btn_Shortcut"})
        GetButton(name)->Owner()->SetActive(false);
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    m_purchase = argument->m_purchase;
    m_substitute = argument->m_substitute;
    m_shortcut = WayToWearing(*argument);
    if (m_shortcut) GetButton("Btn_Shortcut")->Owner()->SetActive(true);
    SetText("NameText", argument->m_title);
    UIShopPurchaseCompleteItemSlot::ShowAll(m_slots, argument->m_given, *GetButton("Btn_Close")->Owner()->Parent());
    if (argument->m_randombox) ShowBuyAgain(ShopOffer(argument->m_randombox->Key()));
}

// None without anything to wear, or anybody to wear it.
std::function<void()> UIShopAdornmentPurchaseCompletePopup::WayToWearing(const UIArgument& argument) const {
    // The first match in the given order decides. If a hat for residents comes before a whale
    // prop, the shortcut leads to the resident.
    const auto adornment = std::ranges::find_if(argument.m_given, [](const ServerParameter::Item& item) {
        return IsForResidents(item.itemID) || IsForWhale(item.itemID);
    });
    Island* island = Island::Instance();
    if (adornment == argument.m_given.end() || !island) return {};
    // Asked for whale adornments too: without a resident to recommend, they get no shortcut
    // either.
    const Ref resident = island->RecommendedCharacterFocusing();
    if (!resident) return {};
    // Runs at a later click, so it keeps its own copies and references. The resident is tested
    // again then, as it may have gone meanwhile.
    return [leave = argument.m_shortcut, island = Ref(island), resident, itemID = adornment->itemID] {
        if (leave) leave();
        if (IsForWhale(itemID)) {
            island->OnWhaleDecorating();  // which begins with the colours
            auto* screen = UIManager::Instance().GetUI<UIWhaleDecorating>();
            if (screen && TableDataManager::HasData<DSWhale_Prop>(itemID)) screen->SetPartsTab();
        } else if (resident) {
            island->OnFocusIn(*resident);
        }
    };
}

// By a ticket for it, if there are enough, or as usual.
void UIShopAdornmentPurchaseCompletePopup::ShowBuyAgain(const ShopOffer& offer) {
    // The first way that applies wins. A box paid with stones shows its price only if
    // ShowSubstitute has shown nothing and the offer is not over.
    if (offer.IsPaidWith("advertisement") && offer.IsAvailable()) return offer.ShowFilm(*this);
    if (offer.ShowSubstitute(*this) || !offer.IsPaidWith("stone") || offer.IsOver()) return;
    GetButton("Btn_Purchase")->Owner()->SetActive(true);
    offer.ShowPrice(*this);
}

void UIShopAdornmentPurchaseCompletePopup::Shortcut() {
    if (m_shortcut) m_shortcut();
    Hide();
}

void UIShopAdornmentPurchaseCompletePopup::OnPurchase() {
    // Hidden first, so that if the callback opens this screen again at once, this call does not
    // close it.
    Hide();
    if (m_purchase) m_purchase();
}

void UIShopAdornmentPurchaseCompletePopup::OnSubstitute() {
    Hide();
    if (m_substitute) m_substitute();
}
