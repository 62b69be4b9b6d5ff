/*
 * Turns care into points and points into a happy time, and judges at loading whether the whale was
 * neglected. Only two moments are saved; points and status start over with each Load.
 */
#include "player/whale_emotion.h"

#include "common/tables/game_setting.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"

namespace {
constexpr const char* Key = "WhaleEmotionPrefs";
constexpr int32_t Version = 1;

struct WhaleEmotionPrefs {
    uint64_t m_lastUpdateTime = 0, m_lastRandomMessageTime = 0;
    FIELDS(m_lastUpdateTime, m_lastRandomMessageTime)
};
}  // namespace

std::shared_ptr<UserData::WhaleEmotion> UserData::UserWhaleEmotion = OfPlayer(UserWhaleEmotion);

void UserData::WhaleEmotion::Load() {
    const auto prefs = UserPrefs::LoadPref<WhaleEmotionPrefs>(Key, Version);
    const DateTime now = Now();
    m_emotionPoint = 0;
    m_maxEmotionPoint = GameSetting::Int("MaxEmotionPoint");
    m_goodEmotionHoldingTime = GameSetting::Int("GoodEmotionHoldingTime");
    // With nothing saved this is now, so a new player's whale isn't taken for neglected.
    m_lastUpdateTime = DateTime::FromSaved(prefs.m_lastUpdateTime, now);
    m_lastRandomMessageTime = DateTime::FromSaved(prefs.m_lastRandomMessageTime, DateTime::FromUnixSeconds(0));
    m_lastPlayRandomMessageTime = now;
    // The day counts from the end of the last happy time. If that was yesterday at 12:00, a
    // sign-in at 11:59 today finds it Normal, one at 12:00 Bad.
    const bool isNeglected = now.SecondsSince(m_lastUpdateTime) >= DateTime::SecondsPerDay;
    m_status = isNeglected ? WhaleEmotionState::Bad : WhaleEmotionState::Normal;
    Refresh = true;
}

void UserData::WhaleEmotion::Save() const {
    UserPrefs::SavePref(Key, WhaleEmotionPrefs{m_lastUpdateTime.ToSaved(), m_lastRandomMessageTime.ToSaved()}, Version);
}

bool UserData::WhaleEmotion::IncreaseEmotionPoint(int32_t value) {
    m_emotionPoint += value;
    if (m_emotionPoint < m_maxEmotionPoint) return false;
    // What exceeds the maximum is lost: with a maximum of 100, 90 points and 30 more leave 0, not
    // 20.
    m_emotionPoint = 0;
    m_status = WhaleEmotionState::Good;
    m_lastUpdateTime = Now().AddSeconds(m_goodEmotionHoldingTime);
    Refresh = true;
    return true;
}
