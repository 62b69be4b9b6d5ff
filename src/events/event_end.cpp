#include "events/event_end.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "data/localization.h"
#include "data/words.h"
#include "player/game_event.h"

std::string EventEndText(int32_t eventID) {
    const GameEvent::GameEventData* event = GameEvent::GetEvent(eventID);
    return event ? GameUtil::Format(Text(Words::Until), LastDayText(event->m_expire)) : "";
}
