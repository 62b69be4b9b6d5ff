#include "server/flip_cards.h"

void BeginDayOfFlipCards(Call& call) {
    call.player.flipCard.flipCount = 0;
    call.player.flipCard.availableFlip = true;
}
