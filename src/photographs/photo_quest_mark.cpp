/*
 * Asks every frame whether the camera quest is due, once user data is there.
 */
#include "photographs/photo_quest_mark.h"

#include "data/signed_in.h"
#include "engine/scene_object.h"
#include "player/quest_container.h"
#include "ui/news_mark.h"

REGISTER_COMPONENT(PhotoQuestMark);

void PhotoQuestMark::OnFrame() { m_mark->Show(UserData::IsInit() && UserData::UserQuest->IsCameraQuestDue()); }
