#pragma once

#include "core/touchable_object.h"
#include "engine/reflect.h"

// The whale under the player's finger: strokes on its skin send out ripples and, by and by, make it happy.
class MainWhaleModel : public TouchableObject {
public:
    void OnCreate() override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void SpawnTouchEffect(const glm::vec3& position);

    FIELDS(m_touchParticle, m_touchParticleLifeTime, m_spawnOffsetPosition)

private:
    void Smile();

    std::string m_touchParticle;  // the path of the effect, if there is one
    float m_touchParticleLifeTime = 2;
    glm::vec3 m_spawnOffsetPosition{0};
    glm::vec2 m_landscapeTabIncreaseEmotionPoint{0};  // the least and the most that a stroke is worth
};
