/*
 * Replaces each date that IsBeforeGame finds too early with the present one, across the account,
 * its purchases, visitors and letters, and leaves the others alone.
 */
#include "server/first_right_day.h"

#include "common/kept_dates.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/letters.h"
#include "server/player.h"

void CountFromFirstRightDay(Player& player, DateTime now) {
    if (IsBeforeGame(now) || !player.HasAccount()) return;
    const auto setRight = [now](std::string& date) {
        if (IsBeforeGame(DateTime::FromText(date))) date = now.ToText();
    };
    setRight(player.account.regDate);
    for (ServerParameter::PurchaseRecord& record : player.account.userPurchaseRecord) setRight(record.lastPurchase);
    for (ServerParameter::Special& visitor : player.account.userSpecial) {
        const auto* row = RowOf<DSSpecial>(visitor.specialID);
        // What is kept is the day of leaving, so the arrival is that less ExpiredValue minutes:
        // with 60, who leaves at 10:00 came at 09:00. If that was too early, the stay starts anew.
        const DateTime leaves = DateTime::FromText(visitor.expiredDate);
        if (row && row->UseExpired == 1 && IsBeforeGame(leaves.AddMinutes(-row->ExpiredValue)))
            visitor.expiredDate = now.AddMinutes(row->ExpiredValue).ToText();
    }
    for (ServerParameter::Mail& letter : player.letters)
        if (IsBeforeGame(DateTime::FromText(letter.sent))) Redate(letter, now);
}
