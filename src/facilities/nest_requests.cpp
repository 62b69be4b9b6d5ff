/*
 * Asks for a nest's present and books the reply: first the date, by which the nest counts as
 * emptied, then the items.
 */
#include "facilities/nest_requests.h"

#include "common/wire/present_operations.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/nest_reward_container.h"
#include "player/new_request.h"

WebTask WebRequestAPI::NestRewardGet(int32_t nestID, OnPurchased callback) {
    auto request = NewRequest<WebRequest::NestRewardGet>();
    request.nestID = nestID;
    return WebRequestManager::Instance().Request(request, [nestID, callback](const WebResponse::NestRewardGet& reply) {
        UserData::UserNestReward->Add(NestRewardData::Create(nestID, DateTime::FromText(reply.serverTime)));
        // Has to be taken before the items are granted, because the callback gets the counts from
        // before.
        const Items previous = CountsBefore(reply.rewards);
        GrantItems(reply.rewards, false);
        callback(previous, reply.rewards);
    });
}
