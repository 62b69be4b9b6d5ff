#pragma once

#include <string_view>
#include <vector>

#include "common/date_time.h"
#include "common/ordered_map.h"
#include "common/purchase_rule.h"

struct DSProducts;
namespace ServerParameter {
struct PurchaseRecord;
}

// What the player has bought, as the server knows it, and what can be bought now.
class PurchaseRecord {
public:
    struct PurchaseRecordData {
        int32_t ProductId = 0;
        int32_t Count = 0;
        DateTime LastPurchase;
    };
    static OrderedMap<int32_t, PurchaseRecordData> Data;  // by product
    static bool HasPaidMoney;                             // as of the sign-in, for what has no record any more

    static void Load(const std::vector<ServerParameter::PurchaseRecord>& records);
    static void Clear() { Data.clear(); }

    static bool Has(int32_t productID) { return Data.Contains(productID); }
    static int32_t PurchaseCount(int32_t productID);
    static bool AvailablePurchase(int32_t productID);
    // How many daily gifts the player has had today: midnight comes without a word from the server.
    static int32_t DailyGiftsToday();

    // Whether nothing was ever paid this way ("iap", "stone"), and no package with money. Asked before the record of a
    // purchase is loaded, they tell that it is the first.
    static bool CheckFirstPurchaseComplete(std::string_view payment);
    static bool CheckFirstPackagePurchaseComplete();
    // Whether no money was spent today.
    static bool CheckPU();

private:
    template<class Predicate> static bool HasAny(Predicate isWanted);
};

namespace UserData {
extern int32_t DailyGiftRepeatPurchasesCount;
}
