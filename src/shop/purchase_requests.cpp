/*
 * Sends purchases to the server and takes its reply over into the game's state. Purchase is for
 * shop payments and PurchaseKit for receipts of the store, and both end in TakeOver. That one
 * depends on its order: what compares with the time before the purchase is read before the
 * inventory and the records are replaced, and the callback comes after both.
 */
#include "shop/purchase_requests.h"

#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/shop_operations.h"
#include "core/changes.h"
#include "economy/achievements_manager.h"
#include "economy/server_steps.h"
#include "economy/services_requests.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/new_request.h"
#include "player/purchase_record.h"
#include "shop/special_arrival.h"
#include "ui/ui_manager.h"

namespace {
// The request carries the units of the regeneration rates for gold and heart, both without buffs.
template<class T> T NewPurchase(int32_t productID) {
    T request = NewRequest<T>(productID);
    request.RegenPerGold = GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerGoldNotContainBuff());
    request.RegenPerHeart = GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerHeartNotContainBuff());
    return request;
}

// Asked before the records know of this purchase.
void ReportFirst(PurchasePaymentType payment, int32_t productID) {
    AnalyticsMananger& analytics = AnalyticsMananger::Instance();
    if (payment == PurchasePaymentType::Stone && PurchaseRecord::CheckFirstPurchaseComplete("stone"))
        analytics.AdjustEvent("firstshoppurchasecomplete");
    // From here on only for real money. A first purchase that is also a first package reports both
    // events.
    if (payment != PurchasePaymentType::IAP) return;
    if (PurchaseRecord::CheckFirstPurchaseComplete("iap")) analytics.AdjustEvent("firstpurchasecomplete");
    const auto* product = TableDataManager::GetData<DSProducts>(productID);
    if (product && GameUtil::IsSameWord(product->ProductType, "package") &&
        PurchaseRecord::CheckFirstPackagePurchaseComplete())
        analytics.AdjustEvent("firstpackagepurchasecomplete");
}

// told is what the request said of the items that the game counts itself.
void TakeOver(const WebResponse::Purchase& reply, int32_t productID, PurchasePaymentType payment,
              const WebRequestAPI::Items& told, const WebRequestAPI::OnPurchased& callback) {
    // The records don't hold this purchase yet, hence the 1: after two gifts today this gives 3.
    if (productID == GameSetting::Int("DailyGiftProductID"))
        UserData::DailyGiftRepeatPurchasesCount = PurchaseRecord::DailyGiftsToday() + 1;
    // Has to be read before Replace brings in the new counts, or the callback would get the same
    // numbers twice.
    const WebRequestAPI::Items previous = CountsBefore(reply.given);
    UserData::UserInventory->Replace(reply.userInventory, told);
    for (const ServerParameter::Item& item : reply.given) UserData::UserInventory->SetNew(item.itemID);
    ReportFirst(payment, productID);
    UserData::RefreshInventory();
    // Kept for comparison with the count after Load: 2 before and 3 after is a new purchase, 2 and
    // 2 is not.
    const int32_t bought = PurchaseRecord::PurchaseCount(productID);
    PurchaseRecord::Load(reply.userPurchaseRecord);
    const bool isNew = PurchaseRecord::PurchaseCount(productID) > bought;  // and not a receipt that was honoured before
    GameEvent::Load(reply.userSurpriseShop);

    // Inventory, records and surprise shop are up to date by now, so the callback may read them.
    callback(previous, reply.given);
    Changes::Note(Change::Shop);
    UIManager& screens = UIManager::Instance();
    screens.Hide("UITastingSpoonPopup");
    screens.Hide("UICharacterBookMarkPopup");
    // The callback has run for a repeated receipt too, but it must not count for the pet
    // collection or welcome a visitor again.
    if (!isNew) return;
    for (const ServerParameter::Item& item : reply.given)
        if (TableDataManager::HasData<DSAquarium_Pet>(item.itemID))
            AchievementsManager::Instance().Event(AchievementsData::AchievementsType::AquaPetCollection);
    WelcomeSpecial(reply.given);
}
}  // namespace

WebTask WebRequestAPI::Purchase(int32_t productID, PurchasePaymentType paymentType, OnPurchased callback) {
    // Nothing is sent in this case, and the callback never runs.
    if (GameEvent::IsSoldOutToday(productID))
        return WebTask::Refused(fmt::format("already purchase product[{}]", productID));
    auto request = NewPurchase<WebRequest::Purchase>(productID);
    // The server gets the payment as a word in small letters, such as "stone".
    request.PaymentType = GameUtil::ToLower(TypeOf<PurchasePaymentType>().EnumName(static_cast<int64_t>(paymentType)));
    return WebRequestManager::Instance().Request(request,
                                                 [=, told = request.items](const WebResponse::Purchase& reply) {
                                                     TakeOver(reply, productID, paymentType, told, callback);
                                                 });
}

// Never refused here: it is paid.
WebTask WebRequestAPI::PurchaseKit(int32_t productID, const std::string& purchase_bypass_info, OnPurchased callback) {
    auto request = NewPurchase<WebRequest::PurchaseKit>(productID);
    request.purchase_bypass_info = purchase_bypass_info;
    return WebRequestManager::Instance().RequestAside(
        request, [=, told = request.items](const WebResponse::Purchase& reply) {
            // Comes first, because it loads the records that are asked about the season pass
            // below.
            TakeOver(reply, productID, PurchasePaymentType::IAP, told, callback);
            // That of a season that is over has brought a letter.
            if (productID == GameSetting::EventInt("SeasonPassProductID") && !PurchaseRecord::Has(productID))
                RefreshServices({});
        });
}
