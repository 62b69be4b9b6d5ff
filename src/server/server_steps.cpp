/*
 * Holds the small steps from which operations are built: finding a resident, taking a price,
 * giving items and drawing packages. They change the account in the Call directly, and throw a
 * Refusal when the player lacks what is asked for. ContentsOf and DrawPackage only read the
 * tables, so their result still has to be granted.
 */
#include "server/server_steps.h"

#include <algorithm>

#include "common/account/inventory.h"
#include "common/find_in.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/tables/game_define.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"

// Refers into the account's list, so adding residents may leave the reference dangling.
ServerParameter::Character& ResidentOf(Call& call, std::string_view uid) {
    auto* resident = FindIn(call.account.userCharacter, uid, &ServerParameter::Character::uid);
    if (!resident) throw Refusal("The player has no such resident.");
    return *resident;
}

void TakeCost(Call& call, int32_t itemID, const BigInt& amount) {
    if (Inventory::Take(call.account, itemID, amount)) return;
    // Without a snapshot the server hasn't heard yet of what the game has earned last.
    if (call.hasCounts || !Inventory::IsCountedByGame(itemID)) throw Refusal("There is too little to pay for this.");
    // The game pays all of it, so that is what the next snapshot and the next sign-in have to know.
    call.countedByGame[itemID] += amount - Inventory::Count(call.account, itemID);
    // Only now, because the shortfall is worked out from what was held.
    Inventory::Set(call.account, itemID, 0);
}

void SpendPass(Call& call) { TakeCost(call, GameDefine::AdvertisementPassItemID(), 1); }

// Stops at 0, so a call without an open pass changes nothing.
void HonourPass(Call& call) { call.player.openPasses = std::max(call.player.openPasses - 1, 0); }

int32_t CurrencyID(std::string_view type) {
    for (const DSItem& item : TableDataManager::TableOf<DSItem>())
        if (GameUtil::IsSameWord(item.Type, type)) return item.Key();
    // Not a Refusal, since the tables are at fault and not the request.
    throw std::runtime_error("the tables have no " + std::string(type));
}

void CreditAdvertisement(Call& call) { Inventory::Give(call.account, CurrencyID("advertisement_point"), 1); }

void GrantItems(Call& call, const std::vector<ServerParameter::Item>& items) {
    for (const ServerParameter::Item& item : items)
        Inventory::Give(call.account, item.itemID, BigInt::FromText(item.count));
}

void WelcomeSpecial(WebResponse::UserAccount& account, const std::vector<ServerParameter::Item>& given, DateTime now) {
    const auto& visitors = TableDataManager::TableOf<DSSpecial>();
    const auto first = std::ranges::find_if(given, [&](const auto& item) { return visitors.Find(item.itemID); });
    if (first == given.end()) return;
    const DSSpecial& visitor = *visitors.Find(first->itemID);
    auto& specials = account.userSpecial;
    // Drops an earlier visit of the same visitor, so that each is listed once and the time starts
    // anew.
    std::erase_if(specials, [&](const auto& each) { return each.specialID == visitor.Key(); });
    // ExpiredValue is in minutes: 90 from 10:00 lasts until 11:30. A visitor that doesn't expire
    // gets a default DateTime.
    const DateTime leaves = visitor.UseExpired == 1 ? now.AddMinutes(visitor.ExpiredValue) : DateTime();
    specials.push_back({visitor.Key(), leaves.ToText(), DateTime::Min().ToText()});
}

void GrantPackage(Call& call, int32_t packageID) { Inventory::GivePackage(call.account, packageID); }

std::vector<ServerParameter::Item> ContentsOf(int32_t packageID) {
    std::vector<ServerParameter::Item> items;
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID))
        items.push_back({content.ItemID, content.Count});
    return items;
}

int32_t DrawPackage(std::string_view group) {
    LotteryLogic::Weights<int32_t> packages;
    for (const DSRandomrewards& reward : RowsOf<DSRandomrewards>(group))
        packages.emplace_back(reward.PackageID, reward.Weight);
    // Stays 0 unless Choice writes a package into it.
    int32_t packageID = 0;
    LotteryLogic::Choice(packages, packageID);
    return packageID;
}
