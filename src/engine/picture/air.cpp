/*
 * Lays the active Air components over one another, eases what is shown towards the outcome and
 * mixes it into the colours of Sun, Sky and Sea. Wanted() reckons the goal anew from the
 * components at each call; Seen() compares it with the goal in s_turn, the one turn they share,
 * and starts another when they differ. SceneLight::Now() takes its air from Seen(). Colours stay
 * multiplied by their opacity until then, and are squared to linear light only at the end.
 */
#include "engine/picture/air.h"

#include <algorithm>

#include "engine/picture/material.h"
#include "engine/picture/roll.h"
#include "engine/picture/sea.h"
#include "engine/picture/sky.h"
#include "engine/picture/sun.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

REGISTER_COMPONENT(Air);

namespace {
constexpr float UsualSeconds = 4;

Roll<Air> s_roll;
// The way from one air to the next.
struct Turn {
    Air::Blend from{}, to{}, seen{};
    double begin = -1e9;
    float seconds = UsualSeconds;
    int32_t scene = 0;  // whose air it is, by the root that has the sky
};
Turn s_turn;
[[maybe_unused]] const bool s_isReset = (World::AddReset([] { s_turn = {}; }), true);

// Of the numbers.
enum { Light, Fog, Lamps, Firm };

// Colours go out by their square root, so they come in squared.
glm::vec3 ToLight(const glm::vec3& colour) { return colour * colour; }

const SceneObject& RootOf(const SceneObject& object) { return object.Parent() ? RootOf(*object.Parent()) : object; }
}  // namespace

// The turn begins now, whether somebody looks or not.
void Air::OnEnable() {
    s_roll.SignOn(this);
    Seen();
}
void Air::OnDisable() {
    s_roll.SignOff(this);
    Seen();
}

// Needs those of lower order laid already. The daylight is read before this one's own is
// multiplied in, so an Air tints those over it and not itself.
void Air::LayOver(Blend& below) const {
    const glm::vec3 daylight = below[Daylight];
    // Where those below are firm by 0.25, a colour with opacity 0.8 counts for 0.6 here.
    const float share = 1 - below[Numbers][Firm];
    for (const Part water : {Water, DeepWater}) below[water] *= glm::vec4(m_seaLight, 1);
    const auto lay = [&](Part part, const glm::vec4& colour) {
        const float opacity = colour.a * share;
        below[part] = below[part] * (1 - opacity) + glm::vec4(glm::vec3(colour) * daylight, 1) * opacity;
    };
    lay(Sunlight, m_sun);
    lay(Shade, m_shade);
    lay(DeepSky, m_deepSky);
    lay(Horizon, m_sky);
    lay(Ground, m_ground);
    lay(Water, m_sea);
    lay(DeepWater, m_deepSea);
    lay(Foam, m_foam);
    if (m_sunAt != glm::quat(1, 0, 0, 0)) below[SunAt] = glm::vec4(m_sunAt * glm::vec3(0, 0, 1), 1);
    below[Daylight] *= glm::vec4(m_daylight, 1);
    below[Numbers][Light] *= m_light;
    below[Numbers][Fog] = std::min(below[Numbers][Fog], m_fog);  // two hazes don't make a wall
    below[Numbers][Lamps] = std::max(below[Numbers][Lamps], m_lamps);
    below[Numbers][Firm] = std::max(below[Numbers][Firm], m_firm);
}

Air::Blend Air::Wanted() {
    std::vector<const Air*> all;
    // Goes behind those of equal order, so these keep their order in the roll.
    for (const Air* air : s_roll.All()) all.insert(std::ranges::upper_bound(all, air->m_order, {}, &Air::m_order), air);
    Blend blend{};
    blend[Daylight] = glm::vec4(1);
    blend[Numbers] = {1, 1, 0, 0};
    // The sea's own colours start opaque, so that m_seaLight has something to multiply even where
    // no Air gives the water a colour.
    if (const Sea* sea = Sea::Current()) {
        blend[Water] = glm::vec4(glm::vec3(sea->SharedMaterial().Colour("_Base")), 1);
        blend[DeepWater] = glm::vec4(glm::vec3(sea->SharedMaterial().Colour("_Deep")), 1);
    }
    for (const Air* air : all) air->LayOver(blend);
    return blend;
}

const Air::Blend& Air::Seen() {
    if (const Sky* sky = Sky::Current()) {
        const int32_t scene = RootOf(*sky->Owner()).Id();
        // A sky under another root means another scene: its air is there at once instead of
        // drifting over from the last one.
        if (std::exchange(s_turn.scene, scene) != scene) Settle();
    }
    const auto share = static_cast<float>(std::clamp((Time::Now() - s_turn.begin) / s_turn.seconds, 0.0, 1.0));
    for (int i = 0; i < PartCount; ++i)
        s_turn.seen[i] = glm::mix(s_turn.from[i], s_turn.to[i], share * share * (3 - 2 * share));
    // The new turn sets out from what is seen at this moment, so a change in the middle of another
    // doesn't jump.
    if (const Blend wanted = Wanted(); wanted != s_turn.to) {
        s_turn.from = s_turn.seen;
        s_turn.to = wanted;
        s_turn.begin = Time::Now();
        s_turn.seconds = UsualSeconds;
    }
    return s_turn.seen;
}

void Air::Settle() {
    s_turn.from = s_turn.to = s_turn.seen = Wanted();
    // So long ago that the share is 1 and Seen() stays at the goal.
    s_turn.begin = -1e9;
}

void Air::TurnWithin(float seconds) {
    // This comes first because it notices the change and sets the usual seconds, which can be
    // replaced only afterwards.
    Seen();
    s_turn.seconds = seconds;
}

SceneLight SceneLight::Now(bool hasAir) {
    SceneLight light;
    Air::Blend air{};
    air[Air::Numbers] = {1, 1, 0, 0};
    if (hasAir) air = Air::Seen();
    const glm::vec4& numbers = air[Air::Numbers];
    const auto seen = [&](Air::Part part, const glm::vec3& own) {
        return ToLight(own * (1 - air[part].a) + glm::vec3(air[part]));
    };
    if (const Sun* sun = Sun::Current()) {
        const glm::vec4& at = air[Air::SunAt];
        // The fourth number is 1 where an Air turns the sun and 0 where none does; between them,
        // during a turn, the two ways are mixed.
        light.toSun = -glm::normalize(sun->Owner()->Forward() * (1 - at.w) + glm::vec3(at));
        light.sunlight = seen(Air::Sunlight, sun->Colour()) * (sun->Strength() * numbers[Light]);
    }
    if (const Sky* sky = Sky::Current()) {
        const Material& material = sky->SharedMaterial();
        light.deepSky = seen(Air::DeepSky, material.Colour("_DeepSky"));
        light.sky = seen(Air::Horizon, material.Colour("_Sky"));
        light.ground = seen(Air::Ground, material.Colour("_Ground"));
        light.skylight = seen(Air::Shade, sky->Shade()) * sky->Ambient();
        light.groundlight = light.ground * sky->Ambient();
        if (sky->FogEnd() > sky->FogBegin()) light.fog = glm::vec2(sky->FogBegin(), sky->FogEnd()) * numbers[Fog];
    }
    if (const Sea* sea = Sea::Current()) {
        const Material& material = sea->SharedMaterial();
        light.sea = seen(Air::Water, material.Colour("_Base"));
        light.deepSea = seen(Air::DeepWater, material.Colour("_Deep"));
        light.foam = seen(Air::Foam, material.Colour("_Foam"));
    }
    light.lamps = numbers[Lamps];
    return light;
}
