#pragma once

#include <array>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

// What an hour of the day or a kind of weather makes of a scene's Sun, Sky and Sea, in a few lines of its template. A
// colour counts as far as it is opaque: an hour gives them anew, a weather tints them a little. What is active lies one
// over the other by its order, and whatever changes does so softly.
//
//     Night     Air  light=0.3  deepSky=#0b1436 sky=#3a4f8c sea=#1d4a78c0  lamps=1
//     Shower    Air  order=1 light=0.6  deepSky=#7f9db0a0 sky=#c3ced6a0
class Air : public Component {
public:
    // All that is active, as one: the colours multiplied by their opacity, then the numbers.
    enum Part {
        Sunlight,
        Shade,
        DeepSky,
        Horizon,
        Ground,
        Water,
        DeepWater,
        Foam,
        SunAt,
        Daylight,
        Numbers,
        PartCount
    };
    using Blend = std::array<glm::vec4, PartCount>;

    // As it is seen now, on its way to what it shall be.
    static const Blend& Seen();
    // Shows what there is at once, for who comes in.
    static void Settle();
    // The change that has just begun takes so long, in place of a few seconds.
    static void TurnWithin(float seconds);

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_order, m_firm, m_sun, m_sunAt, m_light, m_shade, m_deepSky, m_sky, m_ground, m_fog, m_sea, m_deepSea,
           m_foam, m_lamps, m_daylight, m_seaLight)

private:
    static Blend Wanted();
    void LayOver(Blend& below) const;

    int m_order = 0;                // over those with a lower one; weather has 1
    float m_firm = 0;               // how much of its colours it keeps from those over it
    glm::vec4 m_sun{0};             // of what the sun shines on
    glm::quat m_sunAt{1, 0, 0, 0};  // the way it shines, as a sun's rotation; unturned: it stays where it is
    float m_light = 1;              // how much of its strength the sun keeps
    glm::vec4 m_shade{0};           // of what the sun doesn't reach
    glm::vec4 m_deepSky{0};         // overhead
    glm::vec4 m_sky{0};             // at the horizon, and of the fog
    glm::vec4 m_ground{0};          // of the light that comes back from below
    float m_fog = 1;                // how far one sees, of what one would; the thickest counts
    glm::vec4 m_sea{0};
    glm::vec4 m_deepSea{0};
    glm::vec4 m_foam{0};
    float m_lamps = 0;        // how bright lamps and windows are
    glm::vec3 m_daylight{1};  // what white looks like in it: so the colours of what lies over it fit in
    glm::vec3 m_seaLight{1};  // what the sea's own colours are multiplied by: so water of any colour fits in
};

// The light of a scene as it is drawn: linear, with all Air in it.
struct SceneLight {
    glm::vec3 toSun{0, 1, 0};
    glm::vec3 sunlight{0.6f};
    glm::vec3 skylight{0.55f};
    glm::vec3 groundlight{0.25f};
    glm::vec3 deepSky{0};
    glm::vec3 sky{0.8f};
    glm::vec3 ground{0};
    glm::vec3 sea{0};
    glm::vec3 deepSea{0};
    glm::vec3 foam{0};
    glm::vec2 fog{0};  // where it begins and ends; none when both are 0
    float lamps = 0;

    // Of the active Sun, Sky and Sea. Without air it is always a fine day: so models on screens are lit.
    static SceneLight Now(bool hasAir = true);
};
