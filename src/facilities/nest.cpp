/*
 * Keeps the bubble in step with the day's present: OnUpdate fetches it while the nest is full and
 * puts it away afterwards. A tap leads to the popup, and its callback to the screen of the reward.
 */
#include "facilities/nest.h"

#include "bubbles/floating_ui.h"
#include "core/island.h"
#include "data/signed_in.h"
#include "engine/scene_object.h"
#include "facilities/ui_nest_reward_get.h"
#include "facilities/ui_nest_reward_popup.h"
#include "player/daily_reset.h"
#include "player/nest_reward_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(Nest);

bool Nest::IsFull() const {
    const NestRewardData* last = UserData::UserNestReward->Get(m_facilitiesId);
    // A nest without a record has never given anything, so it counts as full.
    return !last || UserData::DailyContentsResetCheck(last->m_lastRewardDate);
}

void Nest::OnUpdate(float /*dt*/) {
    if (!m_isPlayed || !UserData::IsInit()) return;
    if (IsFull()) {
        if (!m_floatingUI) SetFloatingUI();
    } else if (m_floatingUI) {
        m_floatingUI->Owner()->SetActive(false);
        m_floatingUI = nullptr;
    }
}

void Nest::SetFloatingUI() {
    m_floatingUI = FloatingUI::Get(FloatingUI::Nest, Island::Instance()->WorldSpaceCanvas());
    // Without a bubble the member stays null, and the next update tries again.
    if (!m_floatingUI) return;
    m_floatingUI->Active(GetFloatingUITarget());
    m_floatingUI->SetCallBack([id = m_facilitiesId] {
        UIManager::Instance().ShowUI<UINestRewardPopup>(
            {.m_nestID = id, .m_callback = [id] { UIManager::Instance().ShowUI<UINestRewardGet>({.m_nestID = id}); }});
    });
}
