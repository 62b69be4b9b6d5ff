/*
 * Works out what a resident gives and how fond of the player they are. Energy picks one of three
 * setting rows, which feeds both the modifiers and the harvest timers. Affection travels from
 * m_doing, through the part noted in m_doingSent, into m_affection once the server confirms it,
 * and a daily count goes up with each confirmation.
 */
#include "player/character_data.h"

#include "common/account/affection.h"
#include "common/tables/game_setting.h"
#include "data/localization.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/harvest_timers.h"

std::unique_ptr<CharacterData> CharacterData::Create(const std::string& uid, int32_t characterID) {
    auto character = std::make_unique<CharacterData>();
    character->Setup(uid, characterID);
    character->m_characterID = characterID;
    return character;
}

const DSCharacter_Setting* CharacterData::GetSetting() const {
    const auto energy = static_cast<float>(m_photosynthesis);
    // Both checks run in ascending order so that the higher level wins. With thresholds of 40 and
    // 80, an energy of 80 gives 3, 79 gives 2, and -5 gives 1.
    int32_t level = 1;
    if (energy >= GameSetting::Float("PhotosynthesisLevel2")) level = 2;
    if (energy >= GameSetting::Float("PhotosynthesisLevel3")) level = 3;
    return FindSetting(*Data, level);
}

void CharacterData::SetProductionCycle() {
    RenewHarvestTimers(m_productionCycle, m_productionAutoAcquire, GetSetting());
}

int32_t CharacterData::EquippedPropCount() const {
    return static_cast<int32_t>(std::ranges::count_if(m_inventory, [](int32_t itemID) {
        return TableDataManager::HasData<DSCharacter_Prop>(itemID) ||
               TableDataManager::HasData<DSCharacter_Color>(itemID);
    }));
}

int32_t CharacterData::GetAffectionLevel() const { return AffectionLevel(m_affection); }

bool CharacterData::IsMaxAffectionLevel() const {
    const auto& levels = TableDataManager::TableOf<DSCharacter_Affection_Level>();
    // Without any levels in the table everybody counts as being at the top.
    return levels.empty() || GetAffectionLevel() >= levels.back().Key();
}

// Exp is the length of a level, not a total. With levels of 100 and 200, an affection of 150 lies
// 50 into the second: 50 / 200 = 0.25. Past the last level it stays 1.
float CharacterData::NowAffectionPointNormalize() const {
    int64_t before = 0;
    for (const auto& row : TableDataManager::TableOf<DSCharacter_Affection_Level>()) {
        if (m_affection < before + row.Exp)
            return static_cast<float>(m_affection - before) / static_cast<float>(row.Exp);
        before += row.Exp;
    }
    return 1;
}

std::string CharacterData::GetAffectionMessage() const {
    const auto& messages = TableDataManager::TableOf<DSCharacter_Affection_Message>();
    int64_t end = 0;
    for (const auto& row : messages) {
        // The keys are lengths that add up: keys 10, 20 and 30 end at 10, 30 and 60, so an
        // affection of 25 gets the second message. Beyond the end the last one stays.
        end += row.Key();
        if (end >= m_affection) return Localization::GetText(row.Text_);
    }
    return messages.empty() ? "" : Localization::GetText(messages.back().Text_);
}

void CharacterData::BeginAffectionDay() {
    if (!UserData::DailyContentsResetCheck(m_affectioLastUpdate)) return;
    m_affectioLastUpdate = Now();
    m_affectionDailyUpdateCount = 0;
}

void CharacterData::ConfirmDoing() {
    // Reads m_doingSent before the next line sets it to 0, so the same points can't be added
    // twice.
    m_affection = RaiseAffection(m_affection, m_doingSent);
    TakeConfirmed(std::exchange(m_doingSent, 0));
}

void CharacterData::TakeConfirmed(int32_t points) {
    // Points gained while the others were under way remain: 30 less 20 leaves 10. The daily count
    // rises by one per confirmation, whatever the number of points.
    m_doing = std::max(m_doing - points, 0);
    // The highest count means: nothing more today.
    if (m_affectionDailyUpdateCount < std::numeric_limits<int32_t>::max()) ++m_affectionDailyUpdateCount;
}

const DSCharacter_Setting* CharacterData::FindSetting(const DSCharacter& kind, int32_t photosynthesisLevel) {
    for (const DSCharacter_Setting& setting : RowsOf<DSCharacter_Setting>(kind.Type))
        if (setting.PhotosynthesisLevel == photosynthesisLevel) return &setting;
    return nullptr;
}
