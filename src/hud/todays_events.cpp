/*
 * Runs the given step at once, or after a services refresh if a daily reset has passed since
 * GameEvent::LastRefresh, showing progress meanwhile.
 */
#include "hud/todays_events.h"

#include "economy/services_requests.h"
#include "player/daily_reset.h"
#include "player/game_event.h"
#include "ui/ui_manager.h"

void WithTodaysEvents(std::function<void()> then) {
    if (!UserData::DailyContentsResetCheck(GameEvent::LastRefresh)) return then();
    UIManager::Instance().ShowProgress();
    WebRequestAPI::RefreshServices([then = std::move(then)] {
        UIManager::Instance().HideProgress();
        then();
    });
}
