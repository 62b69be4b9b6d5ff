/*
 * Draws the start of the season path, with the offer of the pass. The slot reads the season's
 * progress and the offer anew in OnRefresh, which runs when it is enabled and whenever the path
 * makes its row. Buying is left to the purchase popup.
 */
#include "events/ui_season_pass_product_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "events/ui_season_pass_purchase_popup.h"
#include "player/game_event.h"
#include "shop/shop_offer.h"

REGISTER_COMPONENT(UISeasonPassProductSlot);

void UISeasonPassProductSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UISeasonPassProductSlot::OnPurchase>("Btn_Buy");
    SetItemIcon("RequiredItemIcon", GameEvent::SeasonPointsID());
}

void UISeasonPassProductSlot::OnEnable() {
    UIComponent::OnEnable();
    OnRefresh();
}

void UISeasonPassProductSlot::OnRefresh() {
    const SeasonProgress progress = GameEvent::ProgressOfSeason();
    const ShopOffer offer(GameEvent::SeasonPassProductID);
    GetButton("Btn_Buy")->Owner()->SetActive(!GameEvent::HasSeasonPass() && !offer.IsOver());
    // The gauge lights up with the first point, while the marker stays until level 1: at level 0
    // with 5 points both show.
    SetActive("Guage", progress.level > 0 || progress.points > 0);
    SetActive("Here", progress.level == 0);
    SetText("PriceText", offer.Price());
    if (const auto* pass = RowOf<DSPackage>(GameEvent::SeasonPassProductID))
        SetText("PassNameText", Localization::GetText(pass->Title_));
}

void UISeasonPassProductSlot::OnPurchase() { UISeasonPassPurchasePopup::Open(); }
