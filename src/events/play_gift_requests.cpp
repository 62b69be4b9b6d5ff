/*
 * Requests the contents of a present, grants both the drawn and the guaranteed items, and passes
 * them on to the callback.
 */
#include "events/play_gift_requests.h"

#include "common/game_util.h"
#include "common/wire/present_operations.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"

WebTask WebRequestAPI::PlayGiftRewardGet(int32_t playGiftID, const BigInt& regenPerGold, const BigInt& regenPerHeart,
                                         OnPlayGift callback) {
    auto request = NewRequest<WebRequest::PlayGiftRewardGet>();
    request.playGiftID = playGiftID;
    request.RegenPerGold = GameUtil::BigInteger::GetUnit(regenPerGold);
    request.RegenPerHeart = GameUtil::BigInteger::GetUnit(regenPerHeart);
    return WebRequestManager::Instance().Request(request, [callback](const WebResponse::PlayGiftRewardGet& reply) {
        // Must come before the grants: a player who had 10 of an item and draws 5 is reported with
        // 10, not 15.
        const Items previous = CountsBefore(reply.rewards);
        GrantItems(reply.rewards, false);
        GrantItems(reply.guaranteedRewards, false);
        callback(previous, reply.rewards, reply.guaranteedRewards);
    });
}
