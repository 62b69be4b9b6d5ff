/*
 * Decides from the product tables and settings what may be sold, and by which event. The three
 * checks are independent of each other and keep no state.
 */
#include "common/purchase_rule.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/kept_dates.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"

namespace {
// However the settings limit the daily gift, so many are free of any wait.
constexpr int32_t DailyGiftsWithoutWait = 2;
}  // namespace

// The end of sale goes before everything else. With a daily limit of 5, gifts 0 and 1 pass at
// once, 2 to 4 fall through to the cool-down below, and from 5 on it is refused.
bool IsForSale(const DSProducts& product, std::optional<DateTime> lastPurchase, int32_t dailyGifts, DateTime now) {
    if (DateTime::FromText(product.EndOfSale, DateTime::Max()) < now) return false;
    if (product.Key() == GameSetting::Int("DailyGiftProductID")) {
        if (dailyGifts < DailyGiftsWithoutWait) return true;
        if (dailyGifts >= GameSetting::Int("DailyGiftRepeatPurchasesCount")) return false;
    }
    if (!lastPurchase) return true;
    const int32_t coolDown = product.RepeatPurchasesCoolDown;  // minutes
    // Without RepeatPurchases one purchase is the last. HasEnded takes the length in seconds,
    // hence the 60.
    return product.RepeatPurchases != 0 &&
           (coolDown == 0 || HasEnded(lastPurchase->AddMinutes(coolDown), coolDown * 60, now));
}

std::string_view EventThatSells(int32_t productID) {
    static constexpr std::pair<const char*, std::string_view> Products[] = {
        {"SeasonPassProductID", "seasonpass"},
        {"SurpriseShopDailyProductID", "surpriseshop"},
        {"SurpriseShopRandomBoxProductID", "surpriseshop"},
        {"LootingShopDailyProductID", "looting"},
    };
    // The settings are read anew at each call, so the answer follows the event's current products.
    for (const auto& [name, event] : Products)
        if (productID == GameSetting::EventInt(name)) return event;
    return {};
}

bool IsOwnedOnce(int32_t itemID) {
    static constexpr std::string_view Types[] = {"mood", "whale_color", "character_color", "character_animation"};
    const DSItem* item = RowOf<DSItem>(itemID);
    // An item without a row is not owned once.
    return item && std::ranges::any_of(Types, [item](auto type) { return GameUtil::IsSameWord(item->Type, type); });
}
