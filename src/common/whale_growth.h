#pragma once

#include <cstdint>
#include <functional>

struct DSWhale_Level;
struct DSWhale_Status_Setting;

// A level of a skill, with what the next one costs. Null when there is none.
const DSWhale_Status_Setting* SkillLevel(int32_t statusID, int32_t level);
// The price of a skill's next level. Null while the whale's level doesn't let it grow, or no further.
const DSWhale_Status_Setting* NextSkillPrice(int32_t whaleLevel, int32_t statusID, int32_t skillLevel);

// How far the skills of its level have brought the whale. One that has grown beyond its limit makes up for another.
struct WhaleGrowth {
    // skillLevel answers the level of a skill, 0 for one that isn't there.
    WhaleGrowth(int32_t whaleLevel, const std::function<int32_t(int32_t statusID)>& skillLevel);

    float Share() const;  // of the way to the next level
    bool IsComplete() const { return m_most > 0 && m_levels >= m_most; }
    // What the next level costs. Null until the way is complete, and at the last level.
    const DSWhale_Level* Price() const { return IsComplete() && !m_isLast ? m_level : nullptr; }

    const DSWhale_Level* m_level;
    bool m_isLast;
    int32_t m_least = 0, m_most = 0;  // what the levels of the skills add up to at the beginning and the end
    int32_t m_levels = 0;             // and now
};
