/*
 * Tells idle time from play and turns it into seconds that GetRewards pays. Init has to come
 * first; until then Refresh, OnFrame and Save do nothing. NoteSign records each sign of the player
 * on two clocks: OnFrame measures by Time::Running when idle mode begins, Calculator by the
 * server's date what is owed. Touches, focus and waking lead to Refresh, which either notes the
 * sign or ends the absence through SetOnlineMode.
 */
#include "player/offline_manager.h"

#include <algorithm>

#include "common/tables/game_setting.h"
#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "engine/input.h"
#include "engine/time.h"
#include "net/server_sync_time.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "ui/outside_screen.h"
#include "ui/ui_manager.h"

namespace {
constexpr std::string_view Section = "OfflineManager";
constexpr int32_t Version = 1;

struct ManagerPrefs {
    int32_t m_accumulatedTime = 0;
    uint64_t m_lastSyncDate = 0;
    FIELDS(m_accumulatedTime, m_lastSyncDate)
};
}  // namespace

int32_t UserData::LastSyncAccumulatedTime = OfPlayer(LastSyncAccumulatedTime);
int32_t UserData::OfflineAllowableIncreasedTime = OfPlayer(OfflineAllowableIncreasedTime);

void OfflineManager::OnCreate() {
    Input::SetWatcher([self = Ref(this)] {
        if (!self) return false;
        // Read before Refresh, which clears OfflineMode.
        const bool wasIdle = self->OfflineMode;
        self->Refresh(Now());
        return wasIdle && !OutsideScreen::IsOpen();  // which hasn't faded
    });
}

void OfflineManager::Init(DateTime dateTime) {
    m_isInit = true;
    OfflineEntryTime = GameSetting::Int("OfflineEntryTime");
    m_offlineAllowableTime = GameSetting::Int("OfflineAllowableTime");
    AccumulatedTime = UserData::LastSyncAccumulatedTime;
    m_lastSyncDate = UserData::LastSyncDate;
    // Goes between the server's values and Calculator: what this device saved replaces them, and
    // the time since is credited on top.
    Load();
    if (m_lastSyncDate != DateTime::Min()) Calculator(m_lastSyncDate, dateTime);
    NoteSign(dateTime);
}

void OfflineManager::NoteSign(DateTime dateTime) {
    m_lastSyncDate = dateTime;
    m_lastSign = Time::Running();
}

// What the server knows stays when there is nothing to read.
void OfflineManager::Load() {
    const auto prefs = UserPrefs::LoadPref<ManagerPrefs>(Section, Version);
    if (prefs.m_lastSyncDate == 0) return;
    AccumulatedTime = prefs.m_accumulatedTime;
    m_lastSyncDate = DateTime::FromSaved(prefs.m_lastSyncDate, m_lastSyncDate);
}

void OfflineManager::Save() const {
    // Before Init the fields hold their defaults, which would overwrite what was saved.
    if (!m_isInit) return;
    UserPrefs::SavePref(Section, ManagerPrefs{AccumulatedTime, m_lastSyncDate.ToSaved()}, Version);
}

// With an entry time of 60, a gap of 59 seconds adds nothing and one of 100 adds 40. The sum is
// made in 64 bits and capped before it is narrowed, so a very long absence doesn't overflow.
void OfflineManager::Calculator(DateTime prev, DateTime next) {
    const double elapsed = next.SecondsSince(prev);
    if (elapsed < OfflineEntryTime) return;
    const int64_t credited = AccumulatedTime + static_cast<int64_t>(elapsed) - OfflineEntryTime;
    AccumulatedTime = static_cast<int32_t>(std::min<int64_t>(credited, OfflineAllowableTime()));
}

int32_t OfflineManager::OfflineAllowableTime() const {
    return m_offlineAllowableTime + UserData::OfflineAllowableIncreasedTime;
}

void OfflineManager::Refresh(DateTime dateTime) {
    if (!m_isInit) return;
    // Without idle mode, so much passes only while the game stands still.
    if (OfflineMode || ElapsedSeconds(dateTime) >= OfflineEntryTime) return SetOnlineMode(dateTime);
    // A gap shorter than the entry time is dropped, not collected: the next one is measured from
    // here.
    NoteSign(dateTime);
}

void OfflineManager::SetOnlineMode(DateTime dateTime) {
    const bool wasIdle = std::exchange(OfflineMode, false);
    // Has to come before NoteSign, which moves the start of the gap to now.
    Calculator(m_lastSyncDate, dateTime);
    NoteSign(dateTime);
    if (wasIdle) UIManager::Instance().ActivateUI(FadeSeconds);
    // Also called when the game stood still without idle mode, so listeners may hear false with no
    // true before it.
    OnChangeStatusEvent(false);
}

// By the device's clock: a slow machine stretches the island's.
void OfflineManager::OnFrame() {
    if (m_isInit && !OfflineMode && Time::Running() - m_lastSign >= OfflineEntryTime - Time::Tolerance)
        SetOfflineMode();
}

void OfflineManager::SetOfflineMode() {
    // A guide waits as long as it takes, and the island goes on meanwhile: nothing is owed for that time.
    if (UserData::PlayingGuide || !UserData::CompetedTutorial) return NoteSign(Now());
    if (SceneController::AppFirst) return;  // the title stays, however long it waits for a tap
    // m_lastSyncDate stays at the last sign of the player, so that SetOnlineMode can credit the
    // whole idle stretch from it.
    OfflineMode = true;
    UIManager::Instance().DeActivateUI(FadeSeconds);
    OnChangeStatusEvent(true);
}

// Whoever comes back finds all as it was, and the clock that rings for the time away.
void OfflineManager::OnFocus(bool gained) {
    if (gained) Refresh(Now());
}
void OfflineManager::OnPause(bool asleep) {
    if (!asleep) Refresh(Now());
}

void OfflineManager::GetRewards(bool advertisement) {
    const int32_t times = advertisement ? GameSetting::Int("OfflineAdvertisementRewardCycle") : 1;
    // Load takes the saved seconds as they are, so the allowance is applied again here. With a
    // cycle of 3, an advertisement makes 3600 seconds pay like 10800.
    const BigInt seconds = BigInt(std::min(AccumulatedTime, OfflineAllowableTime())) * times;
    ItemContainer& inventory = *UserData::UserInventory;
    inventory.Increase(inventory.HeartID(), UserData::NormalizedRegenPerHeartNotContainBuff() * seconds, true);
    inventory.Increase(inventory.GoldID(), UserData::NormalizedRegenPerGoldNotContainBuff() * seconds, true);
    // Cleared before Refresh, which may credit a new gap; the other way round that would be lost.
    AccumulatedTime = 0;
    Refresh(Now());
    UserPrefs::SaveSoon();
}

int32_t OfflineManager::ElapsedSeconds(DateTime dateTime) const {
    // Without a known last date the difference can exceed an int32_t, and converting such a double
    // is undefined, so it is clamped first.
    constexpr double most = std::numeric_limits<int32_t>::max();
    return static_cast<int32_t>(std::clamp(dateTime.SecondsSince(m_lastSyncDate), -most, most));
}

int32_t OfflineManager::OfflineRewardsTimeRemaining() const {
    // The entry time is added because it isn't credited: with an allowance of 7200, an entry time
    // of 60 and 1000 seconds gone, 6260 remain. It falls below zero after that.
    return OfflineAllowableTime() + OfflineEntryTime - ElapsedSeconds(Now());
}
