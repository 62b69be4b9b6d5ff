#include "common/find_in.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/wire/shop_operations.h"
#include "common/wire/store_receipt.h"
#include "server/season.h"
#include "server/selling.h"

namespace {
// Gives what a store was paid for: always, also when its time is over, and once. Whoever comes again gets the first
// answer. For what another player has had there is nothing, but no refusal either: the store would ask for ever.
WebResponse::Purchase PurchaseKit(Call& call, const WebRequest::PurchaseKit& request) {
    const DSProducts& product = ProductIn(call);
    const auto receipt = StoreReceipt::Read(request.purchase_bypass_info);
    if (!receipt || !GameUtil::IsSameWord(product.PaymentType, "iap") || receipt->marketPid != product.PaymentValue)
        throw Refusal("This isn't the receipt of a payment.");

    BeginDay(call);
    auto& redeemed = call.player.redeemed;
    const auto* known = FindIn(redeemed, receipt->transaction, &Player::Redeemed::transaction);
    if (!known) {
        if (!call.claim(receipt->transaction)) return ReplyTo(call, request, {});
        auto given = Deliver(call, product, {request.RegenPerGold, request.RegenPerHeart});
        KeepPassInItsSeason(call, product.Key(), DateTime::FromText(receipt->paid, call.now));
        call.account.hasPaidMoney = true;
        known = &redeemed.emplace_back(receipt->transaction, std::move(given));
    }
    return ReplyTo(call, request, known->given);
}
const Operation operation(PurchaseKit);
}  // namespace
