/*
 * Sends the two requests about advertisements and does the game's own bookkeeping when they are
 * answered. The callback runs before CreditAdvertisement in both, and a pass is spent before
 * either.
 */
#include "shop/advertisement_requests.h"

#include "common/wire/shop_operations.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"

WebTask WebRequestAPI::AdvertisementPass(int32_t adid, Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::AdvertisementPass>(adid), [callback] {
        SpendPass();
        callback();
        CreditAdvertisement();
    });
}

WebTask WebRequestAPI::WatchingAdvertisement(int32_t adid, Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::WatchingAdvertisement>(adid), [callback] {
        callback();
        CreditAdvertisement();
    });
}
