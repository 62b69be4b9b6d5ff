#include "photographs/photo_quest_mark.h"

#include "engine/scene_object.h"
#include "player/quest_container.h"
#include "player/user_data.h"

REGISTER_COMPONENT(PhotoQuestMark);

void PhotoQuestMark::OnFrame() {
    m_mark->SetActive(UserData::IsInit() && UserData::UserQuest->IsCameraQuestDue());
}
