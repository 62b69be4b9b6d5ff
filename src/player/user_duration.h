#pragma once

#include <memory>

#include "common/date_time.h"

namespace UserData {
// When things of the world happened last, or may happen next.
struct Duration {
    DateTime m_fountain;
    DateTime m_groupPhotosynthesis;
    DateTime m_lifeGivingWaterGain;
    DateTime m_foodStuffGain;  // starts anew with every sign-in
    DateTime m_nextCharacterSpeech;
    DateTime m_nextCharacterSpeechRefresh;
    DateTime m_nextTastingSpoonLuxury;
    DateTime m_nextTastingSpoonLovely;

    void Load();
    void Save() const;
    // Residents are quiet for a while, then speak for a while.
    void RefreshCharacterSpeechTime();
};
extern std::shared_ptr<Duration> UserDuration;
}  // namespace UserData
