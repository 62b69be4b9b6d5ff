/*
 * Hands a picture or film to the device's gallery and turns the answer into a toast, or into a
 * popup when permission is lacking. The button is disabled before the request and enabled again on
 * each of these ways.
 */
#include "photographs/album.h"

#include "common/game_util.h"
#include "core/application_mode.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/button.h"
#include "engine/log.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_message_popup.h"

namespace {
constexpr int32_t AllowAccessText = 815, SavedText = 20010;
}

void Album::Keep(Gallery::Kind kind, const std::filesystem::path& file, Ref<Button> button,
                 std::function<void()> saved) {
    Gallery& gallery = Gallery::Instance();
    const std::string folder = gallery.FolderOf(kind, ApplicationMode::ProductName);
    const auto rest = [button](bool on) {
        if (button) button->SetInteractable(!on);
    };
    // Releases the button before looking at the result, so that a failure lets the player try
    // again.
    const auto answer = [folder, rest, saved = std::move(saved)](bool isSaved) {
        rest(false);
        if (!isSaved) return GameNotificationManager::Toast(Text(Words::CantBeSaved));
        GameNotificationManager::Toast(GameUtil::Format(Text(SavedText), folder));
        if (saved) saved();
    };
    rest(true);
    // The button has to rest before this call, because `answer` is what wakes it.
    if (gallery.Save(kind, file, ApplicationMode::ProductName, GameUtil::NewGuid(), answer) ==
        Gallery::Permission::Granted)
        return;
    rest(false);
    Log::Error("[Gallery] there is no permission to keep {}", file.string());
    UIMessagePopup::Tell(
        {.m_titleText = Text(Words::Notice), .m_messageText = GameUtil::Format(Text(AllowAccessText), folder)});
}
