#include "server/letters.h"
#include "server/live_events.h"
#include "server/selling.h"

namespace {
// Letters, and what goes on in the world of the whale.
WebResponse::Services Services(Call& call, const WebRequest::Services&) {
    BeginDay(call);
    WebResponse::Services reply;
    // Said until something is bought, since a reply may get lost.
    reply.refreshDailyContent = call.account.dailyGiftRepeatPurchasesCount == 0;
    reply.userMailBox = LettersFor(call);
    BeginEventDay(call);
    reply.userEvent = EventsFor(call);
    reply.userEventSurpriseShop = call.player.surpriseShop;
    reply.userEventSeasonPass = call.player.seasonPass;
    reply.userFlipCard = call.player.flipCard;
    reply.userLooting = call.player.looting;
    return reply;
}
const Operation operation(Services);
}  // namespace
