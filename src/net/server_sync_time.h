#pragma once

#include "common/date_time.h"
#include "common/kept_dates.h"
#include "core/mono_singleton.h"

// The game's only clock: what the server said last, and the real time since, sleep included. Every timer of the game
// reads it, never the device's own date. While a scene with the world runs, it also asks the server for the time once a
// minute.
class ServerSyncTime : public MonoSingletonDontDestroy<ServerSyncTime> {
public:
    DateTime GetSyncTime() const;
    // What the server said at some moment of the last so many seconds: its reply may have waited for the game to wake
    // up.
    void Set(DateTime serverTime, double secondsAgo = 0);
    // The pings begin, or begin again, a minute from now.
    void ResetHealthCheckTimer();
    // No pings until they begin again: outside the game there is nobody to ask for.
    void StopHealthCheck() { m_healthCheckResponse = false; }

    void OnCreate() override;
    void OnFrame() override;

private:
    DateTime m_syncDt;
    double m_syncRunning = 0;  // Time::Running() at m_syncDt
    int32_t m_pingCheckIntervalForSec = 60;
    bool m_healthCheckResponse = false;
    DateTime m_nexPingDt;
};
extern template class MonoSingletonDontDestroy<ServerSyncTime>;

// What time it is for the game: the server's, not the device's.
inline DateTime Now() { return ServerSyncTime::Instance().GetSyncTime(); }

// Since that moment. Also true when the clock has been set back to long before it.
inline bool HavePassed(double seconds, DateTime since) { return HasEnded(since.AddSeconds(seconds), seconds, Now()); }
