/*
 * Runs one place on the island where a treasure can appear. Set ties a planned treasure to the
 * place and switches it on, OnUpdate brings the model out when its time comes, and either the end
 * of its lifetime or a tap clears the place again. A tap also sends a request, whose reply reaches
 * OnFound for the toast, the effect and the flying reward. Both endings finish with Renew on the
 * manager above, once the place is switched off.
 */
#include "events/looting_event_model.h"

#include "bubbles/gain_value_ui.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "engine/interface/interface.h"
#include "engine/scene_object.h"
#include "events/looting_event_manager.h"
#include "events/looting_requests.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/todays_events.h"
#include "hud/ui_header.h"
#include "net/server_sync_time.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(LootingEventModel);

bool LootingEventModel::IsTaken() const { return m_data && Owner()->IsActiveSelf(); }

void LootingEventModel::Set(GameEvent::EventLootingModelData& treasure) {
    treasure.m_spawnID = m_id;
    m_data = TableDataManager::GetData<DSLooting_Setting>(treasure.m_id);
    m_nextSpawnTime = treasure.m_nextSpawnTime;
    m_lifeTime = m_nextSpawnTime.AddSeconds(GameSetting::EventInt("LootingModelLifeTime"));
    // The last moment still counts: with a spawn at 12:00 and a lifetime of 600 seconds, a place
    // set at 12:10 is switched on, one set at 12:11 stays off.
    Owner()->SetActive(m_data && m_lifeTime >= Now());
}

void LootingEventModel::OnUpdate(float) {
    if (!IsTaken() || Now() < m_nextSpawnTime) return;
    // Comes before the test of the lifetime because Clear dereferences m_model. A spawn that
    // failed is tried again at the next update.
    if (!m_model) return Show();
    if (m_lifeTime >= Now()) return;
    Clear();
    Ref(Owner()->GetInParents<LootingEventManager>())->Renew();
}

void LootingEventModel::Show() {
    m_model = ResourceManager::SpawnEffect(m_data->Model, 0, Owner());
    glm::vec3 ground, normal;
    constexpr int Grounds = 1 << Layers::Ground | 1 << Layers::Standing;
    if (!m_model) return;
    m_model->SetName("Treasure");
    // Where the ray meets neither layer, the model stays where it was spawned.
    if (GameUtil::RaycastPointAndNormal(Owner()->Position(), ground, normal, false, Grounds))
        m_model->SetPosition(ground);
}

// Needs a model, which both callers check. m_data is kept, since OnTouchEvent still reads its key
// afterwards.
void LootingEventModel::Clear() {
    m_model->DestroyNow();
    Owner()->SetActive(false);
}

void LootingEventModel::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    if (!m_model || !GameEvent::EventLootingData::Consume(m_id)) return;
    // Before the request, so that no second tap can find the model while the reply is on its way.
    Clear();
    WebRequestAPI::LootingEventGet(m_data->Key(), WhileThere(this, &LootingEventModel::OnFound));
}

void LootingEventModel::OnFound(int32_t itemID, int32_t count) {
    constexpr float GlowSeconds = 5;
    constexpr int32_t WhatForText = 20358;
    GainRewardUI(itemID, count);
    std::function<void()> shop;  // where there is one
    if (Island::Instance()->HasHouse(GameDefine::LootingUnlockFacilitiesID))
        shop = [] {
            // The toast may be tapped much later, so the island is looked up again.
            if (Island::Instance()) WithTodaysEvents([] { UIManager::Instance().ShowUI("UILooting"); });
        };
    GameNotificationManager::ToastOnce("DriftBottle", Text(WhatForText), shop);
    // Beside this place, which is switched off.
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_ClamAfter", Owner()->Position(), GlowSeconds, Owner()->Parent());
    Ref(Owner()->GetInParents<LootingEventManager>())->Renew();
}

// Rises over the place and then flies to the event's button, where there is one.
void LootingEventModel::GainRewardUI(int32_t itemID, int32_t count) {
    // Without an active canvas nothing rises; the item is in the inventory already.
    SceneObject* canvas = Island::Instance()->WorldSpaceCanvas();
    auto* gain = canvas && canvas->IsActive() ? GainValueUI::Get(canvas) : nullptr;
    if (!gain) return;
    gain->Active(Owner());
    gain->Init(itemID, count, [itemID, self = Ref(this)] {
        constexpr int Handful = 10;
        UIManager& screens = UIManager::Instance();
        if (!self || !screens.IsShowUI<UIHeader>()) return;
        SceneObject* header = screens.GetUI<UIHeader>()->Owner();
        // The first button that is shown ends the search; with neither, nothing flies.
        for (const char* name : {"Treasures", "Btn_Events"})  // the latter when the events are folded
            if (SceneObject* button = header->Find(name); button && Interface::IsShown(*button))
                return MassiveCollectingItemUI::Action({itemID}, self->Owner(), button, Handful);
    });
}
