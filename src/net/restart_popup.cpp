#include "net/restart_popup.h"

#include "common/tables/general_rows.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

void ShowRestartPopup(std::string message) {
    const auto text = [](int32_t id) { return Localization::GetText<DSStringtable>(id, "Text_"); };
    // A locked screen would swallow the tap on the button.
    UIManager::Instance().SetScreenUnlock();
    UIMessagePopup::Tell({.m_titleText = text(18),
                          .m_messageText = message.empty() ? text(137) : std::move(message),
                          .m_positive = &SceneController::Restart});
}
