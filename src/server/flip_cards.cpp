/*
 * Lays two cards of each reward in random order, and renews the day's flips without touching a
 * board that is laid out already.
 */
#include "server/flip_cards.h"

#include <limits>

#include "common/flip_board.h"
#include "engine/random.h"

namespace {
// Nobody may foresee where the cards lie.
struct Luck {
    using result_type = uint32_t;
    static constexpr uint32_t min() { return 0; }
    static constexpr uint32_t max() { return std::numeric_limits<uint32_t>::max(); }
    uint32_t operator()() const { return Random::Secure(); }
};
}  // namespace

void DealFlipCards(ServerParameter::EventFlipCard& board) {
    board.setting.clear();
    for (const int32_t package : FlipBoard::Rewards(board.clear)) board.setting.insert(board.setting.end(), 2, package);
    std::ranges::shuffle(board.setting, Luck());
    // Comes after the cards are in, as it takes their number: rewards 7 and 9 give four cards and
    // four places that are down.
    board.flipped.assign(board.setting.size(), FlipBoard::Down);
}

void BeginDayOfFlipCards(Call& call) {
    call.player.flipCard.flipCount = 0;
    call.player.flipCard.availableFlip = true;
    if (call.player.flipCard.setting.empty()) DealFlipCards(call.player.flipCard);
}
