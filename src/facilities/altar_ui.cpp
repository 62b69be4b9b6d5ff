/*
 * Fills a drop by the time since water was last taken, and offers a button once the wait is over.
 * Each update reads the stored time anew, so a gain empties the drop without further notice.
 */
#include "facilities/altar_ui.h"

#include "common/tables/game_setting.h"
#include "economy/facilities_logic.h"
#include "engine/scene_object.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "player/user_duration.h"

REGISTER_COMPONENT(AltarUI);

AltarUI* AltarUI::Get() { return Take<AltarUI>("UI/Common/AltarUI", SceneCanvas()); }

void AltarUI::OnCreate() {
    WorldWidget::OnCreate();
    m_lifeGivingWaterGainTime = GameSetting::Int("LifeGivingWaterGainTime");
    AddClickListener("Btn_Gain", "GainLifeGivingWater", [this] { GainLifeGivingWater(); });
}

void AltarUI::Active(SceneObject* target) {
    Show(target);
    FadeIn();
}

void AltarUI::OnUpdate(float /*dt*/) {
    if (!Owner()->IsActive()) return;
    const DateTime last = UserData::UserDuration->m_lifeGivingWaterGain;
    const bool isReady = HavePassed(m_lifeGivingWaterGainTime, last);
    // With a wait of 600 seconds, 150 give 0.25. Past the wait the share exceeds 1, and isReady
    // brings the button.
    const double share = Now().SecondsSince(last) / m_lifeGivingWaterGainTime;
    GetImage("Progress")->SetFillAmount(static_cast<float>(share));
    SetActive("Empty", !isReady);
    GetButton("Btn_Gain")->Owner()->SetActive(isReady);
}

void AltarUI::GainLifeGivingWater() {
    // A refused gain ends here, and no items fly.
    if (!FacilitiesLogic::OnLifeGivingWater()) return;
    MassiveCollectingItemUI::Action(GameSetting::Int("LifeGivingWaterGainItemID"), Owner()->Position(), 10);
}
