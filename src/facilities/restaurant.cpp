/*
 * Runs the cook's endless round of animations and what the restaurant does when first played. The
 * worker's coroutine draws an action by weight, waits for its clips and draws again. The facility
 * puts up its bubble, starts the kitchen and invites guests only while m_isPlayed is unset, but
 * calls the base class's Play every time.
 */
#include "facilities/restaurant.h"

#include <ranges>

#include "actors/character_anim.h"
#include "actors/gastronomer_folk.h"
#include "bubbles/floating_ui.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "kitchen/food_stuff.h"
#include "net/server_sync_time.h"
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
    // The table comes before PlayAnimation, which asks for one of its states by name.
    m_animation->m_stateNames = {{State::Idle, {{"NP_CO_00_Stir", 10000}}},
                                 {Taste, {{"NP_CO_00_Taste", 10000}}},
                                 {Salt, {{"NP_CO_00_Spray", 10000}}}};
    PlayAnimation(State::Idle, false);
}

Routine RestaurantWorker::OnUpdate() {
    // The weights add up to 10000, so about one round in ten tastes and salts.
    const LotteryLogic::Weights<std::string> choiceAction{{"idle", 9000}, {"event", 1000}};
    while (true) {
        std::string action;
        LotteryLogic::Choice(choiceAction, action);
        if (action == "event") {
            co_await OnAnimation(Taste);
            // Spawned before the wait below, so that the salt falls during the clip and not after
            // it.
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
        InviteGourmets();
    }
    WorkingFacility::Play();
}

// Others on each visit to the island.
void Restaurant::InviteGourmets() {
    constexpr size_t Guests = 2;
    std::vector<GastronomerFolk*> gourmets = Owner()->GetAllInChildren<GastronomerFolk>(true);
    // The millisecond of the clock varies the order; with fewer than two guests, take simply ends
    // early.
    GameUtil::ShuffleArray(gourmets, Now().Millisecond());
    for (GastronomerFolk* guest : gourmets | std::views::take(Guests)) guest->Owner()->SetActive(true);
}

void Restaurant::ShowSteam(bool on) {
    if (SceneObject* steam = Owner()->Find("CookingSteam")) steam->SetActive(on);
}
