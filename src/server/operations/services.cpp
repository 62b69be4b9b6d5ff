#include <algorithm>

#include "common/tables/game_define.h"
#include "common/wire/event_operations.h"
#include "server/letters.h"
#include "server/live_events.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
// One of what was paid and never had. A pass takes the reel back along that it had brought.
void Return(Call& call, int32_t itemID, WebResponse::Services& reply) {
    if (itemID == GameDefine::AdvertisementPassItemID()) {
        if (!call.player.ReturnPass()) return;
        reply.taken.push_back({CurrencyID("advertisement_point"), "1"});
    } else {
        GrantItems(call, {{itemID, "1"}});
    }
    reply.given.push_back({itemID, "1"});
}

// Those of earlier sign-ins. A reply of this one may still be under way.
void ReturnPledges(Call& call, const std::vector<int64_t>& unheard, WebResponse::Services& reply) {
    std::erase_if(call.player.pledges, [&](const Player::Pledge& pledge) {
        if (pledge.mark > call.player.FirstMark()) return false;
        if (std::ranges::count(unheard, pledge.mark) != 0) Return(call, pledge.itemID, reply);
        return true;
    });
}

// Letters, and what goes on in the world of the whale. With them comes all that the player is owed.
WebResponse::Services Services(Call& call, const WebRequest::Services& request) {
    BeginDay(call);
    WebResponse::Services reply;
    // Said until something is bought, since a reply may get lost.
    reply.refreshDailyContent = call.account.dailyGiftRepeatPurchasesCount == 0;
    ReturnPledges(call, request.unheard, reply);
    std::ranges::move(BeginEventDay(call, request.doing), std::back_inserter(reply.given));
    reply.userMailBox = LettersFor(call);  // one may bring what the last season owes
    reply.userEvent = EventsFor(call);
    reply.userEventSurpriseShop = call.player.surpriseShop;
    reply.userEventSeasonPass = call.player.seasonPass;
    reply.userFlipCard = call.player.flipCard;
    reply.userLooting = call.player.looting;
    return reply;
}
const Operation operation(Services);
}  // namespace
