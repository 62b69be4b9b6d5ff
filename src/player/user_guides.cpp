/*
 * Holds the tutorial flag and the guides' bits, and looks up a guide by its number in them.
 */
#include "player/user_guides.h"

#include "common/game_util.h"
#include "data/signed_in.h"

bool UserData::CompetedTutorial = OfPlayer(CompetedTutorial);
int32_t UserData::CompletedGuideField = OfPlayer(CompletedGuideField);

bool UserData::HasCompletedGuide(GuideField guide) {
    return GameUtil::CheckBitField(CompletedGuideField, static_cast<int32_t>(guide));
}
