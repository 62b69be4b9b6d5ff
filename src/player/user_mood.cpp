/*
 * Defines the mood and environment values that UserData::Init sets at a sign-in.
 */
#include "player/user_mood.h"

#include "data/signed_in.h"

int32_t UserData::SelectedMoodID = OfPlayer(SelectedMoodID);
int32_t UserData::CurrentEnvironment = OfPlayer(CurrentEnvironment);
DateTime UserData::NextUpdateEnvironmentDate = OfPlayer(NextUpdateEnvironmentDate);
