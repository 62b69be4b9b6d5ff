#include "net/restart_popup.h"

#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/words.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

void ShowRestartPopup(std::string message) {
    constexpr int32_t WhaleIsFineText = 137;
    UIManager::Instance().StopWaiting();
    if (UISystemMessagePopup::IsTelling()) return;  // that there is no connection, which leads to the same place
    // Above what a guide has dimmed, or nobody could answer that either.
    UISystemMessagePopup::Tell({.m_titleText = Text(Words::SomethingWentWrong),
                                .m_messageText = message.empty() ? Text(WhaleIsFineText) : std::move(message),
                                .m_positive = &SceneController::Restart});
}

void ShowRetryPopup(int32_t reasonTextID, std::function<void()> again) {
    UISystemMessagePopup::Tell({.m_titleText = Text(Words::SomethingWentWrong),
                                .m_messageText = Text(reasonTextID),
                                .m_positiveBtnText = Text(Words::TryAgain),
                                .m_positive = std::move(again)});
}
