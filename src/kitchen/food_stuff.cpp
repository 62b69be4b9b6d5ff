/*
 * Runs the pile in the world: its bubble, its visible height and its deliveries. Play sets it up
 * once and starts the OnUpdate routine, which redraws the layer, waits out the delivery time,
 * sends birds and then delivers. Disabling stops the routine and enabling starts it again from the
 * top, so a wait that was under way begins anew.
 */
#include "kitchen/food_stuff.h"

#include "bubbles/floating_ui.h"
#include "bubbles/gain_value_ui.h"
#include "common/tables/whale_rows.h"
#include "core/changes.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "economy/facilities_logic.h"
#include "engine/scene_object.h"
#include "kitchen/food_pile.h"
#include "player/user_data.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(FoodStuff);

namespace {
constexpr float BirdsPutdownTime = 8;
}

void FoodStuff::Play() {
    // Before the user data is there, nothing is set up and m_init stays false, so a later call can
    // still do it.
    if (!UserData::IsInit() || m_init) return;
    m_floatingUI = FloatingUI::Get(FloatingUI::FoodStuff, Island::Instance()->WorldSpaceCanvas());
    m_floatingUI->Active(m_uiTarget.Get());
    m_floatingUI->SetCallBack([] { UIManager::Instance().ShowUI("UIWhaleFoodStuff"); });
    // The guide points at the bubble, so m_floatingUI must be set by now.
    StartFoodStuffGuide();
    m_routine = StartRoutine(OnUpdate());
    m_init = true;
}

void FoodStuff::OnEnable() {
    // Before Play there is no routine to resume; Play starts the first one itself.
    if (m_init) m_routine = StartRoutine(OnUpdate());
}

void FoodStuff::OnDisable() { m_routine.Stop(); }

Routine FoodStuff::OnUpdate() {
    constexpr float FullSeconds = 1;  // between two looks at a full pile
    while (true) {
        const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
        ShowLayer();
        // A full pile is looked at again after a second, and the full delivery time starts only
        // once there is room.
        if (!level || FoodPile::Free() <= 0) {
            co_await Seconds{FullSeconds};
            continue;
        }
        // The birds' time is part of the duration: 60 seconds mean a wait of 52, then the birds
        // for 8, then the goods.
        co_await FoodPile::Wait(static_cast<float>(level->FoodStuffDuration) - BirdsPutdownTime);
        ResourceManager::SpawnEffect("Model/Other/NP_BD_01", BirdsPutdownTime, m_birdsSpawnPoint.Get());
        co_await FoodPile::Wait(BirdsPutdownTime);
        Deliver();
    }
}

void FoodStuff::ShowLayer() {
    const float fill = FoodPile::Fill();
    // Two stacks in 10 places show the low layer, 5 the middle one, 10 the high one; an overfull
    // pile stays at the high one.
    const size_t shown = fill <= 0.3f ? 0 : fill <= 0.9f ? 1 : 2;
    for (size_t i = 0; i < m_layers.size(); ++i) m_layers[i]->SetActive(i == shown);
}

void FoodStuff::Deliver() {
    const DSWhale_Foodstuff* gain = nullptr;
    if (!FacilitiesLogic::OnFoodStuff(gain)) return;
    // Noted before the checks below, as the food has arrived even when no canvas is there to show
    // it.
    Changes::Note(Change::Food);
    const SceneObject* canvas = Island::Instance()->WorldSpaceCanvas();
    if (!gain || !canvas || !canvas->IsActive()) return;
    if (GainValueUI* brought = GainValueUI::Get()) {
        brought->Active(m_uiTarget.Get());
        brought->Init(gain->ItemID, gain->Count);
    }
}
