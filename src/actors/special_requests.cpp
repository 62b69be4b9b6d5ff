/*
 * Sends the request for a visitor's gift and puts the answer into the player's data before the
 * caller hears of it.
 */
#include "actors/special_requests.h"

#include "common/game_util.h"
#include "common/wire/present_operations.h"
#include "core/changes.h"
#include "net/web_request_manager.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/new_request.h"
#include "player/special_container.h"

WebTask WebRequestAPI::SpecialRewardGet(int32_t specialID, Callback<void(const Items& given)> callback) {
    auto request = NewRequest<WebRequest::SpecialRewardGet>();
    request.SpecialID = specialID;
    request.RegenPerGold = GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerGoldNotContainBuff());
    request.RegenPerHeart = GameUtil::BigInteger::GetUnit(UserData::NormalizedRegenPerHeartNotContainBuff());
    // The items are copied into the callback because the request is a local that is gone when the
    // answer arrives.
    return WebRequestManager::Instance().RequestAside(
        request, [callback, told = request.items](const WebResponse::SpecialRewardGet& reply) {
            UserData::UserInventory->Replace(reply.userInventory, told);
            for (const ServerParameter::Item& item : reply.given) UserData::UserInventory->SetNew(item.itemID);
            UserData::RefreshInventory();
            // Must come before the callback: SpecialGiftModel::OnReward looks up the record again,
            // and an old one would tell it of the gift just taken.
            UserData::UserSpecial->Load(reply.userSpecial);
            Changes::Note(Change::Population);  // somebody's time may be over
            callback(reply.given);
        });
}
