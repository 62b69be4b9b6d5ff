#include "core/app_settings.h"

#include "data/user_data.h"
#include "data/user_prefs.h"

namespace {
void SavePlayer() {
    if (!UserData::IsInit()) return;
    UserData::Save();
    UserPrefs::Flush();
}
}  // namespace

void AppSettings::OnLateFrame() {
    if (UserPrefs::IsDue() && UserData::IsInit()) UserData::Save();
}

void AppSettings::OnFocus(bool gained) {
    if (!gained) SavePlayer();
}

void AppSettings::OnQuit() { SavePlayer(); }

REGISTER_COMPONENT(AppSettings);
