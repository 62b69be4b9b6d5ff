/*
 * Saves UserPrefs on losing focus and on quitting; gaining focus saves nothing.
 */
#include "core/app_settings.h"

#include "data/user_prefs.h"

void AppSettings::OnFocus(bool gained) {
    if (!gained) UserPrefs::Save();
}

void AppSettings::OnQuit() { UserPrefs::Save(); }

REGISTER_COMPONENT(AppSettings);
