/*
 * Tells by its template whether a named screen or scene can be opened, and answers with a toast
 * when it can't.
 */
#include "ui/opens_later.h"

#include "core/game_notification_manager.h"
#include "data/localization.h"
#include "engine/resources.h"
#include "engine/text_template.h"
#include "ui/ui_load_info.h"
#include "ui/ui_manager.h"

bool IsOpenYet(std::string_view screenOrScene) {
    const std::string& screen = UILoadInfo::Instance().GetUIPrefebPath(screenOrScene);
    // A name without a screen path is taken for a scene: Aquarium is looked up as Scenes/Aquarium.
    return Resources::Exists<Template>(screen.empty() ? fmt::format("Scenes/{}", screenOrScene) : screen);
}

bool OpensLater(std::string_view screenOrScene) {
    if (IsOpenYet(screenOrScene)) return false;
    GameNotificationManager::Toast(Text(20018));
    return true;
}

void OpenScreen(std::string_view name) {
    if (!OpensLater(name)) UIManager::Instance().ShowUI(name);
}
