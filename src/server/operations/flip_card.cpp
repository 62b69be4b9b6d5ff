#include <algorithm>

#include "common/flip_board.h"
#include "common/tables/game_setting.h"
#include "common/wire/event_operations.h"
#include "server/flip_cards.h"
#include "server/server_steps.h"

// The cards of the picnic. A player turns one after the other: the first ones of a day freely, some more for a film or
// a pass each.

namespace {
void GiveFlip(Call& call) {
    ServerParameter::EventFlipCard& board = call.player.flipCard;
    if (board.availableFlip) throw Refusal("The player can turn a card already.");
    if (board.flipCount >= FlipBoard::FlipsOfDay()) throw Refusal("No more cards can be turned today.");
    board.availableFlip = true;
    CreditAdvertisement(call);
}

WebResponse::Response WatchingAdvertisementFlipCardEvent(Call& call,
                                                         const WebRequest::WatchingAdvertisementFlipCardEvent&) {
    GiveFlip(call);
    return {};
}
const Operation film(WatchingAdvertisementFlipCardEvent);

WebResponse::Response AdvertisementPassFlipCardEvent(Call& call, const WebRequest::AdvertisementPassFlipCardEvent&) {
    SpendPass(call);
    GiveFlip(call);
    return {};
}
const Operation pass(AdvertisementPassFlipCardEvent);

// Turns a card up. Its twin, if that is the one that waits beside it, goes with it. Two that differ stay to be seen
// until the next one is turned.
bool Turn(ServerParameter::EventFlipCard& board, size_t index) {
    auto& cards = board.flipped;
    if (std::ranges::count(cards, FlipBoard::Up) > 1) std::ranges::replace(cards, FlipBoard::Up, FlipBoard::Down);
    const auto other = static_cast<size_t>(std::ranges::find(cards, FlipBoard::Up) - cards.begin());
    const bool isPair = other < cards.size() && board.setting[other] == board.setting[index];
    cards[index] = FlipBoard::Up;
    if (isPair) cards[index] = cards[other] = FlipBoard::Matched;
    return isPair;
}

WebResponse::FlipCard FlipCard(Call& call, const WebRequest::FlipCard& request) {
    ServerParameter::EventFlipCard& board = call.player.flipCard;
    const auto index = static_cast<size_t>(request.index);
    if (!board.availableFlip) throw Refusal("No card can be turned now.");
    if (index >= board.flipped.size() || board.flipped[index] != FlipBoard::Down)
        throw Refusal("This card doesn't lie face down.");
    WebResponse::FlipCard reply;
    if (Turn(board, index)) reply.given = ContentsOf(board.setting[index]);
    GrantItems(call, reply.given);
    ++board.flipCount;
    board.availableFlip = board.flipCount < GameSetting::EventInt("FlipCardDailyFreeCount");
    board.lastFlipCard = call.now.ToText();
    reply.userFlipCard = board;
    return reply;
}
const Operation flip(FlipCard);

WebResponse::RefreshFlipCardSetting RefreshFlipCardSetting(Call& call, const WebRequest::RefreshFlipCardSetting&) {
    ServerParameter::EventFlipCard& board = call.player.flipCard;
    if (FlipBoard::IsOpen(board.flipped)) throw Refusal("There are still cards on the blanket.");
    ++board.clear;
    DealFlipCards(board);
    return {{}, board};
}
const Operation deal(RefreshFlipCardSetting);
}  // namespace
