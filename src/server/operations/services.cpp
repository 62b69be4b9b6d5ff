#include "server/letters.h"
#include "server/live_events.h"
#include "server/selling.h"

namespace {
// Letters, and what goes on in the world of the whale. With them comes all that the player is owed.
WebResponse::Services Services(Call& call, const WebRequest::Services& request) {
    BeginDay(call);
    WebResponse::Services reply;
    // Said until something is bought, since a reply may get lost.
    reply.refreshDailyContent = call.account.dailyGiftRepeatPurchasesCount == 0;
    reply.userMailBox = LettersFor(call);
    reply.given = BeginEventDay(call, request.doing);
    reply.userEvent = EventsFor(call);
    reply.userEventSurpriseShop = call.player.surpriseShop;
    reply.userEventSeasonPass = call.player.seasonPass;
    reply.userFlipCard = call.player.flipCard;
    reply.userLooting = call.player.looting;
    return reply;
}
const Operation operation(Services);
}  // namespace
