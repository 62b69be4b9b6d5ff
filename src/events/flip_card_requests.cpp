/*
 * Sends the requests of the card event and applies their replies to the player's board, items and
 * flips. Replies that carry a board go through TakeOver, those that earn a flip through TakeFlip,
 * and the caller's callback comes last, when the new state can be read.
 */
#include "events/flip_card_requests.h"

#include "common/wire/event_operations.h"
#include "core/changes.h"
#include "economy/server_steps.h"
#include "net/web_request_manager.h"
#include "player/game_event.h"
#include "player/new_request.h"

namespace {
void TakeOver(const ServerParameter::EventFlipCard& board) {
    GameEvent::Load(board);
    Changes::Note(Change::Events);
}

// Shared by the film and the pass. The flip is set, not added up, so earning it twice in a row
// leaves the same state as once.
void TakeFlip() {
    CreditAdvertisement();
    GameEvent::UserFlipCard->m_availableFlip = true;
}
}  // namespace

WebTask WebRequestAPI::FlipCard(int32_t index, OnPurchased callback) {
    auto request = NewRequest<WebRequest::FlipCard>();
    request.index = index;
    return WebRequestManager::Instance().Request(request, [callback](const WebResponse::FlipCard& reply) {
        TakeOver(reply.userFlipCard);
        // Taken before GrantItems, which would otherwise already have changed the counts that the
        // callback receives as the previous ones.
        const Items previous = CountsBefore(reply.given);
        GrantItems(reply.given, false, true);
        callback(previous, reply.given);
    });
}

WebTask WebRequestAPI::RefreshFlipCardSetting(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::RefreshFlipCardSetting>(),
                                                 [callback](const WebResponse::RefreshFlipCardSetting& reply) {
                                                     TakeOver(reply.userFlipCard);
                                                     callback();
                                                 });
}

WebTask WebRequestAPI::WatchingAdvertisementFlipCardEvent(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::WatchingAdvertisementFlipCardEvent>(),
                                                 [callback] {
                                                     TakeFlip();
                                                     callback();
                                                 });
}

WebTask WebRequestAPI::AdvertisementPassFlipCardEvent(Callback<> callback) {
    return WebRequestManager::Instance().Request(NewRequest<WebRequest::AdvertisementPassFlipCardEvent>(), [callback] {
        // Spent with the reply, so asking alone costs no pass here. This is the one difference
        // from watching a film.
        SpendPass();
        TakeFlip();
        callback();
    });
}
