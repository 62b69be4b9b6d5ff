/*
 * Presents a newly hatched helper with its level, name and bonus lines while a short scene plays.
 * Show takes the helper from the argument and starts the routine, which turns it to the camera,
 * pauses its AI, plays the effect, animation and sound, and then lets it go. Both buttons close
 * the screen and reset the camera, but OnCamera leaves the reset to the callback of the next
 * screen.
 */
#include "residents_ui/ui_npc_growth_up.h"

#include "actors/npc_ai.h"
#include "actors/npc_base_model.h"
#include "actors/npc_bonus.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "photographs/ui_camera.h"
#include "ui/screen_lock.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UINpcGrowthUp);

void UINpcGrowthUp::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UINpcGrowthUp::OnOk>("Btn_Ok");
    AddClickListener<&UINpcGrowthUp::OnCamera>("Btn_Camera");
}

void UINpcGrowthUp::Show() {
    UIBase::Show();
    const auto born = GetArgument<UIArgument>();
    m_model = born ? born->m_model : nullptr;
    if (!m_model) return;
    const NpcData* npc = m_model->GetData();
    SetText("LevelText", GameUtil::Format(Text(Words::Level), npc->m_level));
    SetText("NameText", Localization::GetText(born->m_data->Title_));
    SetText("DescText", BonusLines(npc->m_setting));
    StartRoutine(OnGrowthUp());
}

Routine UINpcGrowthUp::OnGrowthUp() {
    constexpr float HatchSeconds = 0.5f, JoySeconds = 1.2f, EffectSeconds = 5;
    // Lives as long as the routine does, so it covers both waits, 0.5 + 1.2 = 1.7 seconds.
    const ScreenLock lock = ScreenLock::Take();
    SceneObject* body = m_model->Owner();
    body->SetRotation(CameraManager::Instance().m_worldCamera->FrontAt(body->Position()));
    m_model->AI()->ResetDoingNow(true);
    // Keeps the helper's own behaviour out of the scene; the last line must lift it again.
    m_model->AI()->SetPause(true);
    ResourceManager::SpawnEffect("Prefab/FX/FX_NP_Hatching", body->Position(), EffectSeconds, body);
    co_await Seconds{HatchSeconds};
    // The helper may have gone during a wait, so m_model is checked again after each.
    if (m_model) m_model->PlayAnimation(CharacterAnimationState::Event1, true);
    SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc1");
    co_await Seconds{JoySeconds};
    if (m_model) m_model->AI()->SetPause(false);
}

void UINpcGrowthUp::OnOk() {
    Hide();
    if (Island* island = Island::Instance()) island->OnResetCamera();
}

void UINpcGrowthUp::OnCamera() {
    Hide();
    UIManager::Instance().ShowUI<UICamera>({.m_callback = [] {
        if (Island* island = Island::Instance()) island->OnResetCamera();
    }});
}
