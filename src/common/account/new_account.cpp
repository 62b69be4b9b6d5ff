#include "common/account/new_account.h"

#include <algorithm>

#include "common/account/facilities.h"
#include "common/account/guide_field.h"
#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/game_util.h"
#include "common/population.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/user_account.h"

namespace {
// Who lives there after the tutorial, and what they wear: their colour first, then things, then the moves they know.
struct Resident {
    int32_t kind, color;
    std::vector<int32_t> wears;
};
// Somebody small leads through the tutorial, and keeps the hat that they get there.
const Resident FirstResident{1001, 0, {FirstHat, 2121001}};
const Resident ResidentsAfterTutorial[]{
    {1001, 2111006, {2032006, 2121001, 2121003, 2121008}},  // Pip: a balloon
    {1002, 2111005, {2022002, 2121001, 2121004}},           // Nori: sunglasses
    {1003, 0, {2012003, 2042004, 2121002, 2121005}},        // Bun: a chef's hat and fluffy socks
    {1004, 2111007, {2032003, 2121004, 2121008}},           // Lulu: a butterfly's wings
    {1005, 0, {2022005, 2121001, 2121006}},                 // Oki: a moustache
    {1006, 0, {2042001, 2121002, 2121003}},                 // Fern: rain boots
    {1007, 2111004, {2012007, 2121003, 2121004}},           // Bubbles: a diving mask
    {1008, 2111009, {2032005, 2121001, 2121007}},           // Merle: a cape and the night sky
};

// For the aquarium, beside what everybody starts with: pets of every way to move, and more decorations than fit in.
constexpr int32_t AquariumAfterTutorial[]{
    5021002, 5021003, 5021004, 5021005, 5021006, 5021007,  // a puffer, shark, seahorse, jellyfish, turtle and octopus
    5031002, 5031003, 5031005, 5031008,                    // a chest, a castle, sea grass and a bubble stone
};

auto InitialPayment(std::string_view kind) { return RowsOf<DSInitial_Payment>(kind); }

// What they wear is the player's. A thing serves one of them, a colour or a lesson all; and the place of a thing is
// open (hands and feet always are).
void AddResident(WebResponse::UserAccount& account, const Resident& who) {
    const std::string uid = account.uid + "-" + std::to_string(account.userCharacter.size() + 1);
    ServerParameter::Character resident{
        .uid = uid, .skinID = who.color, .characterID = who.kind, .inventory = who.wears};
    if (who.color != 0) resident.inventory.push_back(who.color);
    for (const int32_t item : resident.inventory) {
        const auto* prop = RowOf<DSCharacter_Prop>(item);
        if (prop) resident.partsUnlockField |= GameUtil::EnumOf<ServerParameter::Character::PartsField>(prop->Type);
        if (prop || Inventory::Count(account, item) == 0) Inventory::Give(account, item, 1);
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
    AddResident(account, FirstResident);
    if (!account.userNpc.empty()) account.userCharacter.front().friendID = account.userNpc.front().npcID;
    FillQuests(account);
    FillAchievements(account);
    return account;
}

WebResponse::UserAccount NewAccountAfterTutorial(std::string uid, DateTime now) {
    WebResponse::UserAccount account = NewAccount(std::move(uid), now);
    account.completedTutorial = true;
    account.completedGuideField = AllGuides;
    for (const DSFacilities& facility : TableDataManager::TableOf<DSFacilities>()) {
        if (facility.Type != "FishingHole" && facility.Type != "Restaurant") continue;
        AddFacility(account, facility);
        Inventory::GivePackage(account, facility.InitRewardPackageID);
    }
    account.userCharacter.clear();  // who leads there is the first of these
    for (const Resident& resident : ResidentsAfterTutorial) AddResident(account, resident);
    for (const int32_t item : AquariumAfterTutorial) Inventory::Give(account, item, 1);
    // They are no news to whoever comes onto the island.
    for (ServerParameter::Achievements& each : account.userAchievements) {
        const auto* row = TableDataManager::GetData<DSWhale_Achievements>(each.achievementsID);
        if (row && GameUtil::IsSameWord(row->Type, "CreateChild"))
            each.count = static_cast<int32_t>(account.userCharacter.size());
    }
    if (!account.userCharacter.empty() && !account.userNpc.empty())
        account.userCharacter.front().friendID = account.userNpc.front().npcID;
    // Nobody lives there without a bed.
    const int32_t missing = static_cast<int32_t>(account.userCharacter.size()) - PopulationRoom(account);
    const int32_t beds = std::max(GameSetting::Int("PopulationUnlockCount"), 1);
    if (missing > 0) account.populationUnlockStack += (missing + beds - 1) / beds;
    return account;
}
