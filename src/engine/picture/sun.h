#pragma once

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

// The light of a scene. It shines along its object's forward direction and throws one soft shadow over what the main
// camera sees near by.
class Sun : public Component {
public:
    // The active one, or null.
    static Sun* Current();

    const glm::vec3& Colour() const { return m_colour; }
    void SetColour(const glm::vec3& colour) { m_colour = colour; }
    float Strength() const { return m_strength; }
    float Shadow() const { return m_shadow; }
    float ShadowReach() const { return m_shadowReach; }
    const glm::vec2& Ripples() const { return m_ripples; }

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_colour, m_strength, m_shadow, m_shadowReach, m_ripples)

private:
    glm::vec3 m_colour{1, 0.93f, 0.80f};
    float m_strength = 1;
    float m_shadow = 1;         // how much of its light a shadow takes away
    float m_shadowReach = 160;  // metres from the eye
    // Light that falls through water wanders in a net of bright lines: how strongly, and how far around its object.
    glm::vec2 m_ripples{0};
};
