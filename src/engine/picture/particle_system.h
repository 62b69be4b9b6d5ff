#pragma once

#include <vector>

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

// What shows all particles that come from below it by itself, in its own units: a canvas. No camera sees these.
class ParticleStage {
public:
    virtual ~ParticleStage() = default;
};

// Many small things in the air or the water: petals, snow, rain, bubbles, sparkles. Templates in assets/Prefab/FX hold
// the usual ones. Where each of them is follows from the time alone, so that it costs nothing while nobody looks. Foam
// lies on water, a Ripple on whatever is there, a Glow is there while the air has lamps, and a Shine at all hours.
class ParticleSystem : public Component {
public:
    enum class Shape : uint8_t { Puff, Petal, Flake, Drop, Bubble, Sparkle, Foam, Glow, Heart, Note, Ripple, Shine };
    static constexpr int ShapeCount = 12;

    struct Particle {
        glm::vec3 position;  // in the world
        float size;          // in metres
        glm::vec4 colour;
        float turn;  // in radians
    };

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    // Lets those in the air finish and sends no more.
    void Stop() {
        m_duration = std::min(m_duration > 0 ? m_duration : 1e9f, std::max(static_cast<float>(m_age), 1e-3f));
    }
    bool IsEndless() const { return m_duration <= 0; }
    bool IsOver() const { return m_duration > 0 && m_age > m_duration + m_life; }

    // How much of them there is, from 0, nothing, to 1: they come and go with whom they belong to.
    void SetOpacity(float opacity) { m_opacity = opacity; }

    Shape ItsShape() const { return m_shape; }
    const ParticleStage* Stage() const;  // none: they are in the world
    // Adds those in the air now.
    void Collect(std::vector<Particle>& particles) const;

    static std::span<ParticleSystem* const> All();

    FIELDS(m_shape, m_rate, m_burst, m_duration, m_life, m_prewarm, m_keepsObject, m_surrounds, m_area, m_velocity,
           m_spread, m_pull, m_sway, m_spin, m_size, m_grow, m_colours)

private:
    Shape m_shape = Shape::Puff;
    float m_rate = 10;       // a second
    int m_burst = 0;         // all at once at the beginning
    float m_duration = 0;    // seconds of sending; 0: for ever. Its object goes with the last one, unless it is kept
    float m_life = 3;        // seconds of each
    bool m_prewarm = false;  // begins as if it had always been there
    bool m_keepsObject = false;
    bool m_surrounds = false;  // whoever looks: they are in a box as large as their area before the main camera
    glm::vec3 m_area{0};       // the box around the object in which they begin
    glm::vec3 m_velocity{0, 1, 0};
    float m_spread = 0;            // of the velocity, in any direction, metres a second
    glm::vec3 m_pull{0};           // what speeds them up: gravity, wind
    float m_sway = 0;              // metres to and fro
    float m_spin = 0;              // radians a second
    glm::vec2 m_size{0.1f, 0.1f};  // from, to
    float m_grow = 1;              // how much of its size it has gained at its end; 0 shrinks it away
    std::vector<glm::vec4> m_colours;
    float m_opacity = 1;
    double m_age = 0;
    uint32_t m_number = 0;  // among those of this world: each has chances of its own
};
