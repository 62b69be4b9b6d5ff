/*
 * Sends the rotating shop's requests and brings the player's own data in line with the replies.
 * Nothing changes locally when a request is sent: the price is taken, the goods are added and the
 * display is loaded in the reply handlers. Each handler passes through Show, so the shop holds the
 * new offers before the caller's callback runs.
 */
#include "shop/rotation_shop_requests.h"

#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/wire/shop_operations.h"
#include "core/changes.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"
#include "player/new_request.h"
#include "player/rotation_shop.h"
#include "shop/special_arrival.h"

namespace {
template<class Reply> void Show(const Reply& reply) {
    RotationShop::Load(DateTime::FromText(reply.lastRotationTime), reply.display);
}

// Takes the price from the local inventory by the setting's payment type. A type that is none of
// the three takes nothing.
void Pay(const std::string& type, const BigInt& value) {
    const ItemContainer& items = *UserData::UserInventory;
    if (GameUtil::IsSameWord(type, "advertisement")) {
        // A pass is spent on top of the credited advertisement, not instead of it.
        if (items.HasPass()) SpendPass();
        CreditAdvertisement();
    }
    if (GameUtil::IsSameWord(type, "stone")) TakeCost(items.StoneID(), value);
    if (GameUtil::IsSameWord(type, "shellfish")) TakeCost(items.ShellFishID(), value);
}
}  // namespace

WebTask WebRequestAPI::Purchase(const DSRotation_Shop_Setting& setting, int32_t index, OnPurchased callback) {
    auto request = NewRequest<WebRequest::RotationShopPurchase>();
    request.index = index;
    // Type and value are copied into the handler, as setting is only a reference and the reply
    // comes later.
    return WebRequestManager::Instance().Request(request, [type = setting.PaymentType,
                                                           value = BigInt::FromText(setting.PaymentValue),
                                                           callback](const WebResponse::RotationShopPurchase& reply) {
        Pay(type, value);
        // Read after Pay and before GrantItems, so that the callback gets the counts the goods are
        // added to.
        const Items previous = CountsBefore(reply.given);
        GrantItems(reply.given, false, true);
        Show(reply);
        callback(previous, reply.given);
        Changes::Note(Change::Shop);
        WelcomeSpecial(reply.given);
    });
}

WebTask WebRequestAPI::RotationShopGet(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::RotationShopGet>(),
                                                 [callback](const WebResponse::RotationShopGet& reply) {
                                                     Show(reply);
                                                     callback();
                                                 });
}

WebTask WebRequestAPI::RotationShopRefresh(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::RotationShopRefresh>(),
                                                 [callback](const WebResponse::RotationShopGet& reply) {
                                                     // The price comes from the game settings, not from
                                                     // the reply, and is taken only once the server has
                                                     // answered.
                                                     TakeCost(GameSetting::Int("RotationShopRefreshRequiredItemID"),
                                                              GameSetting::Int("RotationShopRefreshRequiredCount"));
                                                     Show(reply);
                                                     callback();
                                                     Changes::Note(Change::Shop);
                                                 });
}
