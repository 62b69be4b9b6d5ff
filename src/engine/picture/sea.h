#pragma once

#include <numbers>

#include <glm/glm.hpp>

#include "engine/picture/renderer.h"
#include "engine/reflect.h"

// Gentle water out to the horizon, around its object and at its height, and as much larger as that is scaled. It foams
// where something stands in it. Its material has "_Base" for shallow water, "_Deep" and "_Foam".
class Sea : public Renderer {
public:
    // The active one, or null.
    static Sea* Current();

    float Scale() const;
    float WaveHeight() const { return m_waveHeight; }
    // After so many of its units its waves repeat: their factors are whole steps of 0.01.
    static constexpr double Pattern = 200 * std::numbers::pi;
    glm::vec2 Drift() const;  // how far the water has gone by, less whole patterns
    float ShoreSize() const { return m_shoreSize; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_base, m_deep, m_foam, m_waveHeight, m_flow, m_shoreSize)

private:
    glm::vec4 m_base{0.45f, 0.84f, 0.87f, 1};
    glm::vec4 m_deep{0.26f, 0.67f, 0.82f, 1};
    glm::vec4 m_foam{1, 1, 0.97f, 1};
    float m_waveHeight = 0.35f;
    glm::vec2 m_flow{0};      // how the water passes by: metres a second along x and z
    float m_shoreSize = 130;  // the square around its object in which it looks for shores, in metres
};
