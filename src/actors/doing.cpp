/*
 * Clears a Doing for reuse and times it by the synced clock; Time::Tolerance is added to now, so
 * it may end that much early.
 */
#include "actors/doing.h"

#include "engine/time.h"
#include "net/server_sync_time.h"

void Doing::Reset() {
    m_paused = true;
    m_nextPosition = {0, 0, 0};
    m_prepare = nullptr;
    m_finished = nullptr;
    m_doing = nullptr;
}

void Doing::Last(double seconds) {
    m_seconds = seconds;
    m_duration = Now().AddSeconds(seconds);
}

bool Doing::IsTimeUp() const { return HasEnded(m_duration, m_seconds, Now().AddSeconds(Time::Tolerance)); }
