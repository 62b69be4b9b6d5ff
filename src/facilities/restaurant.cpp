#include "facilities/restaurant.h"

#include "actors/character_anim.h"
#include "bubbles/floating_ui.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "kitchen/food_stuff.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(RestaurantWorker);
REGISTER_COMPONENT(Restaurant);

namespace {
using State = CharacterAnimationState;

constexpr State Taste = State::Event1, Salt = State::Event2;
}  // namespace

void RestaurantWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_effectPoint = Owner()->Find("EffectPoint");
    m_animation->m_stateNames = {{State::Idle, {{"NP_CO_00_Stir", 10000}}},
                                 {Taste, {{"NP_CO_00_Taste", 10000}}},
                                 {Salt, {{"NP_CO_00_Spray", 10000}}}};
    PlayAnimation(State::Idle, false);
}

Routine RestaurantWorker::OnUpdate() {
    const LotteryLogic::Weights<std::string> choiceAction{{"idle", 9000}, {"event", 1000}};
    while (true) {
        std::string action;
        LotteryLogic::Choice(choiceAction, action);
        if (action == "event") {
            co_await OnAnimation(Taste);
            ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Solt", 10, &*m_effectPoint);
            co_await OnAnimation(Salt);
        } else {
            co_await OnAnimation(State::Idle);
        }
    }
}

void Restaurant::Play() {
    if (!m_isPlayed) {
        m_floatingUI = FloatingUI::Get(FloatingUI::FoodCraft, MainController::Instance()->WorldSpaceCanvas());
        m_floatingUI->Active(Owner()->Find("UIFunctionTarget"));
        m_floatingUI->SetCallBack([] { MainController::Instance()->OnFoodCraftFocusIn(); });
        if (m_foodStuff) m_foodStuff->Play();
    }
    WorkingFacility::Play();
}

void Restaurant::ShowSteam(bool on) {
    if (SceneObject* steam = Owner()->Find("CookingSteam")) steam->SetActive(on);
}
