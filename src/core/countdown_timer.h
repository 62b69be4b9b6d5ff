#pragma once

#include <functional>
#include <limits>

#include "common/date_time.h"
#include "engine/component.h"
#include "engine/reflect.h"

// Counts down to a moment of the server's clock, for the texts that say how much time is left:
//
//     timer->Setup(offer.EndDate, [this](float remain) { SetText("TimeText", ...); }, [this] { Hide(); });
//     timer->StartTimer();
//
// It ticks at once, and then the less often the more time is left; autoInterval=off in its template keeps it quick.
class CountdownTimer : public Component {
public:
    // May be called again at any time; it neither starts nor stops. The last second is shown in full, so onComplete
    // comes one second after the moment.
    void Setup(DateTime targetTime, std::function<void(float remain)> onTick, std::function<void()> onComplete = {});
    void Setup(uint32_t unixSeconds, std::function<void(float remain)> onTick, std::function<void()> onComplete = {});
    // With seconds by which the server's clock is moved on, as for the daily contents.
    void StartTimer(float offset = 0);
    void StopTimer() { m_isStart = false; }
    // Seconds until the moment; for ever while it doesn't count.
    float Left() const { return m_isStart ? Remaining() : std::numeric_limits<float>::infinity(); }

    void OnLateFrame() override;
    void OnPause(bool asleep) override;

    FIELDS(m_autoInterval)

private:
    float Remaining() const;
    void OnTick();
    void OnComplete();

    bool m_autoInterval = true;
    bool m_isStart = false;
    float m_interval = 0;
    float m_remain = 0;  // at the latest tick
    float m_tick = 0;    // seconds since then
    float m_offset = 0;
    DateTime m_targetTime;
    DateTime m_pauseStart;
    std::function<void(float)> m_onTick;
    std::function<void()> m_onComplete;
};
