/*
 * Picks the rule by the visitor's Function: once a game day for those who leave, a cool-down for
 * those who stay.
 */
#include "common/special_gift.h"

#include <algorithm>

#include "common/game_day.h"
#include "common/game_util.h"
#include "common/kept_dates.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"

bool HasSpecialGift(const DSSpecial& visitor, DateTime lastGift, DateTime leaves, DateTime now) {
    const auto* setting = RowOf<DSSpecial_Setting>(visitor.Function);
    if (!setting) return false;
    const bool isLeaving = visitor.UseExpired == 1;
    if (GameUtil::IsSameWord(visitor.Function, "bling"))
        return isLeaving && setting->DailyContents == 1 && lastGift <= leaves &&
               IsAnotherGameDay(lastGift, std::min(now, leaves));
    if (!GameUtil::IsSameWord(visitor.Function, "lovely") && !GameUtil::IsSameWord(visitor.Function, "luxury"))
        return false;
    const DateTime ready = lastGift.AddMinutes(setting->CoolDown);
    // A cool-down of 0 brings nothing, and at the very moment of ready it is still too early.
    return !isLeaving && setting->CoolDown != 0 && ready != now && HasEnded(ready, setting->CoolDown * 60, now);
}
