/*
 * Sells a product for anything but money. The day is begun first, then CheckSale looks at the
 * dates and counts, Pay checks the way of payment and takes what is due, and Deliver hands over
 * the goods. The helpers report failure by throwing a Refusal, so nothing is delivered unless the
 * ones before it have returned.
 */
#include "common/game_util.h"
#include "common/purchase_rule.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/shop_operations.h"
#include "server/live_events.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
using Payment = PurchasePaymentType;

// The live events have a product each that is sold so often a day. Their days begin with Services.
bool IsSoldOutToday(const Call& call, int32_t productID, int32_t bought) {
    // Compares the product with an ID that the event settings hold under this name.
    const auto is = [=](const char* name) { return productID == GameSetting::EventInt(name); };
    if (is("SurpriseShopDailyProductID"))
        return call.player.surpriseShop.count >= GameSetting::EventInt("SurpriseShopDailyRepeatPurchasesCount");
    // Only purchases beyond the count kept in looting go against the limit: with 12 bought and 10
    // kept there, 2 are counted.
    return is("LootingShopDailyProductID") && bought - call.player.looting.watchingAdvertisementCount >=
                                                  GameSetting::EventInt("LootingShopDailyRepeatAdvertisementCount");
}

void CheckSale(const Call& call, const DSProducts& product) {
    const auto* record = FindRecord(call.account, product.Key());
    // A product that was never bought has no last date, which is passed on as nullopt and not as
    // some early date.
    const auto last = record ? std::optional(DateTime::FromText(record->lastPurchase)) : std::nullopt;
    if (!IsForSale(product, last, call.account.dailyGiftRepeatPurchasesCount, call.now))
        throw Refusal("This isn't for sale now.");
    if (IsSoldOutToday(call, product.Key(), record ? record->count : 0)) throw Refusal("This is sold out for today.");
}

void Demand(bool fits) {
    if (!fits) throw Refusal("This can't be paid that way.");
}

void Pay(Call& call, const DSProducts& product, Payment payment) {
    const auto isPaidWith = [&](std::string_view type) { return GameUtil::IsSameWord(product.PaymentType, type); };
    // Only these two are refused here when the event that sells the product is over.
    const bool paysNow = payment == Payment::Stone || payment == Payment::AdvertisementPass;
    if (paysNow && IsOver(EventThatSells(product.Key()), call.now)) throw Refusal("This event is over.");
    switch (payment) {
    case Payment::IAP:  // which has an operation of its own
        return Demand(false);
    case Payment::Stone:
        Demand(isPaidWith("stone"));
        return TakeCost(call, CurrencyID("stone"), BigInt::FromText(product.PaymentValue));
    case Payment::AdvertisementPass:
        Demand(isPaidWith("advertisement"));
        SpendPass(call);
        return CreditAdvertisement(call);
    case Payment::Advertisement:  // reported by itself; the first gift of a day comes without one
        // Nothing is taken or credited here, only the kind of product is checked.
        return Demand(isPaidWith("advertisement"));
    case Payment::Substitute:
        // Both fields must be set, or a product without a substitute could be had for nothing.
        Demand(product.SubstituteItemID != 0 && product.SubstituteItemValue != 0);
        return TakeCost(call, product.SubstituteItemID, product.SubstituteItemValue);
    case Payment::Bought:
        // Takes nothing either, but asks for an earlier payment with money, which PurchaseKit
        // notes in the account.
        Demand(isPaidWith("bought") && call.account.hasPaidMoney);
    }
}

// Sells something for what the game itself has: everything but money.
WebResponse::Purchase Purchase(Call& call, const WebRequest::Purchase& request) {
    BeginDay(call);
    const DSProducts& product = ProductIn(call);
    CheckSale(call, product);
    Pay(call, product, GameUtil::EnumOf(request.PaymentType, Payment::IAP));
    return ReplyTo(call, request, Deliver(call, product, {request.RegenPerGold, request.RegenPerHeart}));
}
const Operation operation(Purchase);
}  // namespace
