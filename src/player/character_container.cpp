/*
 * Puts each resident together from two halves: the server's record, and what this device keeps in
 * its preferences under the same uid. Load takes the server's half first and then lets Restore add
 * the local one, because Restore compares the two affection counts to find points confirmed in the
 * meantime. Save writes the local half back for the next Load. RefreshInventory then squares what
 * residents wear with the stock of items.
 */
#include "player/character_container.h"

#include "common/tables/game_setting.h"
#include "common/wire/server_parameter.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "engine/random.h"
#include "net/server_sync_time.h"
#include "player/buff_container.h"
#include "player/item_container.h"

namespace {
constexpr const char* Key = "CharacterContainer";
constexpr int32_t Version = 1;

// Touches just the server's fields. Energy, bookmark and unconfirmed affection stay as they are
// and are filled in by the caller.
void Take(CharacterData& character, const ServerParameter::Character& data) {
    character.m_nickName = data.nickName;
    character.m_skinID = data.skinID;
    character.m_inventory = data.inventory;
    character.m_friendID = data.friendID;
    character.m_partsUnlockField = data.partsUnlockField;
    character.m_affection = data.affection;
}

// Of somebody whom this device doesn't know yet: neither tired nor full, and some more than others, or all would sit
// down at once.
int32_t SomeEnergy() {
    return Random::Between(GameSetting::Int("PhotosynthesisLevel1") + 1, GameSetting::Int("PhotosynthesisLevel2"));
}
}  // namespace

std::shared_ptr<CharacterContainer> UserData::UserCharacter = OfPlayer(UserCharacter);
std::vector<int32_t> UserData::UserRewardedAffection = OfPlayer(UserRewardedAffection);

void CharacterContainer::Load(const std::vector<ServerParameter::Character>& datas) {
    // Residents whom the server no longer lists disappear here, and their local data goes with the
    // next Save, which writes those present.
    Clear();
    const auto prefs = UserPrefs::LoadPref<ContainerPrefs>(Key, Version);
    const DateTime now = Now();
    for (const ServerParameter::Character& data : datas) {
        CharacterData& character = Add(CharacterData::Create(data.uid, data.characterID));
        Take(character, data);
        if (character.m_nickName.empty()) character.m_nickName = Localization::GetText(character.Data->Title_);

        const auto local = std::ranges::find(prefs.m_localDatas, data.uid, &LocalSaveData::m_id);
        if (local != prefs.m_localDatas.end()) {
            Restore(character, *local, now);
        } else {
            character.m_photosynthesis = SomeEnergy();
            character.m_connectedTime = now;
        }
    }
}

void CharacterContainer::Restore(CharacterData& character, const LocalSaveData& local, DateTime now) {
    // A stored 0 means that no time was known, and becomes now instead of 1970.
    const auto read = [now](int64_t seconds) {
        return seconds == 0 ? now : DateTime::FromUnixSeconds(static_cast<double>(seconds));
    };
    character.m_photosynthesis = local.m_photosynthesis;
    character.m_bookmark = local.m_bookmark;
    character.m_doing = local.m_doing;
    character.m_connectedTime = read(local.m_connectedTime);
    // A time from before the game is a leftover of a wrong clock, unless the present clock itself
    // stands before the game. A time that lies ahead is replaced as well.
    const bool isTooOld = IsBeforeGame(character.m_connectedTime) && !IsBeforeGame(now);
    if (isTooOld || LiesAhead(character.m_connectedTime, now)) character.m_connectedTime = now;
    character.m_affectioLastUpdate = read(local.m_affectioLastUpdate);
    // Set before TakeConfirmed, which adds one to it. If the server has 120 points, the file 100
    // and m_doing is 30, then 20 were confirmed unseen and 10 remain. A file without m_affection
    // reads as the highest integer, so nothing is taken off.
    character.m_affectionDailyUpdateCount = local.m_affectionDailyUpdateCount;
    // The server has counted points whose confirmation this device never saw.
    if (character.m_affection > local.m_affection) character.TakeConfirmed(character.m_affection - local.m_affection);
    // Asks the stored number, since read() has already turned a 0 into now.
    if (local.m_affectioLastUpdate == 0) {
        // Nobody knows what they had today: nothing more until tomorrow.
        character.m_affectionDailyUpdateCount = std::numeric_limits<int32_t>::max();
    } else {
        // Comes after TakeConfirmed, so that a confirmation from an earlier day is wiped together
        // with that day's count.
        character.BeginAffectionDay();
    }
}

// The values must follow the order of LocalSaveData's fields. m_doingSent isn't kept: points under
// way are still part of m_doing until they are confirmed, and the saved m_affection lets Restore
// work out what arrived.
void CharacterContainer::Save() const {
    ContainerPrefs prefs;
    for (const CharacterData& character : GetAll())
        prefs.m_localDatas.push_back({character.Key, character.m_photosynthesis, character.m_bookmark,
                                      character.m_doing, character.m_connectedTime.ToWholeUnixSeconds(),
                                      character.m_affectioLastUpdate.ToWholeUnixSeconds(),
                                      character.m_affectionDailyUpdateCount, character.m_affection});
    UserPrefs::SavePref(Key, prefs, Version);
}

CharacterData& CharacterContainer::Add(const ServerParameter::Character& data) {
    CharacterData& character = Add(CharacterData::Create(data.uid, data.characterID));
    Take(character, data);
    // While the shared photosynthesis buff runs, a newcomer starts with full energy, otherwise
    // with the charging value.
    const bool isSunny = UserData::UserBuff->Has(GameSetting::Int("GroupPhotosynthesisBuffID"));
    character.m_photosynthesis = GameSetting::Int(isSunny ? "MaxPhotosynthesisPoint" : "PhotosynthesisChargingValue");
    character.m_affectioLastUpdate = Now();
    return character;
}

// Counts pieces, not wearers: a resident who has the same item twice adds 2.
int32_t CharacterContainer::GetHoldItemCount(int32_t itemID) const {
    int32_t count = 0;
    for (const CharacterData& character : GetAll())
        count += static_cast<int32_t>(std::ranges::count(character.m_inventory, itemID));
    return count;
}

int32_t CharacterContainer::TotalEquippedPropCount() const {
    int32_t count = 0;
    for (const CharacterData& character : GetAll()) count += character.EquippedPropCount();
    return count;
}

int32_t CharacterContainer::TotalAffectionLevel() const {
    int32_t levels = 0;
    for (const CharacterData& character : GetAll()) levels += character.GetAffectionLevel();
    return levels;
}

void CharacterContainer::SetProductionCycles() {
    for (CharacterData& character : GetAll()) character.SetProductionCycle();
}

// Where somebody wears more than there is, the first such piece comes off, and the others stay as they are.
void UserData::RefreshInventory() {
    for (CharacterData& character : UserCharacter->GetAll())
        for (const int32_t itemID : std::vector(character.m_inventory)) {
            // Colours and moves aren't taken from the stock; just things are.
            if (!TableDataManager::HasData<DSCharacter_Prop>(itemID)) continue;
            // With one piece in stock and two wearers, the first takes it, Decrease fails for the
            // second, who loses the piece, and the walk ends there.
            if (UserInventory->Decrease(itemID, 1)) continue;
            character.m_inventory.erase(std::ranges::find(character.m_inventory, itemID));
            return;
        }
}
