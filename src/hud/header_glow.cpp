#include "hud/header_glow.h"

#include "core/resource_manager.h"
#include "data/user_prefs.h"
#include "engine/scene_object.h"

void GlowOnce(SceneObject& button, const std::string& name, float seconds) {
    if (!UserPrefs::GetBool(name, true)) return;
    if (!button.Find(name))
        if (SceneObject* glow = ResourceManager::SpawnEffect("UI/Header/eff_Glow", seconds, &button))
            glow->SetName(name);
    UserPrefs::SetBool(name, false);
}

void StopGlow(SceneObject& button, std::string_view name) {
    if (SceneObject* glow = button.Find(name)) glow->SetActive(false);
}
