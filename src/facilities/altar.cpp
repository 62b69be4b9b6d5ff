#include "facilities/altar.h"

#include "actors/character_anim.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "facilities/altar_ui.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(AltarWorker);
REGISTER_COMPONENT(Altar);

namespace {
using State = CharacterAnimationState;
}

void AltarWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_effectPoint = Owner()->Find("EffectPoint");
    m_staff = Owner()->Find("PT_SK_01");
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_Idle", 10000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {State::Event1, {{"NP_PR_00_OpenArms", 10000}}}};
    PlayAnimation(State::Idle, false);
}

Routine AltarWorker::OnUpdate() {
    const LotteryLogic::Weights<std::string> choiceAction{{"idle", 5000}, {"event", 5000}};
    while (true) {
        std::string action;
        LotteryLogic::Choice(choiceAction, action);
        m_staff->SetActive(action == "event");
        if (action == "event") {
            co_await OnAnimation(State::Event1);
            ResourceManager::SpawnEffect("Prefab/FX/FX_EN_Cloud", 5, &*m_effectPoint);
        } else {
            co_await OnAnimation(State::Idle);
        }
    }
}

void Altar::Play() {
    if (!m_isPlayed) {
        if (!m_altarUI) m_altarUI = AltarUI::Get();
        if (m_altarUI) m_altarUI->Active(Owner()->Find("UIFunctionTarget"));
        if (MainController* main = MainController::Instance()) main->StartAquaPetGuide();
    }
    WorkingFacility::Play();
}

void Altar::OnUpdate(float dt) {
    if (m_altarUI && m_isPlayed && Owner()->IsActive()) m_altarUI->OnUpdate(dt);
}
