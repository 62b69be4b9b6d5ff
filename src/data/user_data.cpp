/*
 * Reckons from the server's synchronised time when the day's contents begin anew, and gives the
 * regeneration rates as their unit form can show them.
 */
#include "data/user_data.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "net/server_sync_time.h"

// What needs no more than the clock and the rates. The rest of the state stands where its parts are known.

DateTime UserData::DailyContentsResetDate(int32_t offset) {
    // The offset shifts the clock before the day is cut. With 60, 23:30 counts as 00:30 of the
    // next day, so the midnight after that one is given, still on the shifted clock.
    return ServerSyncTime::Instance().GetSyncTime().AddMinutes(offset).AddDays(1).Midnight();
}

int32_t UserData::DailyContentsResetTotalSeconds(int32_t offset) {
    // Now has to be shifted like the reset date, or the difference would be off by the offset. In
    // the example above it is 23.5 hours, 84600 seconds.
    const DateTime shifted = ServerSyncTime::Instance().GetSyncTime().AddMinutes(offset);
    return static_cast<int32_t>(DailyContentsResetDate(offset).SecondsSince(shifted));
}

bool UserData::DailyContentsResetCheck(int32_t offset, DateTime date) {
    return IsAnotherGameDay(date, ServerSyncTime::Instance().GetSyncTime(), offset);
}

namespace {
// To the unit form and back, so that sums agree with the number on the screen.
BigInt AsShown(const BigInt& rate) { return GameUtil::BigInteger::UnitToValue(GameUtil::BigInteger::GetUnit(rate)); }
}  // namespace

BigInt UserData::NormalizedRegenPerGold() { return AsShown(RegenPerGold); }
BigInt UserData::NormalizedRegenPerHeart() { return AsShown(RegenPerHeart); }
BigInt UserData::NormalizedRegenPerGoldNotContainBuff() { return AsShown(RegenPerGoldNotContainBuff); }
BigInt UserData::NormalizedRegenPerHeartNotContainBuff() { return AsShown(RegenPerHeartNotContainBuff); }
