#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "core/mono_scheduler.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "net/web_request_api.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "scenes/main_controller.h"
#include "tutorial/ui_tutorial_dialogue.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

// The guides that point at something in UICharacterFocusing.

void UICharacterFocusing::StartCharacterFocusingGuide() {
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::CharacterFocusing));
}

void UICharacterFocusing::StartCharacterInventoryGuide() {
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::CharacterInventory));
}

void UICharacterFocusing::StartSpecialSkinGuide() {
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::SpecialSkin));
}

void UICharacterFocusing::StartFootPartsGuide() {
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::FootParts));
}
