/*
 * Asks the server to cook and, in the handler of its answer, does the same to the local data. The
 * caller's callback runs after that, so it sees the new inventory; if the ingredients are missing
 * locally, an exception is thrown and it isn't called.
 */
#include "kitchen/kitchen_requests.h"

#include "common/wire/whale_operations.h"
#include "kitchen/whale_food_logic.h"
#include "net/web_request_manager.h"
#include "player/new_request.h"

WebTask WebRequestAPI::FoodCraft(int32_t recipeID, int32_t craftCount, Callback<> callback) {
    auto request = NewRequest<WebRequest::FoodCraft>();
    request.recipeID = recipeID;
    request.craftCount = craftCount;
    return WebRequestManager::Instance().Request(request, [=] {
        if (!WhaleFoodLogic::Craft(recipeID, craftCount))
            throw OutOfLine("the ingredients of recipe " + std::to_string(recipeID) + " aren't here");
        callback();
    });
}
