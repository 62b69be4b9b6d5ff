#include "photographs/album.h"

#include "common/game_util.h"
#include "core/application_mode.h"
#include "core/game_notification_manager.h"
#include "data/localization.h"
#include "engine/log.h"
#include "ui/ui_message_popup.h"

void Album::Keep(Gallery::Kind kind, const std::filesystem::path& file, std::function<void()> saved) {
    const auto answer = [saved = std::move(saved)](bool isSaved) {
        GameNotificationManager::Toast(Text(isSaved ? 20010 : 20070));
        if (isSaved && saved) saved();
    };
    if (Gallery::Instance().Save(kind, file, ApplicationMode::ProductName, GameUtil::NewGuid(), answer) ==
        Gallery::Permission::Granted)
        return;
    Log::Error("[Gallery] there is no permission to keep {}", file.string());
    UIMessagePopup::Tell({.m_titleText = Text(19), .m_messageText = Text(815), .m_positiveBtnText = Text(3)});
}
