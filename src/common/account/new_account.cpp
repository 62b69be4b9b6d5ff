#include "common/account/new_account.h"

#include <algorithm>
#include <charconv>

#include "common/account/facilities.h"
#include "common/account/guide_field.h"
#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/web_response.h"

namespace {
constexpr size_t ResidentsAfterTutorial = 8;

auto InitialPayment(std::string_view kind) { return TableDataManager::TableOf<DSInitial_Payment>().Find(kind); }

void AddResident(WebResponse::UserAccount& account, const DSCharacter& character) {
    const std::string uid = account.uid + "-" + std::to_string(account.userCharacter.size() + 1);
    ServerParameter::Character resident{.uid = uid, .characterID = character.Key()};
    if (character.DefaultPropID != 0) {
        Inventory::Give(account, character.DefaultPropID, 1);
        resident.inventory.push_back(character.DefaultPropID);
    }
    account.userCharacter.push_back(std::move(resident));
}
}  // namespace

WebResponse::UserAccount NewAccount(std::string uid, DateTime now) {
    WebResponse::UserAccount account{
        .uid = std::move(uid), .regDate = now.ToText(), .lastSyncDate = now.ToText(), .level = 1};
    for (const DSInitial_Payment& item : InitialPayment("item"))
        Inventory::Give(account, item.ID, BigInt::FromText(item.Value));
    Inventory::Give(account, GameSetting::Int("DefaultMoodID"), 1);
    for (const DSInitial_Payment& npc : InitialPayment("npc"))
        account.userNpc.push_back({.npcID = npc.ID, .level = 1, .count = BigInt::FromText(npc.Value).ToInt32()});
    for (const DSInitial_Payment& built : InitialPayment("facilities"))
        if (const auto* facility = TableDataManager::GetData<DSFacilities>(built.ID)) AddFacility(account, *facility);
    for (const DSWhale_Status& status : TableDataManager::TableOf<DSWhale_Status>())
        account.userWhaleStatus.push_back({.whaleStatusID = status.Key(), .level = 1});
    account.userAquarium.push_back({.aquariumID = GameSetting::Int("DefaultAquariumID"), .level = 1});
    FillQuests(account);
    FillAchievements(account);
    return account;
}

void CompleteGuides(WebResponse::UserAccount& account) {
    if (account.completedTutorial) account.completedGuideField |= AllGuides;
}

WebResponse::UserAccount NewAccountAfterTutorial(std::string uid, DateTime now) {
    WebResponse::UserAccount account = NewAccount(std::move(uid), now);
    account.completedTutorial = true;
    CompleteGuides(account);
    int32_t room = GameSetting::Int("DefaultPopulationCount");
    for (const DSFacilities& facility : TableDataManager::TableOf<DSFacilities>()) {
        if (facility.Type != "FishingHole" && facility.Type != "Restaurant") continue;
        AddFacility(account, facility);
        Inventory::GivePackage(account, facility.InitRewardPackageID);
        room += facility.IncresePopulation;
    }
    for (const DSCharacter& character : TableDataManager::TableOf<DSCharacter>())
        if (account.userCharacter.size() < ResidentsAfterTutorial) AddResident(account, character);
    if (!account.userCharacter.empty() && !account.userNpc.empty())
        account.userCharacter.front().friendID = account.userNpc.front().npcID;
    // Nobody lives there without a bed.
    for (const int32_t beds = std::max(GameSetting::Int("PopulationUnlockCount"), 1);
         room < static_cast<int32_t>(account.userCharacter.size()); room += beds)
        ++account.populationUnlockStack;
    return account;
}
