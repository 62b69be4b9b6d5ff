/*
 * Sends the request to enlarge a bowl and, in its callback, makes the step in the player's own
 * records: takes the cost, raises the level, notes the change and calls the caller back.
 */
#include "aquarium/aquarium_requests.h"

#include "common/wire/aquarium_operations.h"
#include "core/changes.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/aquarium_container.h"
#include "player/new_request.h"

WebTask WebRequestAPI::AquariumExpansion(int32_t aquariumID, Callback<> callback) {
    auto request = NewRequest<WebRequest::AquariumExpansion>();
    request.aquariumID = aquariumID;
    return WebRequestManager::Instance().Request(request, [aquariumID, callback] {
        AquariumData* bowl = UserData::UserAquarium->Get(aquariumID);
        // Read before LevelUp, since this row holds the price of the step; an item ID of 0 means
        // no cost.
        const DSAquarium_Setting* next = bowl ? bowl->GetNextSetting() : nullptr;
        if (!next) throw OutOfLine(std::to_string(aquariumID) + " is no bowl that can grow");
        if (next->RequiredItemID != 0) TakeCost(next->RequiredItemID, next->RequiredItemValue);
        bowl->LevelUp();
        Changes::Note(Change::Aquarium);
        callback();
    });
}
