/*
 * Works out what a product brings, gives it to the player and builds the reply. ProductIn finds
 * the product; Deliver lets GoodsOf collect the goods by the product's type, grants them and notes
 * the purchase; ReplyTo packs up the state afterwards. BeginDay has to run before Deliver, which
 * overwrites the time that BeginDay compares. For items that the game counts itself, InventoryFor
 * merges the server's changes into the game's numbers.
 */
#include "server/selling.h"

#include <algorithm>
#include <stdexcept>

#include "common/account/inventory.h"
#include "common/find_in.h"
#include "common/game_day.h"
#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/shop_operations.h"
#include "server/server_steps.h"

namespace {
using Items = std::vector<ServerParameter::Item>;

void AddPackage(Items& goods, int32_t packageID) {
    std::ranges::move(ContentsOf(packageID), std::back_inserter(goods));
}

void AddMoney(Items& goods, const DSProducts_Gamemoney& money, bool isFirst) {
    goods.push_back({money.ItemID, std::to_string(money.ItemValue)});
    if (isFirst && money.FirstPurchaseItemID != 0)
        goods.push_back({money.FirstPurchaseItemID, std::to_string(money.FirstPurchaseItemValue)});
}

// Of gold and hearts it holds what the player makes in so many seconds.
void AddTicket(Items& goods, const DSProducts_Ticket& ticket, const RegenRates& rates) {
    const DSItem* item = TableDataManager::GetData<DSItem>(ticket.ItemID);
    // For gold and hearts this is a number of seconds: 3600 at a rate of 5 brings 18000. For any
    // other item it is the count itself.
    BigInt count = ticket.ItemValue;
    if (item && GameUtil::IsSameWord(item->Type, "gold")) count *= ReadRate(rates.gold);
    if (item && GameUtil::IsSameWord(item->Type, "heart")) count *= ReadRate(rates.heart);
    goods.push_back({ticket.ItemID, count.ToString()});
}

void AddDraws(Items& goods, const DSProducts_Randombox& box) {
    for (int32_t draw = 0; draw < box.Repeat; ++draw) AddPackage(goods, DrawPackage(box.RandomRewardType));
}

Items GoodsOf(const DSProducts& product, bool isFirst, const RegenRates& rates) {
    Items goods;
    const int32_t id = product.Key();
    if (GameUtil::IsSameWord(product.ProductType, "gamemoney")) {
        // Without a row in the table of its type a product brings nothing, here and in the
        // branches below.
        if (const auto* money = TableDataManager::GetData<DSProducts_Gamemoney>(id)) AddMoney(goods, *money, isFirst);
    } else if (GameUtil::IsSameWord(product.ProductType, "ticket")) {
        if (const auto* ticket = TableDataManager::GetData<DSProducts_Ticket>(id)) AddTicket(goods, *ticket, rates);
    } else if (GameUtil::IsSameWord(product.ProductType, "randombox")) {
        if (const auto* box = TableDataManager::GetData<DSProducts_Randombox>(id)) AddDraws(goods, *box);
    } else {
        // Any other type finds its goods in the package that has the product's own ID.
        AddPackage(goods, id);
    }
    return goods;
}
}  // namespace

BigInt ReadRate(const std::string& text) {
    try {
        // The text comes with the request, so one that can't be parsed ends in a refusal.
        return GameUtil::BigInteger::UnitToValue(text);
    } catch (const std::invalid_argument&) {
        throw Refusal("The request can't be read: " + text);
    }
}

const ServerParameter::PurchaseRecord* FindRecord(const WebResponse::UserAccount& account, int32_t productID) {
    return FindIn(account.userPurchaseRecord, productID, &ServerParameter::PurchaseRecord::productId);
}

void BeginDay(Call& call) {
    const auto* gift = FindRecord(call.account, GameSetting::Int("DailyGiftProductID"));
    // A gift that was never taken counts as a new day, too. Later on the same game day the counter
    // stays as it is.
    if (!gift || IsAnotherGameDay(DateTime::FromText(gift->lastPurchase), call.now))
        call.account.dailyGiftRepeatPurchasesCount = 0;
}

const DSProducts& ProductIn(const Call& call) {
    const auto* product = RowOf<DSProducts>(call.Number(1));
    if (!product) throw Refusal("There is no such product.");
    return *product;
}

std::vector<ServerParameter::Item> Deliver(Call& call, const DSProducts& product, const RegenRates& rates) {
    const int32_t id = product.Key();
    const std::string now = call.now.ToText();
    auto& records = call.account.userPurchaseRecord;
    auto* record = FindIn(records, id, &ServerParameter::PurchaseRecord::productId);
    // Settled before the record is added below, since the extra item of a first purchase depends
    // on it.
    const bool isFirst = !record;
    // May refuse an unreadable rate, so it runs before anything is given or noted.
    Items goods = GoodsOf(product, isFirst, rates);
    GrantItems(call, goods);
    WelcomeSpecial(call.account, goods, call.now);

    // Adding may move the records in memory, so the pointer is taken from the new entry.
    if (isFirst) record = &records.emplace_back(ServerParameter::PurchaseRecord{.productId = id});
    ++record->count;
    record->lastPurchase = now;
    if (id == GameSetting::Int("DailyGiftProductID")) ++call.account.dailyGiftRepeatPurchasesCount;
    if (id == GameSetting::EventInt("SurpriseShopDailyProductID")) {
        ++call.player.surpriseShop.count;
        call.player.surpriseShop.lastPurchase = now;
    }
    return goods;
}

std::vector<ServerParameter::Item> InventoryFor(const Call& call, const WebRequest::SyncData& request) {
    // A copy, so the account keeps the server's own counts.
    std::vector<ServerParameter::Item> inventory = call.account.userInventory;
    for (ServerParameter::Item& item : inventory) {
        if (!Inventory::IsCountedByGame(item.itemID)) continue;
        const auto* told = FindIn(request.items, item.itemID, &ServerParameter::Item::itemID);
        const auto before = call.countedByGame.find(item.itemID);
        BigInt count = BigInt::FromText(item.count);
        // What remains is the change since the request began, and the told count is added to it:
        // 100 before, 150 now and 130 told make 180. A payment gives a negative change in the same
        // way.
        if (before != call.countedByGame.end()) count -= before->second;
        if (told) count += BigInt::FromText(told->count);
        item.count = count.ToString();
    }
    return inventory;
}

WebResponse::Purchase ReplyTo(const Call& call, const WebRequest::SyncData& request,
                              std::vector<ServerParameter::Item> given) {
    WebResponse::Purchase reply;
    reply.userInventory = InventoryFor(call, request);
    reply.given = std::move(given);
    reply.userPurchaseRecord = call.account.userPurchaseRecord;
    reply.userSurpriseShop = call.player.surpriseShop;
    return reply;
}
