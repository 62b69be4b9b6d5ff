#pragma once

#include <string>

#include "common/big_int.h"
#include "server/operation.h"

struct DSProducts;
namespace WebResponse {
struct Purchase;
}

// What all operations of the shop have in common.

// The first thing that a player does on a new day of the game begins it: the daily gifts are there again.
void BeginDay(Call& call);

// What the player has bought of a product; null for nothing yet.
const ServerParameter::PurchaseRecord* FindRecord(const WebResponse::UserAccount& account, int32_t productID);
// The product that the path names.
const DSProducts& ProductIn(const Call& call);

// The rates of the player's gold and hearts, as a request brings them.
struct RegenRates {
    std::string gold, heart;
};
BigInt ReadRate(const std::string& text);
// Gives what a product brings, for whatever it was paid with, and notes it. Answers each thing that came; several draws
// of a box are several things.
std::vector<ServerParameter::Item> Deliver(Call& call, const DSProducts& product, const RegenRates& rates);

// All that the player has after an operation that replaces what the game holds. request is what the game has told of
// the items that it counts itself: of these it gets back what it told, and what has come now. Whatever else the server
// has given has a reply of its own.
std::vector<ServerParameter::Item> InventoryFor(const Call& call, const WebRequest::SyncData& request);
WebResponse::Purchase ReplyTo(const Call& call, const WebRequest::SyncData& request,
                              std::vector<ServerParameter::Item> given);
