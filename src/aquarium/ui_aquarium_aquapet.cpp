/*
 * A tap on a pet opens its preview popup by id, unless no free one is left: then a toast appears
 * instead.
 */
#include "aquarium/ui_aquarium_aquapet.h"

#include "aquarium/ui_aquarium_pet_preview_popup.h"
#include "data/localization.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIAquariumAquapet);

void UIAquariumAquapet::OnSelect(const SlotInfo& slot) {
    constexpr int32_t AllSwimText = 20042;
    if (slot.m_count <= 0) return GameNotificationManager::Toast(Text(AllSwimText));
    UIAquariumPetPreviewPopup::Open(slot.m_id);
}
