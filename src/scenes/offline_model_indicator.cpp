/*
 * Rings a clock while there is accumulated offline time, and hangs a bubble over it. A tap on the
 * bubble opens a popup, whose answer comes back to OnRewards with the choice about the
 * advertisement. That ends the ringing, hides the bubble and collects the rewards.
 */
#include "scenes/offline_model_indicator.h"

#include "bubbles/floating_ui.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/clip_player.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "scenes/main_controller.h"
#include "scenes/ui_offline_popup.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(OfflineModelIndicator);

void OfflineModelIndicator::OnCreate() {
    m_uiTarget = Owner()->Find("UITarget");
    m_indicator->SetActive(false);
}

void OfflineModelIndicator::OnUpdate(float) {
    if (OfflineManager::Instance().AccumulatedTime == 0) return;
    // The indicator's own active state tells whether the ringing has begun, so the alarm sounds
    // once and not in each update.
    if (!m_indicator->IsActiveSelf()) {
        Ring(true);
        SoundManager::Instance().PlaySFX("Sound/AlarmClock");
    }
    // A bubble that has been hidden while time is still due is replaced in the next update.
    if (m_floatingUI && m_floatingUI->Owner()->IsActiveSelf()) return;
    m_floatingUI = FloatingUI::Get(FloatingUI::Offline, MainController::Instance()->WorldSpaceCanvas());
    m_floatingUI->Active(&*m_uiTarget);
    m_floatingUI->SetCallBack([this] { OnRewards(); });
}

void OfflineModelIndicator::Ring(bool rings) {
    m_indicator->SetActive(rings);
    Need<ClipPlayer>().CrossFade(rings ? "Ring" : "Idle");
}

void OfflineModelIndicator::OnRewards() {
    UIManager::Instance().ShowUI<UIOfflinePopup>(
        {.m_callback = [this](bool advertisement) { OnRewards(advertisement); }});
}

void OfflineModelIndicator::OnRewards(bool advertisement) {
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_Clock", 5, &*m_uiTarget);
    Ring(false);
    m_floatingUI->Owner()->SetActive(false);
    if (advertisement) SoundManager::Instance().PlaySFX("Sound/FX/Button/SD_Ui_HeartB_02");
    const ItemContainer& inventory = *UserData::UserInventory;
    // The hidden bubble is still referenced, because its position is where the items start from.
    MassiveCollectingItemUI::Action({inventory.GoldID(), inventory.HeartID()}, m_floatingUI->Owner()->Position(),
                                    advertisement ? 20 : 10);
    OfflineManager::Instance().GetRewards(advertisement);
}
