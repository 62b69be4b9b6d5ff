#include "net/server_sync_time.h"

#include "data/signed_in.h"
#include "engine/log.h"
#include "engine/time.h"
#include "net/health_requests.h"
#include "net/web_request_manager.h"

template class MonoSingletonDontDestroy<ServerSyncTime>;

void ServerSyncTime::OnCreate() {
    m_syncDt = DateTime::DeviceNow();
    m_syncRunning = Time::Running();
}

DateTime ServerSyncTime::GetSyncTime() const { return m_syncDt.AddSeconds(Time::Running() - m_syncRunning); }

void ServerSyncTime::Set(DateTime serverTime, double secondsAgo) {
    const DateTime before = GetSyncTime();
    Log::Info("gap - {:.0f} m/s [s.{}m/s <-> c.{}m/s]", std::abs(serverTime.SecondsSince(before)) * 1000,
              serverTime.Millisecond(), before.Millisecond());
    m_syncDt = std::clamp(before, serverTime, serverTime.AddSeconds(secondsAgo));
    m_syncRunning = Time::Running();
}

void ServerSyncTime::ResetHealthCheckTimer() {
    m_nexPingDt = GetSyncTime().AddSeconds(m_pingCheckIntervalForSec);
    m_healthCheckResponse = true;
}

void ServerSyncTime::OnFrame() {
    if (!m_healthCheckResponse || !UserData::IsInit() || GetSyncTime() < m_nexPingDt) return;
    if (!WebRequestManager::IsInstaniated() || WebRequestManager::Instance().Proceeding()) return;
    m_healthCheckResponse = false;
    Log::Info("Ping");
    WebRequestAPI::HealthCheck([this] {
        Log::Info("Pong");
        ResetHealthCheckTimer();
    });
}
