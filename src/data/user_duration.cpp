/*
 * Carries the player's timers from one session to the next as whole Unix seconds in one section of
 * UserPrefs. Load needs that section's file read and the server's time known, because now stands
 * in for each date that is missing.
 */
#include "data/user_duration.h"

#include "common/tables/game_setting.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"

namespace {
constexpr const char* Key = "DurationPrefs";
constexpr int32_t Version = 1;

struct DurationPrefs {
    uint64_t m_fountain = 0, m_groupPhotosynthesis = 0, m_lifeGivingWaterGain = 0, m_foodStuffGain = 0;
    uint64_t m_nextTastingSpoonLuxury = 0, m_nextTastingSpoonLovely = 0;
    FIELDS(m_fountain, m_groupPhotosynthesis, m_lifeGivingWaterGain, m_foodStuffGain, m_nextTastingSpoonLuxury,
           m_nextTastingSpoonLovely)
};

// A time before 1970 is negative and would wrap to a huge unsigned number; it is saved as 0
// instead, which Load reads as now.
uint64_t UnixSeconds(DateTime time) { return static_cast<uint64_t>(std::max<int64_t>(0, time.ToWholeUnixSeconds())); }
}  // namespace

void UserData::Duration::Load() {
    const DurationPrefs saved = UserPrefs::LoadPref<DurationPrefs>(Key, Version);
    const DateTime now = ServerSyncTime::Instance().GetSyncTime();
    const auto read = [now](uint64_t seconds) {
        // 0 means that nothing was saved. The upper bound keeps out numbers that no DateTime can
        // hold.
        const bool isDate = seconds != 0 && seconds <= static_cast<uint64_t>(DateTime::Max().ToWholeUnixSeconds());
        return isDate ? DateTime::FromUnixSeconds(static_cast<double>(seconds)) : now;
    };
    m_fountain = read(saved.m_fountain);
    m_groupPhotosynthesis = read(saved.m_groupPhotosynthesis);
    m_lifeGivingWaterGain = read(saved.m_lifeGivingWaterGain);
    // Begins anew with each Load, which is why Save writes 0 in its place.
    m_foodStuffGain = now;
    m_nextTastingSpoonLuxury = read(saved.m_nextTastingSpoonLuxury);
    m_nextTastingSpoonLovely = read(saved.m_nextTastingSpoonLovely);
    RefreshCharacterSpeechTime();
}

void UserData::Duration::Save() const {
    UserPrefs::SavePref(Key,
                        DurationPrefs{UnixSeconds(m_fountain), UnixSeconds(m_groupPhotosynthesis),
                                      UnixSeconds(m_lifeGivingWaterGain), 0, UnixSeconds(m_nextTastingSpoonLuxury),
                                      UnixSeconds(m_nextTastingSpoonLovely)},
                        Version);
}

void UserData::Duration::RefreshCharacterSpeechTime() {
    // Not saved either. The second time builds on the first: with settings of 30 and 5, speech is
    // due in 30 seconds and its refresh in 35.
    m_nextCharacterSpeech =
        ServerSyncTime::Instance().GetSyncTime().AddSeconds(GameSetting::Int("CharacterSpeechDuration"));
    m_nextCharacterSpeechRefresh = m_nextCharacterSpeech.AddSeconds(GameSetting::Int("CharacterSpeechLifeTime"));
}
