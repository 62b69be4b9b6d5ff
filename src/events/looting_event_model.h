#pragma once

#include "core/i_update.h"
#include "core/touchable_object.h"
#include "player/game_event.h"

struct DSLooting_Setting;

// A place where a treasure can come to light, stay for some minutes, and be found by a tap. It is switched off while it
// is free.
class LootingEventModel : public TouchableObject, public IUpdate {
public:
    int32_t ID() const { return m_id; }  // no other place ever has the same
    bool IsTaken() const;
    void Set(GameEvent::EventLootingModelData& treasure);

    void OnUpdate(float dt) override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;

private:
    void Show();
    void Clear();
    void OnFound(int32_t itemID, int32_t count);
    void GainRewardUI(int32_t itemID, int32_t count);

    static inline int32_t s_lastID = 0;
    const int32_t m_id = ++s_lastID;
    const DSLooting_Setting* m_data = nullptr;
    DateTime m_nextSpawnTime, m_lifeTime;  // when it comes, and when it goes
    Ref<SceneObject> m_model;              // while it is there
};
