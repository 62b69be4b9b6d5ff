/*
 * Defines purchases and the rotating shop, with their replies, and two requests about
 * advertisements. Both purchase requests share one reply, and so do getting and refreshing the
 * rotating shop. Values that stand in a path are handed to Address when the request is built; they
 * aren't fields of the structs.
 */
#pragma once

#include "common/wire/server_parameter.h"
#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"

// Buying, and films in place of a price.
namespace WebResponse {
struct Purchase : Response {
    std::vector<ServerParameter::Item> userInventory, given;
    std::vector<ServerParameter::PurchaseRecord> userPurchaseRecord;
    // A single record, not a list: it is sent with its defaults (empty seed, count 0) when nothing
    // fills it.
    ServerParameter::EventSurpriseShop userSurpriseShop;
    FIELDS_AFTER(Response, userInventory, given, userPurchaseRecord, userSurpriseShop)
};

struct RotationShopGet : Response {
    std::string lastRotationTime;
    std::vector<ServerParameter::RotationShopProduct> display;
    FIELDS_AFTER(Response, lastRotationTime, display)
};

struct RotationShopPurchase : Response {
    std::string lastRotationTime;
    std::vector<ServerParameter::RotationShopProduct> display;
    std::vector<ServerParameter::Item> given;
    FIELDS_AFTER(Response, lastRotationTime, display, given)
};
}  // namespace WebResponse

namespace WebRequest {
struct Purchase : SyncData {
    // Two places in the path mean that Address demands exactly one value besides the user id, else
    // it doesn't compile. User 7 with the value 30 gives api/v1/Shop/Purchase/7/30.
    static constexpr auto Endpoint = Post<WebResponse::Purchase>("api/v1/Shop/Purchase/{0}/{1}");
    std::string Store, TransactionID, Payload, PaymentType, RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, Store, TransactionID, Payload, PaymentType, RegenPerGold, RegenPerHeart)
};

struct PurchaseKit : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::Purchase>("api/v1/Shop/PaymentKit/{0}/{1}");
    std::string Store, TransactionID, Payload, purchase_bypass_info, RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, Store, TransactionID, Payload, purchase_bypass_info, RegenPerGold, RegenPerHeart)
};

struct RotationShopGet : Request {
    static constexpr auto Endpoint = Put<WebResponse::RotationShopGet>("api/v1/RotationShop/Get/{0}");
};

struct RotationShopRefresh : Request {
    // Answers like RotationShopGet, so the caller gets the whole display again in the same form.
    static constexpr auto Endpoint = Put<WebResponse::RotationShopGet>("api/v1/RotationShop/Refresh/{0}");
};

struct RotationShopPurchase : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::RotationShopPurchase>("api/v1/RotationShop/Purchase");
    int32_t index = 0;
    FIELDS_AFTER(SyncData, index)
};

struct WatchingAdvertisement : Request {
    // As a GET it is signed over an empty body, so the value behind the user id counts in the
    // digest only through the path.
    static constexpr auto Endpoint = Get("api/v1/WatchingAdvertisement2/{0}/{1}");
};

struct AdvertisementPass : Request {
    static constexpr auto Endpoint = Get("api/v1/AdvertisementPass2/{0}/{1}");
};
}  // namespace WebRequest
