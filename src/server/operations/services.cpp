#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/letters.h"
#include "server/selling.h"

namespace {
// Letters, and what goes on in the world of the whale.
WebResponse::Services Services(Call& call, const WebRequest::Services&) {
    BeginDay(call);
    WebResponse::Services reply;
    // Said until something is bought, since a reply may get lost.
    reply.refreshDailyContent = call.account.dailyGiftRepeatPurchasesCount == 0;
    reply.userMailBox = LettersFor(call);
    const std::string never = DateTime::Min().ToText();
    for (const DSGameevent& event : TableDataManager::TableOf<DSGameevent>())
        reply.userEvent.push_back({.id = std::to_string(event.Key()), .eventID = event.Key(), .expire = never});
    reply.userEventSurpriseShop = call.player.surpriseShop;
    reply.userEventSeasonPass.lastRefreshQuest = never;
    reply.userFlipCard.lastFlipCard = never;
    reply.userLooting.lastWatchingAdvertisement = never;
    return reply;
}
const Operation operation(Services);
}  // namespace
