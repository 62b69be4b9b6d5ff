/*
 * Works out each particle from its index and the age of its system alone, without keeping any
 * between frames. OnFrame only moves the age on; Collect finds which indices are in the air, seeds
 * a Chance for each and puts its place, size and colour into the caller's list. Systems are on the
 * roll from OnEnable to OnDisable, and All hands that out. The number given in OnCreate keeps the
 * chances of two systems apart.
 */
#include "engine/picture/particle_system.h"

#include "engine/picture/camera.h"
#include "engine/picture/roll.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

REGISTER_COMPONENT(ParticleSystem);

namespace {
Roll<ParticleSystem> s_roll;
uint32_t s_made = 0;
// Numbers start at 1 again after a reset, so systems created in the same order get the same
// chances again.
[[maybe_unused]] const bool s_isReset = (World::AddReset([] { s_made = 0; }), true);

// Steady chance: the same for the same particle in every frame.
class Chance {
public:
    explicit Chance(uint32_t seed) : m_state(seed * 747796405u + 2891336453u) {}
    float Next() {
        m_state = m_state * 747796405u + 2891336453u;
        uint32_t word = ((m_state >> ((m_state >> 28) + 4)) ^ m_state) * 277803737u;
        word = (word >> 22) ^ word;
        // The upper 24 bits over 2^24: from 0 up to, but never quite, 1, and exact in a float.
        return static_cast<float>(word >> 8) / static_cast<float>(1 << 24);
    }
    float Both() { return Next() * 2 - 1; }

private:
    uint32_t m_state;
};
}  // namespace

void ParticleSystem::OnCreate() { m_number = ++s_made; }

void ParticleSystem::OnEnable() {
    // An age of one whole life fills the stream with particles of every age at once. The burst is
    // left out then, as it needs an age below m_life.
    m_age = m_prewarm ? m_life : 0;
    s_roll.SignOn(this);
}

void ParticleSystem::OnDisable() { s_roll.SignOff(this); }
std::span<ParticleSystem* const> ParticleSystem::All() { return s_roll.All(); }

const ParticleStage* ParticleSystem::Stage() const { return Owner()->GetInParents<ParticleStage>(); }

void ParticleSystem::OnFrame() {
    m_age += Time::Delta();
    if (IsOver() && !m_keepsObject) Owner()->Destroy();
}

void ParticleSystem::Collect(std::vector<Particle>& particles) const {
    const glm::mat4& toWorld = Owner()->ToWorld();
    const Camera* eye = m_surrounds ? Camera::Main() : nullptr;
    // For a level view along an axis and an area 20 wide and deep, the middle is 8 ahead; the box
    // reaches 10 each way, so the eye stays inside it.
    const glm::vec3 middle =
        eye ? eye->Owner()->Position() + eye->Owner()->Forward() * (0.4f * std::min(m_area.x, m_area.z)) : glm::vec3(0);
    const auto add = [&](int index, float age) {
        // All draws below come from this one sequence, so one more or less in between changes
        // every later one.
        Chance chance(static_cast<uint32_t>(index) * 7919u + m_number * 104729u);
        const glm::vec3 start = m_area * 0.5f * glm::vec3(chance.Both(), chance.Both(), chance.Both());
        const glm::vec3 stray(chance.Both(), chance.Both(), chance.Both());
        const glm::vec3 velocity = m_velocity + stray * m_spread;
        const float phase = chance.Next() * 6.283f;
        // From 0 at the start to 1 at the end. Opacity is full from an eighth of the life on and
        // falls over the last quarter, but for foam from a sixth of the life on.
        const float share = age / m_life;
        glm::vec3 position = start + velocity * age + m_pull * (0.5f * age * age);
        position.x += m_sway * std::sin(age * 2 + phase);
        position.z += m_sway * std::cos(age * 1.6f + phase);

        Particle particle;
        particle.position = toWorld * glm::vec4(position, 1);
        float inside = 1;
        if (eye) {
            // Whoever leaves the box comes in again on its other side, and is faint at both.
            const glm::vec3 way = (particle.position - middle) / m_area;
            // Takes off whole boxes: 0.7 of a box from the middle becomes -0.3. The area is
            // divided by, so it must not be 0 along any axis here. With the factor 8 below, fading
            // begins at 0.375 and ends at the wall, 0.5.
            const glm::vec3 place = way - glm::round(way);
            particle.position = middle + place * m_area;
            const glm::vec3 side = glm::abs(place);
            inside = std::min(1.0f, (0.5f - std::max({side.x, side.y, side.z})) * 8);
        }
        particle.size = glm::mix(m_size.x, m_size.y, chance.Next()) * glm::mix(1.0f, m_grow, share);
        particle.colour = m_colours.empty() ? glm::vec4(1) : m_colours[static_cast<size_t>(index) % m_colours.size()];
        // They come and go softly; foam takes its time.
        particle.colour.a *=
            m_opacity * inside * std::min({1.0f, share * 8, (1 - share) * (m_shape == Shape::Foam ? 1.2f : 4.0f)});
        particle.turn = phase + m_spin * age * (chance.Next() < 0.5f ? -1.0f : 1.0f);
        particles.push_back(particle);
    };
    // The burst counts down from -1, so that its seeds differ from those of the stream, which
    // counts up from 0.
    if (m_age < m_life)
        for (int i = 0; i < m_burst; ++i) add(-1 - i, static_cast<float>(m_age));
    if (m_rate <= 0) return;
    // Particle i leaves at i / m_rate seconds. At a rate of 10, a life of 3 and an age of 5, the
    // loop runs from 20 to 50, and 20, aged exactly 3, is dropped by the last test. With a
    // duration of 4 it ends at 40.
    const double last = m_duration > 0 ? std::min<double>(m_age, m_duration) : m_age;
    const int end = static_cast<int>(std::floor(last * m_rate));
    const int begin = std::max(0, static_cast<int>(std::ceil((m_age - m_life) * m_rate)));
    for (int i = begin; i <= end; ++i)
        if (const auto age = static_cast<float>(m_age - i / static_cast<double>(m_rate)); age < m_life) add(i, age);
}
