#include <algorithm>

#include "common/wire/event_operations.h"
#include "server/letters.h"
#include "server/live_events.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
// What was paid in earlier sign-ins and never had. A reply of this one may still be under way.
std::vector<ServerParameter::Item> ReturnPledges(Call& call, const std::vector<int64_t>& unheard) {
    std::vector<ServerParameter::Item> returned;
    std::erase_if(call.player.pledges, [&](const Player::Pledge& pledge) {
        if (pledge.mark > call.player.FirstMark()) return false;
        if (std::ranges::count(unheard, pledge.mark) != 0) returned.push_back({pledge.itemID, "1"});
        return true;
    });
    GrantItems(call, returned);
    return returned;
}

// Letters, and what goes on in the world of the whale. With them comes all that the player is owed.
WebResponse::Services Services(Call& call, const WebRequest::Services& request) {
    BeginDay(call);
    WebResponse::Services reply;
    // Said until something is bought, since a reply may get lost.
    reply.refreshDailyContent = call.account.dailyGiftRepeatPurchasesCount == 0;
    reply.userMailBox = LettersFor(call);
    reply.given = ReturnPledges(call, request.unheard);
    std::ranges::move(BeginEventDay(call, request.doing), std::back_inserter(reply.given));
    reply.userEvent = EventsFor(call);
    reply.userEventSurpriseShop = call.player.surpriseShop;
    reply.userEventSeasonPass = call.player.seasonPass;
    reply.userFlipCard = call.player.flipCard;
    reply.userLooting = call.player.looting;
    return reply;
}
const Operation operation(Services);
}  // namespace
