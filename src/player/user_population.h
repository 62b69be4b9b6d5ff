#pragma once

#include "player/user_data.h"

// Room for inhabitants.
struct UserData::Population {
    int32_t m_unlockStack = 0;  // extensions bought

    void Load(int32_t unlockStack) { m_unlockStack = unlockStack; }
    // How many fit on the island.
    int32_t GetPopulationCount() const;
};
