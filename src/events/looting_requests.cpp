/*
 * Reports a found treasure and, when the reply comes, credits the reward before the caller hears
 * of it.
 */
#include "events/looting_requests.h"

#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/event_operations.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"
#include "player/new_request.h"

WebTask WebRequestAPI::LootingEventGet(int32_t id, Callback<void(int32_t itemID, int32_t amount)> callback) {
    auto request = NewRequest<WebRequest::LootingEventGet>();
    request.Id = id;
    // Nothing is read from the reply: item and amount come from the local tables, so id must be a
    // key of DSLooting_Setting.
    return WebRequestManager::Instance().Request(request, [id, callback](const WebResponse::Response&) {
        const int32_t item = GameSetting::EventInt("LootingRewardItemID");
        const int32_t amount = TableDataManager::GetData<DSLooting_Setting>(id)->RewardItemValue;
        UserData::UserInventory->Increase(item, amount, false);
        callback(item, amount);
    });
}
