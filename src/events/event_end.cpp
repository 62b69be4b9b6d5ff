#include "events/event_end.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "data/localization.h"
#include "data/words.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "player/game_event.h"

namespace {
// Names the last day as one says it where the player lives: "Until 13 January". It comes within weeks, so nobody misses
// the year.
std::string UntilText(int32_t text, DateTime end) {
    constexpr int32_t FirstText = 1910, JanuaryText = 1911;
    const DateTime day = LastDay(end);
    const std::string number = day.Day() == 1 ? Text(FirstText) : std::to_string(day.Day());
    return GameUtil::Format(Text(text), GameUtil::Format(Text(JanuaryText + day.Month() - 1), number));
}
}  // namespace

std::string EventEndText(int32_t eventID) {
    const GameEvent::GameEventData* event = GameEvent::GetEvent(eventID);
    return event ? UntilText(Words::Until, event->m_expire) : Text(Words::ItsLastDayIsOver);
}

std::string CalendarEndText(const DSAttendance& calendar, int32_t untilText) {
    const auto end = AttendanceContainer::ExpiryOf(calendar);
    if (!end) return "";
    return *end <= Now() ? Text(Words::ItsLastDayIsOver) : UntilText(untilText, *end);
}
