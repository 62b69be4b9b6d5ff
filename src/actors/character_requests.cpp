/*
 * Sends what the player does with residents to the server, and brings the local records in line in
 * the callbacks. Each function fills a request and returns the task of WebRequestManager; costs,
 * rewards and notices wait for the callback, so nothing is booked when the request is merely sent.
 * Where other parts of the game have to redraw, Changes::Note tells them what kind of thing
 * changed.
 */
#include "actors/character_requests.h"

#include "actors/character_manager.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wardrobe.h"
#include "common/wire/resident_operations.h"
#include "core/changes.h"
#include "core/island.h"
#include "economy/quest_manager.h"
#include "economy/server_steps.h"
#include "net/analytics_mananger.h"
#include "net/web_request_manager.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/new_request.h"

// Changes nothing here by itself; what follows is up to the callback.
WebTask WebRequestAPI::UpadateAffection(const std::string& characterID, int32_t doing, Callback<> callback) {
    auto request = NewRequest<WebRequest::UpdateCharacterAffection>();
    request.characterID = characterID;
    request.doing = doing;
    return WebRequestManager::Instance().Request(request, callback);
}

WebTask WebRequestAPI::UpdateCharacterNickName(const std::string& characterID, const std::string& nickName,
                                               Callback<> callback) {
    auto request = NewRequest<WebRequest::UpdateCharacterNickName>();
    request.characterID = characterID;
    request.nickName = nickName;
    return WebRequestManager::Instance().Request(request, [callback] {
        // Item and price are read from the settings when the callback runs. The new name isn't
        // stored here.
        TakeCost(GameSetting::Int("ModifyCharacterNameRequiredItemID"),
                 GameSetting::Int("ModifyCharacterNameRequiredValue"));
        Changes::Note(Change::Names);
        callback();
    });
}

WebTask WebRequestAPI::UpdateCharacterDeco(const std::string& characterID, int32_t skinID,
                                           const std::vector<int32_t>& inventory, int32_t friendID,
                                           Callback<> callback) {
    auto request = NewRequest<WebRequest::UpdateCharacterDeco>();
    request.characterID = characterID;
    request.skinID = skinID;
    request.inventory = inventory;
    request.friendID = friendID;
    return WebRequestManager::Instance().Request(request, [callback] {
        Changes::Note(Change::Wardrobe);
        // Runs before the count below, so props that the callback enters in the records are
        // counted too.
        callback();
        AnalyticsMananger::Instance().Event(AnalyticsMananger::EventType::propslot_occupied,
                                            UserData::UserCharacter->TotalEquippedPropCount());
    });
}

WebTask WebRequestAPI::UnlockParts(const std::string& characterID, int32_t partsID) {
    auto request = NewRequest<WebRequest::UnlockParts>();
    request.characterID = characterID;
    request.partsID = partsID;
    // Captures by value, since the caller's characterID may be gone when the reply arrives.
    return WebRequestManager::Instance().Request(request, [=](const WebResponse::UnlockParts& reply) {
        // The reply brings the whole field, which replaces the old one instead of adding a single
        // part. The resident must be in the container, as the result of Get is used unchecked.
        UserData::UserCharacter->Get(characterID)->m_partsUnlockField = reply.partsUnlockField;
        const PartsPrice price = PriceOfParts(static_cast<CharacterData::PartsField>(partsID));
        UserData::UserInventory->Decrease(price.itemID, price.count);
        QuestManager::Instance().Event(QuestManager::QuestType::UnlockParts);
        Changes::Note(Change::Wardrobe);
    });
}

WebTask WebRequestAPI::GetAffectionReward(int32_t rewardID, Callback<> callback) {
    auto request = NewRequest<WebRequest::GetAffectionReward>();
    request.rewardID = rewardID;
    return WebRequestManager::Instance().Request(request, [=] {
        // The package has to be granted before the welcome below, which looks for those who come
        // with what the player has. rewardID must have a row in the table.
        GrantPackage(TableDataManager::GetData<DSCharacter_Affection_Rewards>(rewardID)->RewardPackageID, true);
        // Entered before the callback and the notice, so both find the reward already taken.
        UserData::UserRewardedAffection.push_back(rewardID);
        // Without an island nobody is brought in.
        if (Island::Instance()) CharacterManager::Instance().WelcomeWhoComesWithThings();
        callback();
        Changes::Note(Change::Affection);
    });
}
