#pragma once

#include <glm/glm.hpp>

#include "engine/picture/renderer.h"
#include "engine/reflect.h"

// The sky behind everything: its material's "_DeepSky" overhead, "_Sky" at the horizon, "_Ground" below it where there
// is no sea. What the sun doesn't reach has the light of its shade from above and of the ground from below, and far
// things fade into the horizon.
class Sky : public Renderer {
public:
    // The active one, or null.
    static Sky* Current();

    const glm::vec3& Shade() const { return m_shade; }
    float Ambient() const { return m_ambient; }
    // Where things begin to fade, and where nothing is left of them, in metres. No fog when the end is 0.
    float FogBegin() const { return m_fogBegin; }
    float FogEnd() const { return m_fogEnd; }
    void SetFog(float begin, float end) { m_fogBegin = begin, m_fogEnd = end; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_deepSky, m_sky, m_ground, m_shade, m_ambient, m_fogBegin, m_fogEnd)

private:
    // The colours that its material begins with.
    glm::vec4 m_deepSky{0.36f, 0.75f, 0.96f, 1};
    glm::vec4 m_sky{1, 0.905f, 0.81f, 1};
    glm::vec4 m_ground{0.86f, 0.78f, 0.72f, 1};
    glm::vec3 m_shade{0.83f, 0.75f, 0.88f};
    float m_ambient = 1;
    float m_fogBegin = 250;
    float m_fogEnd = 4000;
};
