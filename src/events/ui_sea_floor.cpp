/*
 * Gives the sea floor screens their common view and ways out. OnCreate shows the template named by
 * m_view on the stage and keeps the result for Floor. The handlers lead on to the shop, to the
 * odds of the box, or back to the hub.
 */
#include "events/ui_sea_floor.h"

#include "common/tables/game_setting.h"
#include "hud/todays_events.h"
#include "shop/shop_offer.h"
#include "shop/store_gate.h"
#include "shop/ui_probability_notice_popup.h"
#include "ui/model_stage.h"
#include "ui/ui_manager.h"

void UISeaFloor::OnCreate() {
    UIBase::OnCreate();
    const Ref sea = GetInChildren<ModelStage>(true);
    sea->SetGround(false);
    m_floor = sea->Show(m_view);
}

int32_t UISeaFloor::BoxID() { return GameSetting::EventInt("SurpriseShopRandomBoxProductID"); }

void UISeaFloor::OnShop() {
    WithTodaysEvents(WhileThere(this, [this] {
        // Asked once today's events are in, so that the answer goes by current data.
        if (ShopOffer(GameSetting::EventInt("SurpriseShopDailyProductID")).TellsItIsOver()) return;
        PassStoreGate(*this, "Btn_Shop", WhileThere(this, [this] {
            Hide();
            UIManager::Instance().ShowUI("UISurpriseShop");
        }));
    }));
}

void UISeaFloor::OnInfo() {
    UIProbabilityNoticePopup::Open(UIProbabilityNoticePopup::ProbabilityType::ShopRandomBox, BoxID());
}

void UISeaFloor::HideForHub() {
    // A screen that is hidden or already closing must not bring up the hub a second time.
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    if (!UIManager::Instance().IsClearing()) UIManager::Instance().ShowUI("UISurprise");
}
