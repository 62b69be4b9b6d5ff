/*
 * Reveals the first thing from an opened box, in step with clips. OnShow starts the arrival,
 * OnIdleBox changes to the waiting clip, and a tap on "Btn_Next" fills the slot and plays the
 * opening. Closing leads on to ShowComplete if a box was opened.
 */
#include "events/ui_surprise_randombox_reward_get.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/operation.h"
#include "shop/ui_shop_randombox_reward_slot.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISurpriseRandomboxRewardGet);
// Makes the method known by its name, by which a clip can call it.
REGISTER_OPERATION(UISurpriseRandomboxRewardGet, OnIdleBox);

namespace {
constexpr const char* Arrives = "Surprisebox_RewardGet";
constexpr const char* Opens = "Surprisebox_RewardOpen_Normal";
constexpr const char* Waits = "Surprisebox_Idle";
}  // namespace

UISurpriseRandomboxRewardGet::UIArgument UISurpriseRandomboxRewardGet::Sample() {
    return {
        .m_previous = {{2012024, "0"}},
        .m_given = {{2012024, "1"}},
        .m_randombox = TableDataManager::GetData<DSProducts_Randombox>(205001),
    };
}

void UISurpriseRandomboxRewardGet::OnCreate() {
    UIBoxOpening::OnCreate();
    AddClickListener<&UISurpriseRandomboxRewardGet::OnOk>("Btn_Close");
    GetButton("Btn_Next")->AddListener([this] { OnNext(); });
}

void UISurpriseRandomboxRewardGet::OnShow() {
    UIBoxOpening::OnShow();
    m_index = 0;
    Play(Arrives);
}

void UISurpriseRandomboxRewardGet::OnNext() {
    // The index leaves 0 at the first reveal, so further taps do nothing until OnShow resets it.
    // An empty result has no entry 0 to fill the slot with.
    if (m_index > 0 || IsClosing() || !m_opened || m_opened->m_given.empty()) return;
    // Filled before the clip starts, so that it never opens on an empty slot.
    Fill(*m_directingSlot, 0);
    m_index = 1;
    Play(Opens, Arrives);
}

void UISurpriseRandomboxRewardGet::OnIdleBox() { Play(Waits); }

void UISurpriseRandomboxRewardGet::OnOk() {
    Hide();
    if (m_opened) ShowComplete();
}

void UISurpriseRandomboxRewardGet::CloseShop() const { UIManager::Instance().Hide("UISurprise"); }
