#pragma once

#include "core/mono_singleton.h"

// Tells the game's makers how players get on, through the publisher's kit.
class AnalyticsMananger : public MonoSingletonDontDestroy<AnalyticsMananger> {
public:
    enum class EventType { whale_level_up, hideout1_level, worker_count, npc_count, propslot_occupied };

    void Event(EventType type, int32_t value);
    void AdjustEvent(std::string_view key);
    // Tells once in the life of the process that somebody plays half an hour from now.
    void InvokePlayTime30Minutes();

private:
    bool m_playTime30MinutesCheck = false;
};
