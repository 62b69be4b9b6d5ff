#pragma once

#include <array>
#include <string>

#include "core/touchable_object.h"
#include "engine/reflect.h"

class Collider;

// The ground: a tap raises a little dust, and those who are near look up.
class TouchableField : public TouchableObject {
public:
    static constexpr int MaxColliders = 5;  // who notice one tap

    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void SpawnTouchEffect(const glm::vec3& point);

    FIELDS(m_touchParticle, m_touchParticleLifeTime, m_spawnOffsetPosition)

private:
    std::string m_touchParticle;  // the path of the effect; without one the ground ignores taps
    float m_touchParticleLifeTime = 2;
    glm::vec3 m_spawnOffsetPosition{0};
    std::array<Collider*, MaxColliders> m_hitColliders{};
};
