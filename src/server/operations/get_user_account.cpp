#include <algorithm>

#include "common/account/calendars.h"
#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/account_operations.h"
#include "server/calendars.h"
#include "server/live_events.h"
#include "server/operation.h"

namespace {
// An older version brought a second bowl with the last size of the first one. What its own sizes have cost comes back.
void TakeBackTank(WebResponse::UserAccount& account) {
    constexpr int32_t BigTank = 5011002;
    const auto tank = std::ranges::find(account.userAquarium, BigTank, &ServerParameter::Aquarium::aquariumID);
    if (tank == account.userAquarium.end()) return;
    for (const DSAquarium_Setting& size : RowsOf<DSAquarium_Setting>(BigTank))
        if (size.Level < tank->level && size.RequiredItemID != 0)
            Inventory::Give(account, size.RequiredItemID, size.RequiredItemValue);
    account.userAquarium.erase(tank);
}

WebResponse::GetUserAccount GetUserAccount(Call& call, const WebRequest::GetUserAccount&) {
    FillAchievements(call.account);  // the tables may have grown
    OpenBoughtCalendars(call.account);
    TakeBackTank(call.account);
    // Once in each sign-in: a game that is open goes on with what it has.
    if (std::exchange(call.player.lastArrival, call.player.signIns) != call.player.signIns) {
        BeginSeason(call);
        SendWhatCalendarsOwe(call);
    }
    return {{}, call.account};
}
const Operation operation(GetUserAccount);
}  // namespace
