/*
 * Keeps the items that the game counts itself as its last snapshot plus the changes since, and
 * returns passes that were spent for nothing. NoteChanges records how the counts differ from
 * earlier ones, and TakeCounts lays those records that the game hasn't seen on a new snapshot.
 */
#include "server/player.h"

#include "common/account/inventory.h"
#include "common/tables/game_define.h"
#include "server/server_steps.h"

bool Player::ReturnPass() {
    if (!Inventory::Take(account, CurrencyID("advertisement_point"), 1)) return false;
    Inventory::Give(account, GameDefine::AdvertisementPassItemID(), 1);
    return true;
}

void Player::ReturnOpenPasses() {
    // The counter reaches 0 even if a pass can't be returned.
    for (; openPasses > 0; --openPasses) ReturnPass();
}

void Player::TakeCounts(const RequestMark& mark, const std::vector<ServerParameter::Item>& items) {
    lastSnapshot = mark.number;
    // Before the sums, or a change that the snapshot already includes would count twice.
    std::erase_if(changes, [&](const CountChange& change) { return mark.HasSeen(change.mark); });
    for (const ServerParameter::Item& item : items) {
        BigInt count;
        if (!Inventory::IsCountedByGame(item.itemID) || !BigInt::Parse(item.count, count) || count < 0) continue;
        // A snapshot of 100 with unseen changes of 20 and -50 becomes 70. A sum below zero is
        // stored as 0.
        for (const CountChange& change : changes)
            if (change.itemID == item.itemID) count += BigInt::FromText(change.count);
        Inventory::Set(account, item.itemID, std::max(count, BigInt()));
    }
}

void Player::NoteChanges(int64_t mark, const std::map<int32_t, BigInt>& before) {
    for (const auto& [id, count] : Inventory::CountedByGame(account)) {
        const auto known = before.find(id);
        const BigInt change = known == before.end() ? count : count - known->second;
        if (change != 0) changes.push_back({mark, id, change.ToString()});
    }
}
