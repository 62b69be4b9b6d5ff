#include "server/season.h"

void BeginDayOfSeason(Call& call) {
    call.player.seasonPass.refreshCount = 0;
    call.player.seasonPass.lastRefreshQuest = call.now.ToText();
}

void TakeBackSeason(Call& call) { call.player.seasonPass.progress.clear(); }
