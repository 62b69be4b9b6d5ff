#pragma once

#include "core/mono_singleton.h"
#include "engine/log.h"

// Tells the game's makers how players get on.
class AnalyticsMananger : public MonoSingletonDontDestroy<AnalyticsMananger> {
public:
    enum class EventType { whale_level_up, hideout1_level, worker_count, npc_count, propslot_occupied };

    void Event(EventType type, int32_t value) {
        Log::Info("[AnalyticsMananger] test_{} - {}", TypeOf<EventType>().EnumName(static_cast<int64_t>(type)), value);
    }
    void AdjustEvent(std::string_view key) { Log::Info("[AnalyticsMananger] {}", key); }
    // Tells once in the life of the process that somebody plays half an hour from now.
    void InvokePlayTime30Minutes() {
        if (std::exchange(m_playTime30MinutesCheck, true)) return;
        CallLater("PlayTime30Minutes", 30 * 60, [this] { AdjustEvent("playtime30minutes"); });
    }

private:
    bool m_playTime30MinutesCheck = false;
};
