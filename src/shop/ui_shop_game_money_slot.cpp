/*
 * Draws one product that gives moonstones and starts its purchase. Redraw chooses what to show by
 * the way of paying, with a branch of its own for the daily gift. That branch compares the count
 * kept in UserData with today's count in PurchaseRecord. If they differ, CompleteTimer brings them
 * into line and refreshes the shop before anything can be taken.
 */
#include "shop/ui_shop_game_money_slot.h"

#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/next_day.h"
#include "hud/time_text.h"
#include "hud/todays_events.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIShopGameMoneySlot);

namespace {
constexpr int IconCount = 10;

// Reaching the limit is enough: with a limit of 5, four gifts leave one more and five leave none.
bool IsUsedUp() { return PurchaseRecord::DailyGiftsToday() >= GameSetting::Int("DailyGiftRepeatPurchasesCount"); }
}  // namespace

void UIShopGameMoneySlot::OnCreate() {
    UIShopProductSlot::OnCreate();
    Offers<&UIShopGameMoneySlot::OnPurchase>("Btn_Purchase");
    Offers<&UIShopGameMoneySlot::OnAdvertisement>("Btn_Advertisement");
    Offers<&UIShopGameMoneySlot::OnAdvertisementPass>("Btn_AdvertisementPass");
    Offers<&UIShopGameMoneySlot::OnDailyGift>("Btn_DailyGift");
}

bool UIShopGameMoneySlot::IsDailyGift() const { return m_productID == GameSetting::Int("DailyGiftProductID"); }

void UIShopGameMoneySlot::Redraw() {
    const auto* money = TableDataManager::GetData<DSProducts_Gamemoney>(m_productID);
    if (!money) return;
    SetText("ItemName", GameUtil::InThousands(money->ItemValue));
    // Not every template of this slot has these parts, so each is looked for before it is filled.
    if (m_textList.HasComponent("TitleText")) SetText("TitleText", Localization::GetText(money->Text_));
    if (m_imageList.HasComponent("Bonus"))
        SetActive("Bonus", money->FirstPurchaseItemID != 0 && !PurchaseRecord::Has(m_productID));
    if (m_textList.HasComponent("FirstPurchaseValue"))
        SetText("FirstPurchaseValue", GameUtil::InThousands(money->FirstPurchaseItemValue));
    if (Offer().IsPaidWith("iap")) return Offer().ShowPrice(*this);
    if (!Offer().IsPaidWith("advertisement")) return;
    // OnPurchase pays only for "iap" products, so the button rests here. WaitForMidnight wakes it
    // again.
    GetButton("Btn_Purchase")->SetInteractable(false);
    if (IsDailyGift()) return ShowDailyGift();
    Offer().ShowFilm(*this);
    ShowWait();
}

// Of a new day the server has to hear before anything is taken: the first gift is free again.
bool UIShopGameMoneySlot::BeginsDay() {
    // With 3 remembered and 0 counted today, this starts the update and returns true, and the
    // caller must then stop. Equal counts return false.
    if (!IsDailyGift() || UserData::DailyGiftRepeatPurchasesCount == PurchaseRecord::DailyGiftsToday()) return false;
    CompleteTimer();
    return true;
}

void UIShopGameMoneySlot::ShowDailyGift() {
    if (BeginsDay()) return;
    const int32_t taken = PurchaseRecord::DailyGiftsToday();
    SetText("LimitText", fmt::format("{} / {}", taken, GameSetting::Int("DailyGiftRepeatPurchasesCount")));
    GetButton("Btn_DailyGift")->Owner()->SetActive(taken == 0);
    SetActive("Completed", IsUsedUp());
    Offer().ShowFilm(*this);
    // Has to follow ShowFilm, which may turn these buttons on. While nothing has been taken, only
    // the free gift is offered.
    if (taken == 0)
        for (const char* button : {"Btn_Advertisement", "Btn_AdvertisementPass"})
            GetButton(button)->Owner()->SetActive(false);
    ShowWait();
    if (IsUsedUp()) WaitForMidnight();
}

void UIShopGameMoneySlot::WaitForMidnight() {
    GetButton("Btn_Purchase")->SetInteractable(true);  // to say that it was all
    m_textList["RemainText"]->Owner()->SetActive(true);
    CountToNextDay(
        *m_timer, [this](float remain) { SetText("RemainText", TimeText(remain)); }, [this] { CompleteTimer(); });
}

// The day is over: the server counts anew.
void UIShopGameMoneySlot::CompleteTimer() {
    WithTodaysEvents([] {
        // Copied before the refresh; otherwise BeginsDay would find the same difference again and
        // start another update. Nothing of the slot is captured, so it need not outlive the wait.
        UserData::DailyGiftRepeatPurchasesCount = PurchaseRecord::DailyGiftsToday();
        UIManager::Instance().Refresh<class UIShop>();
    });
}

void UIShopGameMoneySlot::OnPurchase() {
    if (Offer().IsPaidWith("iap"))
        Offer().Pay(Show());
    else if (IsDailyGift())
        GameNotificationManager::Toast(Text(Words::ThatWasAllForToday));
}

void UIShopGameMoneySlot::OnAdvertisement() {
    // Checked at the click as well, since the day may have changed after the slot was drawn. No
    // film is then started.
    if (!BeginsDay()) Offer().Watch(ShopOffer::Place::FreeStone, Show());
}

void UIShopGameMoneySlot::OnAdvertisementPass() {
    if (!BeginsDay()) Offer().Pay(PurchasePaymentType::AdvertisementPass, Show());
}

// Pays as for an advertisement but without Watch, so no film is asked for.
void UIShopGameMoneySlot::OnDailyGift() { Offer().Pay(PurchasePaymentType::Advertisement, Show()); }

// Shows what came, and then has it fly to its counter.
ShopOffer::OnPurchased UIShopGameMoneySlot::Show() const {
    // Tied to this slot because it reads the position of the thumbnail. Showing the goods needs
    // only the copied offer.
    const auto fly = WhileThere(this, [this] {
        MassiveCollectingItemUI::Action(UserData::UserInventory->StoneID(), GetImage("Thumbnail")->Owner()->Position(),
                                        IconCount);
    });
    return [offer = Offer(), fly](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given, fly); };
}
