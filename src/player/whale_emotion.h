#pragma once

#include <memory>

#include "common/date_time.h"

enum class WhaleEmotionState : int32_t { Good, Normal, Bad };

namespace UserData {
// The whale's mood. Care gathers points; enough of them make it happy for a while.
struct WhaleEmotion {
    bool Refresh = false;  // a change that nobody has seen yet
    WhaleEmotionState m_status = WhaleEmotionState::Normal;
    DateTime m_lastUpdateTime;         // the end of the happy time
    DateTime m_lastRandomMessageTime;  // when the player read the last one; 1970 for never
    DateTime m_lastPlayRandomMessageTime;
    int32_t m_emotionPoint = 0, m_maxEmotionPoint = 0;
    int32_t m_goodEmotionHoldingTime = 0;  // seconds

    void Load();
    void Save() const;
    // Answers whether the whale became happy by it.
    bool IncreaseEmotionPoint(int32_t value);
};
extern std::shared_ptr<WhaleEmotion> UserWhaleEmotion;
}  // namespace UserData
