#include <algorithm>

#include "common/game_day.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "server/operation.h"

namespace {
// A new day of the game lets players have the daily gift again.
void BeginDay(Call& call) {
    const auto& bought = call.account.userPurchaseRecord;
    const auto gift =
        std::ranges::find(bought, GameSetting::Int("DailyGiftProductID"), &ServerParameter::PurchaseRecord::productId);
    const int32_t offset = GameSetting::Int("DailyContentsUpdateOffset");
    if (gift == bought.end() || IsAnotherGameDay(DateTime::FromText(gift->lastPurchase), call.now, offset))
        call.account.dailyGiftRepeatPurchasesCount = 0;
}

// Letters, and what goes on in the world of the whale.
WebResponse::Services Services(Call& call, const WebRequest::Services&) {
    BeginDay(call);
    WebResponse::Services reply;
    // Said until something is bought, since a reply may get lost.
    reply.refreshDailyContent = call.account.dailyGiftRepeatPurchasesCount == 0;
    const std::string never = DateTime::Min().ToText();
    for (const DSGameevent& event : TableDataManager::TableOf<DSGameevent>())
        reply.userEvent.push_back({.id = std::to_string(event.Key()), .eventID = event.Key(), .expire = never});
    reply.userEventSurpriseShop.lastPurchase = never;
    reply.userEventSeasonPass.lastRefreshQuest = never;
    reply.userFlipCard.lastFlipCard = never;
    reply.userLooting.lastWatchingAdvertisement = never;
    return reply;
}
const Operation operation(Services);
}  // namespace
