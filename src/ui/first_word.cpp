/*
 * Waits until its object is shown, then hands its text to ToastOnce and stays quiet afterwards.
 */
#include "ui/first_word.h"

#include "data/localization.h"
#include "engine/interface/interface.h"
#include "engine/scene_object.h"
#include "ui/game_notification_manager.h"

REGISTER_COMPONENT(FirstWord);

void FirstWord::OnLateFrame() {
    if (m_isTold || !Interface::IsShown(*Owner())) return;
    m_isTold = true;
    GameNotificationManager::ToastOnce(m_of, Text(m_textID));
}
