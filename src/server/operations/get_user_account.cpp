#include "common/account/calendars.h"
#include "common/account/quests.h"
#include "common/wire/account_operations.h"
#include "server/calendars.h"
#include "server/live_events.h"
#include "server/operation.h"

namespace {
WebResponse::GetUserAccount GetUserAccount(Call& call, const WebRequest::GetUserAccount&) {
    FillAchievements(call.account);  // the tables may have grown
    OpenBoughtCalendars(call.account);
    // Once in each sign-in: a game that is open goes on with what it has.
    if (std::exchange(call.player.lastArrival, call.player.signIns) != call.player.signIns) {
        BeginSeason(call);
        SendWhatCalendarsOwe(call);
    }
    return {{}, call.account};
}
const Operation operation(GetUserAccount);
}  // namespace
