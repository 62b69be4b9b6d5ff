#pragma once

#include <glm/glm.hpp>

#include "engine/picture/renderer.h"
#include "engine/reflect.h"

// The sky behind everything: its material's "_DeepSky" overhead, "_Sky" at the horizon, "_Ground" below it. Its colours
// also light what the sun doesn't reach, and far things fade into them.
class Sky : public Renderer {
public:
    // The active one, or null.
    static Sky* Current();

    float Ambient() const { return m_ambient; }
    void SetAmbient(float ambient) { m_ambient = ambient; }
    // Where things begin to fade, and where nothing is left of them, in metres. No fog when the end is 0.
    float FogBegin() const { return m_fogBegin; }
    float FogEnd() const { return m_fogEnd; }
    void SetFog(float begin, float end) { m_fogBegin = begin, m_fogEnd = end; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_deepSky, m_sky, m_ground, m_ambient, m_fogBegin, m_fogEnd)

private:
    // The colours that its material begins with.
    glm::vec4 m_deepSky{0.40f, 0.73f, 0.93f, 1};
    glm::vec4 m_sky{0.84f, 0.94f, 0.95f, 1};
    glm::vec4 m_ground{0.62f, 0.72f, 0.62f, 1};
    float m_ambient = 1;
    float m_fogBegin = 160;
    float m_fogEnd = 900;
};
