/*
 * Gives the present of a special visitor when HasSpecialGift allows it, and notes the time in the
 * visitor's record. The visitor's Function decides what it is: gold or hearts for some minutes at
 * the player's rate, or else a plain count of stones. The reply brings the present, the inventory
 * and the visitors.
 */
#include <algorithm>

#include "common/find_in.h"
#include "common/game_util.h"
#include "common/special_gift.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/present_operations.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
// Moonstones, or what so many minutes of the player's own work bring.
ServerParameter::Item GiftOf(const DSSpecial& visitor, const WebRequest::SpecialRewardGet& request) {
    const BigInt value = TableDataManager::GetData<DSSpecial_Setting>(visitor.Function)->Value;
    // Value is in minutes and the rate per second, hence the 60: a Value of 30 at a rate of 5
    // gives 30 * 60 * 5 = 9000.
    const auto work = [&](const std::string& rate) { return (value * 60 * ReadRate(rate)).ToString(); };
    if (GameUtil::IsSameWord(visitor.Function, "luxury")) return {CurrencyID("gold"), work(request.RegenPerGold)};
    if (GameUtil::IsSameWord(visitor.Function, "lovely")) return {CurrencyID("heart"), work(request.RegenPerHeart)};
    return {CurrencyID("stone"), value.ToString()};
}

// Takes what a special visitor has brought.
WebResponse::SpecialRewardGet SpecialRewardGet(Call& call, const WebRequest::SpecialRewardGet& request) {
    auto& visitors = call.account.userSpecial;
    auto* record = FindIn(visitors, request.SpecialID, &ServerParameter::Special::specialID);
    const auto* visitor = RowOf<DSSpecial>(request.SpecialID);
    if (!record || !visitor) throw Refusal("The player has no such visitor.");
    if (!HasSpecialGift(*visitor, DateTime::FromText(record->lastRewardDate), DateTime::FromText(record->expiredDate),
                        call.now))
        throw Refusal("This visitor has nothing to give yet.");
    // HasSpecialGift gets this date with the next request, so it has to be set whenever a present
    // is given.
    record->lastRewardDate = call.now.ToText();

    WebResponse::SpecialRewardGet reply;
    reply.given = {GiftOf(*visitor, request)};
    GrantItems(call, reply.given);
    // Filled after the grant, so that it can include the present.
    reply.userInventory = InventoryFor(call, request);
    reply.userSpecial = visitors;
    return reply;
}
const Operation operation(SpecialRewardGet);
}  // namespace
