#pragma once

#include "common/date_time.h"
#include "core/mono_singleton.h"
#include "engine/listeners.h"

// Notices when the player stops touching the game, and counts the idle seconds that GetRewards pays for. Time away
// counts like idle time, whatever the cause: the game minimised or behind another program, the machine asleep. All
// date-times are the server's.
class OfflineManager : public MonoSingletonDontDestroy<OfflineManager> {
public:
    static constexpr float FadeSeconds = 0.25f;  // in which the screens go and come back

    void Init(DateTime dateTime);
    // The player is there: everything that they do says so. What the island has missed since the last time is credited.
    void Refresh(DateTime dateTime);
    // Credits the idle seconds between two moments, but for the first few.
    void Calculator(DateTime prev, DateTime next);
    void SetOnlineMode(DateTime dateTime);
    void SetOfflineMode();
    // Pays what the island would have made, several times over after an advertisement.
    void GetRewards(bool advertisement);
    void Save() const;

    int32_t ElapsedSeconds(DateTime dateTime) const;  // since the player was last active
    int32_t OfflineRewardsTimeRemaining() const;      // until no more idle time is credited
    int32_t OfflineAllowableTime() const;

    void OnCreate() override;
    void OnFrame() override;
    void OnFocus(bool gained) override;
    void OnPause(bool asleep) override;

    Listeners<bool> OnChangeStatusEvent;  // true: idle mode begins
    bool OfflineMode = false;
    int32_t OfflineEntryTime = 0;  // seconds without a touch before idle mode starts
    int32_t AccumulatedTime = 0;   // idle seconds that weren't paid yet

private:
    void Load();
    void NoteSign(DateTime dateTime);

    bool m_isInit = false;
    int32_t m_offlineAllowableTime = 0;
    DateTime m_lastSyncDate;
    double m_lastSign = 0;  // Time::Running() at that moment
};

namespace UserData {
extern int32_t LastSyncAccumulatedTime;
extern int32_t OfflineAllowableIncreasedTime;
}  // namespace UserData
