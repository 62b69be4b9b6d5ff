/*
 * Takes the time left from the clock and not from a sum of frames, so it stays right however long
 * a frame or a pause is; frames are added up to know when to tick. Setup gives the moment and the
 * callbacks, StartTimer begins, and each late frame asks first whether it is over.
 */
#include "core/countdown_timer.h"

#include "common/unix_time.h"
#include "engine/component_type.h"
#include "engine/time.h"
#include "net/server_sync_time.h"

REGISTER_COMPONENT(CountdownTimer);

namespace {
constexpr float Hour = 3600;
constexpr float Day = 24 * Hour;

// With 59 minutes left it ticks every 0.15 seconds, with exactly an hour every 1.5, with a day or
// more every 15.
float IntervalFor(float remain) { return remain < Hour ? 0.15f : remain < Day ? 1.5f : 15; }
}  // namespace

void CountdownTimer::Setup(DateTime targetTime, std::function<void(float)> onTick, std::function<void()> onComplete) {
    m_targetTime = targetTime.AddSeconds(1);
    m_onTick = std::move(onTick);
    m_onComplete = std::move(onComplete);
    m_tick = 0;
}

void CountdownTimer::Setup(uint32_t unixSeconds, std::function<void(float)> onTick, std::function<void()> onComplete) {
    Setup(GameUtil::ConvertFromUnixTimestamp(unixSeconds), std::move(onTick), std::move(onComplete));
}

float CountdownTimer::Remaining() const {
    return static_cast<float>(m_targetTime.SecondsSince(Now().AddSeconds(m_offset)));
}

void CountdownTimer::StartTimer(float offset) {
    m_offset = offset;
    OnTick();
    m_isStart = Remaining() >= 0;
    m_interval = IntervalFor(0);
    if (!m_isStart) OnComplete();
}

void CountdownTimer::OnTick() {
    m_remain = Remaining();
    if (m_onTick) m_onTick(m_remain);
}

void CountdownTimer::OnComplete() {
    m_isStart = false;
    // A copy, since a new Setup inside the call would replace the function while it runs.
    if (const auto complete = m_onComplete) complete();  // which may set it up anew
}

void CountdownTimer::OnLateFrame() {
    if (!m_isStart) return;
    if (Remaining() < 0) return OnComplete();
    m_tick += Time::UnscaledDelta();
    if (m_tick <= m_interval) return;
    m_tick -= m_interval;
    OnTick();
    if (m_autoInterval) m_interval = IntervalFor(m_remain);
}

void CountdownTimer::OnPause(bool asleep) {
    if (!m_isStart) return;
    if (asleep) {
        m_pauseStart = Now();
        return;
    }
    m_tick += static_cast<float>(Now().SecondsSince(m_pauseStart));
    if (m_tick <= m_interval) return;
    // One tick stands for all that were slept through: 10 seconds at 0.15 would have been 66.
    m_tick = std::fmod(m_tick, m_interval);
    OnTick();
}
