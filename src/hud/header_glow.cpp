#include "hud/header_glow.h"

#include "core/resource_manager.h"
#include "data/user_prefs.h"
#include "engine/scene_object.h"
#include "hud/ui_header_events_menu.h"

void GlowOnce(SceneObject& button, const std::string& name, float seconds) {
    if (!UserPrefs::GetBool(name, true)) return;
    if (!button.Find(name))
        if (SceneObject* glow = ResourceManager::SpawnEffect("UI/Header/eff_Glow", seconds, &button))
            glow->SetName(name);
    UserPrefs::SetBool(name, false);
    if (auto* folded = button.GetInParents<UIHeaderEventsMenu>()) folded->Unfold(seconds);
}

void StopGlow(SceneObject& button, std::string_view name) {
    if (SceneObject* glow = button.Find(name)) glow->SetActive(false);
}
