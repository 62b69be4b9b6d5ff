#pragma once

#include <vector>

#include "common/date_time.h"
#include "common/lottery_logic.h"
#include "core/i_update.h"
#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/routine.h"
#include "net/given_items.h"

class DummyModel;
class FloatingUI;
struct DSPlaygift;

// The door of a bathing hut. Every now and then a diver comes out of it, fetches a shell from a tide pool and leaves a
// present on the doorstep. The places share one queue: each present comes some time after the latest that is planned.
class PlayGiftModel : public Component, public IUpdate {
public:
    void OnCreate() override;
    void OnUpdate(float dt) override;

    // The next of all presents is there at once.
    static void BringForward();

    DateTime m_nextSpawnTime;  // when the present is there

    FIELDS(m_index, m_uiTarget, m_doorstep, m_cellSize, m_duration, m_length)

private:
    using Items = WebRequestAPI::Items;

    void PlanNext();
    void Remember();  // what comes here, and when
    void SetDiver();
    Routine Fetch();
    std::vector<glm::vec3> FindPath() const;
    void OnSpawn();
    void RaiseBubble();
    void GetRewards();
    void OnReward(const Items& given);
    void GainRewardUI(const Items& given) const;
    void StartPlayGiftGuide();

    int32_t m_index = 0;  // of the place
    Ref<SceneObject> m_uiTarget, m_doorstep;
    float m_cellSize = 0.5f, m_duration = 10, m_length = 5;  // a step of the diver's way, its seconds, and all of it

    LotteryLogic::Weights<const DSPlaygift*> m_weightTable;
    const DSPlaygift* m_origin = nullptr;  // what comes next
    int32_t m_playGiftID = 0;              // what lies there
    Ref<SceneObject> m_model;
    Ref<FloatingUI> m_floatingUI;
    Ref<DummyModel> m_diver;
};
