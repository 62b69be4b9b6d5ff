/*
 * Hands records and events of the game to PlatformKit, and writes a line to the log for each.
 */
#include "net/analytics_mananger.h"

#include "data/signed_in.h"
#include "engine/json.h"
#include "engine/log.h"
#include "net/platform_kit.h"

REGISTER_COMPONENT(AnalyticsMananger);

void AnalyticsMananger::Event(EventType type, int32_t value) {
    // The enumerator's name goes out as it stands: worker_count with 3 becomes category
    // test_worker_count and worker_count 3.
    const std::string name(TypeOf<EventType>().EnumName(static_cast<int64_t>(type)));
    PlatformKit::Instance().SendRecord(
        fmt::format(R"({{"category":"test_{0}","uid":{1},"{0}":{2}}})", name, WriteJson(UserData::UserID), value));
    Log::Info("[AnalyticsMananger] test_{} - {}", name, value);
}

void AnalyticsMananger::AdjustEvent(std::string_view key) {
    PlatformKit::Instance().SendEvent(std::string(key));
    Log::Info("[AnalyticsMananger] {}", key);
}

void AnalyticsMananger::InvokePlayTime30Minutes() {
    // Set when the timer starts, so a second call adds no other.
    if (std::exchange(m_playTime30MinutesCheck, true)) return;
    CallLater("PlayTime30Minutes", 30 * 60, [this] { AdjustEvent("playtime30minutes"); });
}
