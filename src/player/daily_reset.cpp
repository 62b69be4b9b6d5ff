/*
 * Answers when the next game day begins by shifting the synchronised clock before looking for
 * midnight.
 */
#include "player/daily_reset.h"

#include "net/server_sync_time.h"

DateTime UserData::DailyContentsResetDate(int32_t offset) { return Now().AddMinutes(offset).AddDays(1).Midnight(); }

int32_t UserData::DailyContentsResetTotalSeconds(int32_t offset) {
    // The reset date is on the shifted clock, so now must be shifted too: at 23:30 with an offset
    // of 60 it is 0:30, and 84600 seconds remain.
    const DateTime shifted = Now().AddMinutes(offset);
    return static_cast<int32_t>(DailyContentsResetDate(offset).SecondsSince(shifted));
}

bool UserData::DailyContentsResetCheck(DateTime date) { return DailyContentsResetCheck(GameDayOffset(), date); }
bool UserData::DailyContentsResetCheck(int32_t offset, DateTime date) { return IsAnotherGameDay(date, Now(), offset); }
