#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/reflect.h"

// How far the player has come with a task, as the save file remembers it beside the server.
struct SavedCount {
    int32_t m_id = 0, m_count = 0;
    FIELDS(m_id, m_count)

    // The device may have counted what the server wasn't told, and the other way round.
    static int32_t Highest(const std::vector<SavedCount>& saved, int32_t id, int32_t serverCount) {
        const auto local = std::ranges::find(saved, id, &SavedCount::m_id);
        return local == saved.end() ? serverCount : std::max(local->m_count, serverCount);
    }
};
