/*
 * Holds what the player has bought, by product id, and works out from it what is for sale now and
 * which first purchases are still open. Load replaces the records as a whole. The checks on
 * payment then look up the product row for each record and pass over one whose row is gone. Daily
 * limits are judged by the current time, so an answer can change without a new Load.
 */
#include "player/purchase_record.h"

#include "common/game_util.h"
#include "common/purchase_rule.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/server_parameter.h"
#include "data/signed_in.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"

OrderedMap<int32_t, PurchaseRecord::PurchaseRecordData> PurchaseRecord::Data = OfPlayer(Data);
bool PurchaseRecord::HasPaidMoney = OfPlayer(HasPaidMoney);

namespace {
bool IsPaidWith(const DSProducts& product, std::string_view payment) {
    return GameUtil::IsSameWord(product.PaymentType, payment);
}
}  // namespace

int32_t UserData::DailyGiftRepeatPurchasesCount = OfPlayer(DailyGiftRepeatPurchasesCount);

void PurchaseRecord::Load(const std::vector<ServerParameter::PurchaseRecord>& records) {
    Clear();
    for (const ServerParameter::PurchaseRecord& record : records)
        Data.Set(record.productId, {record.productId, record.count, DateTime::FromText(record.lastPurchase)});
}

int32_t PurchaseRecord::PurchaseCount(int32_t productID) {
    const PurchaseRecordData* record = Data.Find(productID);
    return record ? record->Count : 0;
}

// A product without a row is not for sale. The missing record of one that was never bought is
// passed on as nullopt, not as some early date.
bool PurchaseRecord::AvailablePurchase(int32_t productID) {
    const DSProducts* product = TableDataManager::GetData<DSProducts>(productID);
    if (!product) return false;
    const PurchaseRecordData* record = Data.Find(productID);
    return IsForSale(*product, record ? std::optional(record->LastPurchase) : std::nullopt, DailyGiftsToday(), Now());
}

// The counter belongs to the day of the last gift. Once a reset has come since then, 0 is
// returned, though the counter itself stays: 3 gifts from yesterday count as 0 today.
int32_t PurchaseRecord::DailyGiftsToday() {
    const PurchaseRecordData* gift = Data.Find(GameSetting::Int("DailyGiftProductID"));
    return gift && !UserData::DailyContentsResetCheck(gift->LastPurchase) ? UserData::DailyGiftRepeatPurchasesCount : 0;
}

bool PurchaseRecord::CheckFirstPurchaseComplete(std::string_view payment) {
    if (HasPaidMoney && GameUtil::IsSameWord(payment, "iap")) return false;
    return !HasAny([payment](const DSProducts& product) { return IsPaidWith(product, payment); });
}

bool PurchaseRecord::CheckFirstPackagePurchaseComplete() {
    return !HasAny([](const DSProducts& product) {
        return IsPaidWith(product, "iap") && GameUtil::IsSameWord(product.ProductType, "package");
    });
}

// Only the calendar day of the latest "iap" purchase matters: one at 23:59 yesterday no longer
// counts at 00:01.
bool PurchaseRecord::CheckPU() {
    const DateTime today = Now().Midnight();
    DateTime last;
    for (const auto& [productID, record] : Data) {
        const DSProducts* product = RowOf<DSProducts>(productID);
        if (product && IsPaidWith(*product, "iap")) last = std::max(last, record.LastPurchase);
    }
    return last.Midnight() != today;
}

template<class Predicate> bool PurchaseRecord::HasAny(Predicate isWanted) {
    return std::ranges::any_of(Data, [&](const auto& record) {
        const DSProducts* product = RowOf<DSProducts>(record.first);
        return product && isWanted(*product);
    });
}
