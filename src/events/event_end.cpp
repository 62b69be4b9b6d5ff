#include "events/event_end.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "data/localization.h"
#include "player/game_event.h"

std::string EventEndText(int32_t eventID) {
    constexpr int32_t UntilText = 1905;
    const GameEvent::GameEventData* event = GameEvent::GetEvent(eventID);
    return event ? GameUtil::Format(Text(UntilText), DayText(event->m_expire)) : "";
}
