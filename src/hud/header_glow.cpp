/*
 * Puts a glow on a header button once and unfolds the menu around it. The name is both the
 * preference key and the name of the child object, by which StopGlow finds it.
 */
#include "hud/header_glow.h"

#include <algorithm>

#include "core/resource_manager.h"
#include "data/user_prefs.h"
#include "engine/scene_object.h"
#include "hud/ui_header_events_menu.h"

void GlowOnce(SceneObject& button, const std::string& name, float seconds) {
    constexpr float ReadingSeconds = 8;  // then what it lies over is the better picture
    if (!UserPrefs::GetBool(name, true)) return;
    if (!button.Find(name))
        if (SceneObject* glow = ResourceManager::SpawnEffect("UI/Header/eff_Glow", seconds, &button))
            glow->SetName(name);
    UserPrefs::SetBool(name, false);
    // A glow of 20 seconds unfolds the menu for 8, one of 5 for 5.
    if (auto* folded = button.GetInParents<UIHeaderEventsMenu>()) folded->Unfold(std::min(seconds, ReadingSeconds));
}

void StopGlow(SceneObject& button, std::string_view name) {
    if (SceneObject* glow = button.Find(name)) glow->SetActive(false);
}
