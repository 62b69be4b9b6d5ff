/*
 * Keeps a display of offers in the player's record and sells from it. A get draws a new display
 * when there is none or when its stamp lies on another game day, while a refresh takes its price
 * first and then draws at once. A purchase finds the offer by its position in the stored display,
 * pays, counts the purchase there and grants the contents of the package.
 */
#include <algorithm>
#include <set>

#include "common/account/inventory.h"
#include "common/game_day.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/rotation_offer.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/shop_operations.h"
#include "server/server_steps.h"

// The counter whose offers change every day, or for a price.

namespace {
using Offer = DSRotation_Shop_Setting;

bool IsOwned(const Call& call, const Offer& offer) {
    return IsOwnedForGood(offer, [&call](int32_t itemID) { return Inventory::Count(call.account, itemID); });
}

// Each place shows an offer of its group, and none is there twice. What the player owns for good comes up last.
WebResponse::RotationShopGet Draw(Call& call) {
    Player::Rotation& shop = call.player.rotationShop;
    // The old display goes together with its purchase counts, so a new draw starts each limit from
    // 0 again.
    shop = {call.now.ToText(), {}};
    std::set<const Offer*> drawn;
    for (const DSRotation_Shop& place : TableDataManager::TableOf<DSRotation_Shop>()) {
        LotteryLogic::Weights<const Offer*> left, owned;
        for (const Offer& offer : RowsOf<Offer>(place.Setting))
            if (!drawn.contains(&offer)) (IsOwned(call, offer) ? owned : left).emplace_back(&offer, offer.Weight);
        const Offer* offer = nullptr;
        // What is owned is drawn from only when the group has nothing else left. With two places
        // for a group of A, not owned, and B, owned, the first place gets A and the second B.
        if (!LotteryLogic::Choice(left.empty() ? owned : left, offer)) break;  // more places than offers
        drawn.insert(offer);
        shop.display.push_back({offer->Index, 0});
    }
    return {{}, shop.lastRotationTime, shop.display};
}

WebResponse::RotationShopGet RotationShopGet(Call& call, const WebRequest::RotationShopGet&) {
    const Player::Rotation& shop = call.player.rotationShop;
    if (shop.display.empty() || IsAnotherGameDay(DateTime::FromText(shop.lastRotationTime), call.now))
        return Draw(call);
    return {{}, shop.lastRotationTime, shop.display};
}
const Operation get(RotationShopGet);

WebResponse::RotationShopGet RotationShopRefresh(Call& call, const WebRequest::RotationShopRefresh&) {
    TakeCost(call, GameSetting::Int("RotationShopRefreshRequiredItemID"),
             GameSetting::Int("RotationShopRefreshRequiredCount"));
    return Draw(call);
}
const Operation refresh(RotationShopRefresh);

void Pay(Call& call, const Offer& offer) {
    if (!GameUtil::IsSameWord(offer.PaymentType, "advertisement"))
        return TakeCost(call, CurrencyID(offer.PaymentType), BigInt::FromText(offer.PaymentValue));
    // With a pass in the inventory one is spent first. The credit below follows either way.
    if (Inventory::Count(call.account, GameDefine::AdvertisementPassItemID()) > 0) SpendPass(call);
    CreditAdvertisement(call);
}

// The offers are those that the player sees, also when a new day has begun meanwhile.
WebResponse::RotationShopPurchase RotationShopPurchase(Call& call, const WebRequest::RotationShopPurchase& request) {
    Player::Rotation& shop = call.player.rotationShop;
    const Offer* offer = RotationOffer(shop.display, request.index);
    if (!offer) throw Refusal("This isn't for sale.");
    // A reference into the stored display, so that the increment below is kept.
    int32_t& bought = shop.display[static_cast<size_t>(request.index)].purchaseCount;
    if (bought >= offer->Limit) throw Refusal("This is sold out.");
    if (IsOwned(call, *offer)) throw Refusal("The player has this already.");
    // Paid before the count goes up and anything is given: if the payment is refused by a throw,
    // the offer stays as it was.
    Pay(call, *offer);
    ++bought;
    // Made after the increment, so that the display in the reply shows the new count.
    WebResponse::RotationShopPurchase reply{{}, shop.lastRotationTime, shop.display, ContentsOf(offer->PackageID)};
    GrantItems(call, reply.given);
    WelcomeSpecial(call.account, reply.given, call.now);
    return reply;
}
const Operation purchase(RotationShopPurchase);
}  // namespace
