#pragma once

#include "engine/play/play_hand.h"

// The game's process of a play: does the lines that the driver sends over the channel, until the play is over or the
// driver has gone. In a window time runs as a player sees it, without one as fast as it can.
void FollowPlay(int channelFile, PlayHand::Opener open, PlayHand::Entrance entrance, PlayHand::Services services,
                CuriousPlayer::Life life);
