#pragma once

#include <string>
#include <vector>

#include "engine/reflect.h"

// The sounds of the interface by number, for the buttons and screens that name one. Authored in assets/App/UISFXList.
struct UISFXList {
    struct SoundInfo {
        std::string m_name;
        int32_t m_id = 0;
        std::string m_path;
        FIELDS(m_name, m_id, m_path)
    };

    // Empty for a number that isn't listed.
    const std::string& GetPath(int32_t id) const;

    std::vector<SoundInfo> m_sfxList;
    FIELDS(m_sfxList)
};
