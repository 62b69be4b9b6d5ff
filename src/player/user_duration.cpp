/*
 * Keeps the moments of recurring events across sign-ins, as numbers in one preference. Load turns
 * them back into dates and corrects them by the current time; Save writes them out again. The two
 * speech times aren't saved but worked out afresh.
 */
#include "player/user_duration.h"

#include <algorithm>

#include "common/tables/game_setting.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"

namespace {
constexpr const char* Key = "DurationPrefs";
constexpr int32_t Version = 1;

struct DurationPrefs {
    // Save fills these by position, and all have the same type: swapping two would mix up the
    // moments without an error.
    uint64_t m_fountain = 0, m_groupPhotosynthesis = 0, m_lifeGivingWaterGain = 0, m_foodStuffGain = 0;
    uint64_t m_nextTastingSpoonLuxury = 0, m_nextTastingSpoonLovely = 0;
    FIELDS(m_fountain, m_groupPhotosynthesis, m_lifeGivingWaterGain, m_foodStuffGain, m_nextTastingSpoonLuxury,
           m_nextTastingSpoonLovely)
};
}  // namespace

std::shared_ptr<UserData::Duration> UserData::UserDuration = OfPlayer(UserDuration);

void UserData::Duration::Load() {
    const DurationPrefs saved = UserPrefs::LoadPref<DurationPrefs>(Key, Version);
    const DateTime now = Now();
    // What happened last can't lie ahead, unless the clock was wrong then.
    m_fountain = std::min(DateTime::FromSaved(saved.m_fountain, now), now);
    m_groupPhotosynthesis = std::min(DateTime::FromSaved(saved.m_groupPhotosynthesis, now), now);
    m_lifeGivingWaterGain = std::min(DateTime::FromSaved(saved.m_lifeGivingWaterGain, now), now);
    // The saved value is ignored, and Save writes 0 in its place.
    m_foodStuffGain = now;
    // Unlike the moments above, these may well lie ahead, so they aren't cut off at now.
    m_nextTastingSpoonLuxury = DateTime::FromSaved(saved.m_nextTastingSpoonLuxury, now);
    m_nextTastingSpoonLovely = DateTime::FromSaved(saved.m_nextTastingSpoonLovely, now);
    RefreshCharacterSpeechTime();
}

void UserData::Duration::Save() const {
    UserPrefs::SavePref(Key,
                        DurationPrefs{m_fountain.ToSaved(), m_groupPhotosynthesis.ToSaved(),
                                      m_lifeGivingWaterGain.ToSaved(), 0, m_nextTastingSpoonLuxury.ToSaved(),
                                      m_nextTastingSpoonLovely.ToSaved()},
                        Version);
}

void UserData::Duration::RefreshCharacterSpeechTime() {
    // The second time builds on the first. With settings of 60 and 10, say, a call at 12:00:00
    // gives 12:01:00 and 12:01:10.
    m_nextCharacterSpeech = Now().AddSeconds(GameSetting::Int("CharacterSpeechDuration"));
    m_nextCharacterSpeechRefresh = m_nextCharacterSpeech.AddSeconds(GameSetting::Int("CharacterSpeechLifeTime"));
}
