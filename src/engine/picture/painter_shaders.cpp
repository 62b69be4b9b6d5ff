/*
 * Builds the shaders that draw a scene from shared pieces of GLSL and hands each out by reference,
 * made when it is first asked for. The pieces are strings joined ahead of the main functions that
 * use them, so shaders that share a piece agree on how a part bends, how fog thickens or where a
 * view is cleared. Where a shader has forms, the bits of a mask become #define lines before both
 * of its stages. Some shaders write what others read: maps of shadow and lamplight have to be
 * there before the objects, and the sharpness left in the opacity steers the blur at the end.
 */
#include "engine/picture/painter_shaders.h"

namespace {
// Where a part's corner stands in the world. The frame's table holds the colours of each copy and its joints. Most
// parts are stiff, and only those that BEND pay for it.
const std::string s_place = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColour;
layout(location = 3) in uvec4 aJoints;
layout(location = 4) in vec4 aWeights;
layout(location = 5) in vec4 aRow0;
layout(location = 6) in vec4 aRow1;
layout(location = 7) in vec4 aRow2;
layout(location = 8) in vec4 aNumbers;
uniform sampler2D uTable;
uniform mat4 uToClip;
uniform float uTime;

// 1024 is the TableWidth of Crowd.
vec4 Table(int place) { return texelFetch(uTable, ivec2(place & 1023, place >> 10), 0); }

void Place(out vec3 world, out vec3 normal) {
    vec4 row0 = aRow0, row1 = aRow1, row2 = aRow2;
#ifdef BENDS
    if (aNumbers.y > -0.5) {
        // Most hang on one joint, some on two. A loop ends early even where branches don't.
        row0 = row1 = row2 = vec4(0);
        uvec4 joints = aJoints;
        vec4 weights = aWeights;
        do {
            int joint = int(aNumbers.y) + int(joints.x) * 3;
            row0 += Table(joint) * weights.x;
            row1 += Table(joint + 1) * weights.x;
            row2 += Table(joint + 2) * weights.x;
            joints = joints.yzwx;
            weights = vec4(weights.yzw, 0);
        } while (weights.x > 0.0);
    }
#endif
    vec4 place = vec4(aPosition, 1);
    world = vec3(dot(row0, place), dot(row1, place), dot(row2, place));
    normal = normalize(vec3(dot(row0.xyz, aNormal.xyz), dot(row1.xyz, aNormal.xyz), dot(row2.xyz, aNormal.xyz)));
#ifdef BENDS
    float sway = aNumbers.z * clamp(aPosition.y, 0.0, 2.0);
    world.x += sway * sin(uTime * 1.3 + row0.w * 0.7 + row2.w);
    world.z += sway * 0.6 * sin(uTime * 0.9 + row0.w + row2.w * 0.6);
#endif
}
)";

// What the air does to a colour on its way to the eye, and how the light falls.
const std::string s_light = R"(
uniform vec3 uEye;
uniform vec3 uToSun;
uniform vec3 uSunlight;
uniform vec3 uSkylight;
uniform vec3 uGroundlight;
uniform vec3 uFogColour;
uniform vec2 uFog;    // where it begins, 1 / how long it takes
uniform vec2 uFocus;  // distance, blur

float Fog(float distance) {
    float f = clamp((distance - uFog.x) * uFog.y, 0.0, 1.0);
    return f * f * (3.0 - 2.0 * f);
}
// The air is brighter near the horizon and around the sun.
float Glow(vec3 ray) {
    float toSun = max(dot(ray, uToSun), 0.0);
    return 0.12 * exp(-abs(ray.y) * 7.0) + 0.10 * toSun * toSun * toSun * toSun;
}
float Sharpness(float distance) {
    return 1.0 - clamp((abs(distance - uFocus.x) / max(distance, 0.1) - 0.12) * uFocus.y, 0.0, 1.0);
}
)";

// How much of the sun's light reaches a place of the shadow map. Nothing is known beyond its ends, so shadows fade
// there.
const std::string s_shadowVertex = R"(
uniform mat4 uToShadow;
uniform float uShadowDepth;
vec4 InShadowMap(vec3 world) {
    vec3 place = (uToShadow * vec4(world, 1)).xyz;
    vec2 side = abs(place.xy - 0.5);
    return vec4(place, uShadowDepth * smoothstep(0.49, 0.42, max(side.x, side.y)));
}
)";
const std::string s_shadow = R"(
uniform sampler2DShadow uShadowMap;
uniform float uShadowPoint;  // how large one of the map is
float Lit(vec3 place) {
#ifdef SHADOWLESS
    return 1.0;
#endif
#ifdef FINE
    // The points of the map are larger than those of a picture from near by. Nine reads, weighed like a tent, hide their steps.
    float lit = 0.0;
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
            lit += float((2 - abs(x)) * (2 - abs(y))) *
                   texture(uShadowMap, vec3(place.xy + vec2(x, y) * (1.35 * uShadowPoint), place.z));
    return lit * 0.0625;
#else
    return texture(uShadowMap, place);
#endif
}
)";

// Light is split in two here, as the shadow is looked up only for the pixel: vSoft arrives in any
// case, vSun is what Lit will scale. Where shadow.w or aNumbers.w is 0, depth is 0 and all the
// sunlight goes into vSoft, so the map has no say. paint.a holds three things: from 0 to 1 it is
// opacity; above 1 the rest is glow, so 1.5 means a glow of 0.5 and an opacity of 1; below 0 it is
// glass, and the SEEN_THROUGH form turns -0.3 into 0.3, rising to 0.85 at the rim.
const std::string s_objectVertex = s_place + s_light + s_shadowVertex + R"(
uniform float uShadowAside;  // metres
uniform vec4 uWater;  // its colour, and its height
#ifdef RIPPLES
uniform vec4 uRipples;  // their middle, how far they reach
uniform float uRippling;
float Ripples(vec3 world) {
    vec2 place = world.xz * 15.0 - world.y * vec2(4.0, 3.0);
    place += 1.2 * sin(place.yx * 0.6 + uTime * vec2(0.7, -0.55));
    float net = 1.0 - abs(sin(place.x + uTime * 0.3) * sin(place.y - uTime * 0.25));
    float near = smoothstep(1.0, 0.75, distance(world, uRipples.xyz) / uRipples.w);
    return 1.0 + uRippling * near * (net * net * net * 1.7 - 0.55);
}
#endif
out vec4 vSoft;       // light that reaches it in the shadow, too; how sharp it is
out vec4 vSun;        // light that doesn't; opacity
out vec3 vShadow;
#ifdef LAMPS
uniform vec3 uLampColour;
uniform vec3 uLampArea;
out vec3 vPlace;      // on the map of their light; its height
out vec4 vLamp;       // what it takes of their light; how bright the sun is on it
#endif
#ifdef PATTERNED
centroid out vec3 vRest;  // where it is on the model
out vec3 vAir;        // what is between it and the eye
flat out vec4 vFirst; // its colours, and the pattern
flat out vec3 vSecond;
flat out vec3 vThird;
#endif

void main() {
    vec3 world, normal;
    Place(world, normal);
    gl_Position = uToClip * vec4(world, 1);
    vec4 shadow = InShadowMap(world + normal * uShadowAside);
    vShadow = shadow.xyz;

    int material = int(aColour.a * 255.0 + 0.5);
#ifdef PATTERNED
    int row = int(aNumbers.x) + material * 3;
    vec4 paint = Table(row), second = Table(row + 1);
    vec3 colour = aColour.rgb * aColour.rgb;
    vRest = aPosition;
    vFirst = vec4(paint.rgb, second.a);
    vSecond = second.rgb;
    vThird = Table(row + 2).rgb;
#else
    vec4 paint = Table(int(aNumbers.x) + material);
    vec3 colour = aColour.rgb * aColour.rgb * paint.rgb;
#endif
    float glow = max(paint.a - 1.0, 0.0);

    vec3 toEye = uEye - world;
    float distance = length(toEye);
    toEye /= distance;
    float facing = dot(normal, uToSun);
    // A soft toy's light: broad and even, gone just behind the edge. Who takes less shadow gets some of it all around.
    float sun = smoothstep(-0.15 - 1.7 * (1.0 - aNumbers.w), 0.80, facing);
    vec3 soft = mix(uGroundlight, uSkylight, normal.y * 0.5 + 0.5);
    float rim = 1.0 - max(dot(normal, toEye), 0.0);
    soft += uSkylight * (rim * rim * rim * 0.30 * (normal.y * 0.5 + 0.5));
    // What the shade leaves of a colour is a little fuller, as light goes around in soft things.
    vec3 full = colour * mix(vec3(1), colour / max(max(colour.r, colour.g), max(colour.b, 0.02)), 0.25);
    vec3 softLight = full * soft + colour * glow * 1.4;
    vec3 sunLight = colour * uSunlight * sun;
    // A low sun has more red than fits into the picture: what is pale would turn yellow in it, and lose its shape.
    sunLight /= 1.0 + 0.7 * max(max(sunLight.r, max(sunLight.g, sunLight.b)) - 1.15, 0.0);
#ifdef RIPPLES
    sunLight *= Ripples(world);
#endif
    float depth = shadow.w * aNumbers.w;
    softLight += sunLight * (1.0 - depth);
    sunLight *= depth;

    float deep = clamp((uWater.a - world.y) * 0.55, 0.0, 0.9);
    sunLight *= 1.0 - deep;
    float fog = Fog(distance);
    softLight *= (1.0 - deep) * (1.0 - fog);
    vec3 air = mix(uWater.rgb * deep, uFogColour, fog);
#ifdef PATTERNED
    vAir = air;
#else
    softLight += air;
#endif
#ifdef BLURS
    vSoft = vec4(softLight, Sharpness(distance));
#else
    vSoft = vec4(softLight, 1);
#endif
    vSun = vec4(sunLight * (1.0 - fog), min(paint.a, 1.0));
#ifdef SEEN_THROUGH
    if (paint.a < 0.0) {  // glass
        float shine = rim * rim * rim;
        vSun.a = mix(-paint.a, 0.85, shine);
        vSoft.rgb += uSkylight * shine;
    }
#endif
#ifdef LAMPS
    vPlace = vec3((world.xz - uLampArea.xy) * uLampArea.z, world.y);
    vLamp = vec4(colour * uLampColour * ((1.0 - fog) * (1.0 - deep)), sun * dot(uSunlight, vec3(0.3, 0.6, 0.1)));
#endif
}
)";

// Material::Pattern. Stars and seeds leave the face alone.
const std::string s_pattern = R"(
#ifdef PATTERNED
centroid in vec3 vRest;
in vec3 vAir;
flat in vec4 vFirst;
flat in vec3 vSecond;
flat in vec3 vThird;

float Edge(float x) { return clamp(x / fwidth(x) + 0.5, 0.0, 1.0); }
float Chance(vec2 place) { return fract(sin(dot(place, vec2(12.9898, 78.233))) * 43758.5453); }

vec3 Stars(float around, float up, float body) {
    vec2 place = vec2(around * 12.0, up * 5.6), cell = floor(place);
    float chance = Chance(cell), size = 0.28 + 0.18 * Chance(cell + 7.0);
    vec2 off = abs(place - cell - 0.5 - (vec2(chance, Chance(cell + 3.0)) - 0.5) * (1.0 - 2.0 * size));
    float star = smoothstep(0.04, -0.04, sqrt(off.x) + sqrt(off.y) - sqrt(size));
    float face = step(abs(cell.x + 0.5), 2.0) * step(2.5, cell.y);
    vec3 sky = mix(vFirst.rgb, vSecond, smoothstep(-0.6, 0.9, sin(up * 7.0 + around * 12.566)));
    return mix(sky, vThird, star * step(0.3, chance) * (1.0 - face) * body);
}
vec3 Bands(float up) {
    float band = floor(up * 7.5) / 7.0;
    vec3 hue = 0.5 + 0.5 * cos(6.2832 * (band * 0.86 + vec3(0.0, 0.67, 0.33)));
    return vFirst.rgb * mix(vec3(0.22), vec3(1), hue);
}
vec3 Stripes(float around, float up, float body) {
    float rind = Edge(0.34 - up), pale = Edge(0.39 - up);
    vec3 green = mix(vSecond, vThird, Edge(sin(around * 62.832 + 0.7 * sin(up * 40.0)) - 0.1));
    vec2 seed = vec2(fract(around * 12.0) - 0.5, (up - 0.48) * 4.5);
    vec3 flesh = mix(vFirst.rgb, vec3(0.03, 0.015, 0.02), body * smoothstep(0.16, 0.12, length(seed * vec2(1.6, 1.0))));
    return mix(mix(flesh, vec3(0.85, 0.9, 0.65), pale), green, rind);
}
vec3 Tone() {
    float around = atan(vRest.x, vRest.z) / 6.2832;
    float body = step(length(vRest.xz), 0.39);  // not the arms
    return vFirst.a < 0.5   ? vFirst.rgb
           : vFirst.a < 1.5 ? Stars(around, vRest.y, body)
           : vFirst.a < 2.5 ? Bands(vRest.y)
                            : Stripes(around, vRest.y, body);
}
#endif
)";

// Camera::Clearing. Its edge is a raster, which smoothing turns into a soft one.
const std::string s_clearing = R"(
#ifdef CLEARS
uniform vec4 uClearing;  // its middle in points of the picture; how large a point is there; and its half size
uniform float uClearingFeet;  // how far they are below its middle
uniform float uClearingDistance;
uniform float uClearingStrength;
uniform float uClearingWidth;
uniform vec4 uClearingFloor;  // with a place in the picture: how high it is above the floor
void Clear() {
    vec2 way = (gl_FragCoord.xy - uClearing.xy) * uClearing.z;
    float away = 1.0 / gl_FragCoord.w, aside = length(way);
    // When it is wide, what stands more beside them than before them stays, and what is lower than they are.
    if (away > uClearingDistance - 0.7 * uClearingWidth * aside) return;
    float height = dot(uClearingFloor, vec4(gl_FragCoord.xyz, 1.0)) * away;
    float edge = aside / uClearing.w, above = mix(12.0 * (way.y + uClearingFeet), 40.0 * height - 5.0, uClearingWidth);
    vec2 open = clamp(vec2(2.5 - 2.5 * edge * edge, above), 0.0, 1.0);
    ivec2 at = ivec2(gl_FragCoord.xy);
    int mixed = at.x ^ at.y;
    int raster = (mixed & 1) * 8 + (at.y & 1) * 4 + (mixed & 2) + (at.y >> 1 & 1);
    if (open.x * open.y * uClearingStrength * 16.0 > float(raster) + 0.5) discard;
}
#else
void Clear() {}
#endif
)";

// The map of lamplight keeps light in red and the lamp's height, divided by 64, in the opacity. A
// lamp at height 8 is stored as 0.125; a place at height 3 lies 5 below it and takes its full
// light, while 9 below nothing is left. Once vLamp.a times lit passes 0.4 the lamps fade, and at
// 0.8 they are gone. The last sum bends bright light down: 1 becomes 0.86, 2 becomes 1.44. The
// opacity written is the surface's own when SEEN_THROUGH, otherwise its sharpness, which Finish
// reads as such.
const std::string s_objectFragment = s_shadow + s_pattern + s_clearing + R"(
in vec4 vSoft;
in vec4 vSun;
in vec3 vShadow;
#ifdef LAMPS
in vec3 vPlace;
in vec4 vLamp;
uniform sampler2D uLamplight;
#endif
out vec4 oColour;
void main() {
    Clear();
    float lit = Lit(vShadow);
    vec3 light = vSoft.rgb + vSun.rgb * lit;
#ifdef LAMPS
    vec4 lamps = texture(uLamplight, vPlace.xy);
    float above = vPlace.z - lamps.a * 64.0;
    lamps.r *= clamp(2.0 - 2.5 * vLamp.a * lit, 0.0, 1.0);  // the sun outshines them, the moon doesn't
    light += vLamp.rgb * (lamps.r * smoothstep(1.2, 0.0, above) * smoothstep(-9.0, -7.0, above));
#endif
#ifdef PATTERNED
    light = light * Tone() + vAir;
#endif
    light *= 1.0 - 0.14 * min(light, 2.0);  // the brightest keep their colour
#ifdef SEEN_THROUGH
    oColour = vec4(sqrt(light), vSun.a);
#else
    oColour = vec4(sqrt(light), vSoft.a);
#endif
}
)";

// Goes through the same Place as the objects, so a shadow or outline bends and sways with its
// part, as long as uTime, the table and the BENDS form are the same for both. uAside is multiplied
// by w because the division by w comes later: the shift is then equally wide on the screen near
// and far. An uAside.x of 0.01 moves everything by half a hundredth of the picture's width.
const std::string s_plainVertex = s_place + R"(
uniform vec2 uAside;
void main() {
    vec3 world, normal;
    Place(world, normal);
    gl_Position = uToClip * vec4(world, 1);
    gl_Position.xy += uAside * gl_Position.w;
}
)";

// Two triangles over everything, from nothing but the numbers of their corners. Software fills a rectangle in rows, and
// knows it by this order.
const std::string s_whole = R"(
uniform float uDepth;
vec2 Corner() { return vec2(22 >> gl_VertexID & 1, 52 >> gl_VertexID & 1); }
)";

// Needs six corners drawn as triangles, and no buffers. The bits of 22 and 52 spell out x and y:
// numbers 0 to 5 give (0,0), (1,0), (1,1), then (0,0), (1,1), (0,1). vPlace keeps these as texture
// coordinates from 0 to 1, while the position stretches them to -1 to 1. As w is 1, uDepth is the
// depth itself, before it is mapped to the range of the depth buffer.
const std::string s_wholeVertex = s_whole + R"(
out vec2 vPlace;
void main() {
    vPlace = Corner();
    gl_Position = vec4(vPlace * 2.0 - 1.0, uDepth, 1);
}
)";

// Takes each corner of the picture back into the world at the far end of the view, where depth is
// 1, and divides by w to undo the perspective. The ray from the eye is left at its full length:
// between corners on one flat plane it can be interpolated exactly, which would fail if it were
// normalized here. The fragment stage does that for each pixel.
const std::string s_skyVertex = s_whole + R"(
out vec3 vRay;
uniform vec3 uEye;
uniform mat4 uToWorld;
void main() {
    gl_Position = vec4(Corner() * 2.0 - 1.0, uDepth, 1);
    vec4 far = uToWorld * vec4(gl_Position.xy, 1, 1);
    vRay = far.xyz / far.w - uEye;
}
)";

// With a sea, the height of the eye divided by how steeply the ray falls is how far the ray goes
// until it meets the water: from 10 up, a ray with y at -0.05 gets there after 200. The same Fog
// that fades objects then says how much of uGround is left, so the sky's lower half joins the
// drawn water without a seam. 1e-4 keeps level and rising rays from dividing by zero or turning
// negative; they come out very far away instead. The opacity is a sharpness for the blur, as with
// solid objects.
const std::string s_skyFragment = s_light + R"(
in vec3 vRay;
uniform vec3 uDeepSky;
uniform vec3 uGround;
uniform float uAboveSea;  // how high the eye is; 0 without a sea
uniform float uSharpness;
out vec4 oColour;
void main() {
    vec3 ray = normalize(vRay);
    float height = ray.y;
    vec3 colour = mix(uFogColour, uDeepSky, 1.0 - exp(-max(height, 0.0) * 5.0));
    colour += uSunlight * Glow(ray);
    // Above a sea it is what far water looks like.
    float below = uAboveSea > 0.0 ? 1.0 - Fog(uAboveSea / max(-height, 1e-4)) : smoothstep(-0.02, -0.35, height);
    colour = mix(colour, uGround, below);
    oColour = vec4(sqrt(colour), uSharpness);
}
)";

// Far out the water has neither shore nor shadow, and its corners know its colour. Only what lies NEAR is reckoned anew
// for every pixel.
const std::string s_seaVertex = s_light + s_shadowVertex + R"(
layout(location = 0) in vec2 aPlace;
uniform mat4 uToClip;
uniform vec3 uMiddle;
uniform float uScale;  // all below is in its units
uniform float uTime;
uniform float uWaves;
uniform vec2 uDrift;  // how far the water has gone by
uniform float uShoreSize;
uniform vec3 uBase;
uniform vec3 uDeep;
uniform vec3 uFoam;
out vec4 vShadow;
out vec4 vPlace;       // on the map of shores; in the pattern of the foam, in its waves
out vec3 vLook;        // how deep it looks, whether the shore is known there, opacity
out vec4 vAir;         // what is between it and the eye, and how much that leaves of its own colour
flat out vec3 vSky;    // the light on this face from everywhere,
flat out vec3 vSun;    // and from the sun
flat out vec3 vBase;   // its colours
flat out vec3 vDeep;
flat out vec3 vFoam;

void main() {
    vec2 p = aPlace + uMiddle.xz / uScale;
    float out_ = length(aPlace);
    float t = uTime;
    vec2 q = p - uDrift;  // the waves go with the water; their lengths and those of the foam fit Sea::Pattern
    float calm = exp(-out_ * 0.006), far = smoothstep(260.0, 1300.0, out_);
    vec2 a = vec2(0.13, 0.21), b = vec2(-0.17, 0.15), c = vec2(0.31, -0.26);
    float wa = dot(q, a) + t * 0.5, wb = dot(q, b) + t * 0.6, wc = dot(q, c) + t * 0.8;
    float height = sin(wa) * 0.5 + sin(wb) * 0.35 + sin(wc) * 0.2;
    vec2 slope = a * cos(wa) * 0.5 + b * cos(wb) * 0.35 + c * cos(wc) * 0.2;
    vec3 world = vec3(0, uMiddle.y, 0) + vec3(p.x, height * uWaves * calm, p.y) * uScale;
    gl_Position = uToClip * vec4(world, 1);
    vShadow = InShadowMap(world);

    vec3 toEye = uEye - world;
    float distance = length(toEye);
    toEye /= distance;
    vec3 normal = normalize(vec3(-slope.x, 1.0, -slope.y));
    float glitter = pow(max(dot(normal, normalize(uToSun + toEye)), 0.0), 60.0);
    float facet = (dot(normal, uToSun) - uToSun.y) * (1.0 - far);
    vSun = uSunlight * (0.78 + facet * 1.1);
    vSky = uSkylight * 0.62 + vSun * 0.45;
    vSun *= 0.55;
    vBase = uBase;
    vDeep = uDeep - uBase;
    vFoam = uFoam * (uSkylight * 0.6 + uSunlight * 0.6);

    float open = smoothstep(30.0, 220.0, out_);
    vec2 side = abs(aPlace) / uShoreSize;
    vPlace = vec4(aPlace / uShoreSize + 0.5, (q.x * 1.1 + t * 0.4) / 6.2832, q.y * 0.9 / 6.2832);
    vLook = vec3(mix(open * 0.85 + 0.10 - height * 0.12, 1.0, far), smoothstep(0.5, 0.46, max(side.x, side.y)),
                 mix(0.78, 1.0, open));

    // Far out it grows even, and at its end the sky goes on with it.
    float pale = Fog(distance);
    vAir = vec4(mix(uSunlight * (glitter * 0.5 * (1.0 - far) * smoothstep(30.0, 160.0, distance / uScale)), uFogColour + uSunlight * Glow(-toEye), pale), 1.0 - pale);
}
)";

const std::string s_seaFragment = s_shadow + R"(
in vec4 vShadow;
in vec4 vPlace;
in vec3 vLook;
in vec4 vAir;
flat in vec3 vSky;
flat in vec3 vSun;
flat in vec3 vBase;
flat in vec3 vDeep;
flat in vec3 vFoam;
uniform sampler2D uShore;
out vec4 oColour;
// Almost a sine, for a sixth of the work.
vec2 Wave(vec2 place) {
    vec2 p = fract(place) * 2.0 - 1.0;
    return p * (abs(p) * 4.0 - 4.0);
}
void main() {
    float depth = vLook.x, opacity = vLook.z;
#ifdef NEAR
    vec3 light = vSky + vSun * (1.0 - vShadow.w * (1.0 - Lit(vShadow.xyz)));
    // Foam laps at whatever stands in the water.
    float shore = texture(uShore, vPlace.xy).r * vLook.y;
    depth -= shore * 0.8;
    vec2 wave = Wave(vPlace.zw);
    float lap = shore * (1.0 + 0.45 * wave.x * wave.y);
    float foam = smoothstep(0.13, 0.19, lap) + 0.4 * smoothstep(0.03, 0.05, lap) * smoothstep(0.09, 0.06, lap);
    foam = min(foam, 1.0);
    vec3 colour = mix((vBase + vDeep * clamp(depth, 0.0, 1.0)) * light, vFoam, foam * 0.9);
    opacity = max(opacity, 0.78 + 0.22 * foam);
#else
    vec3 colour = (vBase + vDeep * clamp(depth, 0.0, 1.0)) * (vSky + vSun);
#endif
    oColour = vec4(sqrt(colour * vAir.a + vAir.rgb), opacity);
}
)";

// ParticleSystem::Shape
const std::string s_shapes = R"(
#define PUFF 0
#define PETAL 1
#define FLAKE 2
#define DROP 3
#define BUBBLE 4
#define SPARKLE 5
#define FOAM 6
#define GLOW 7
#define HEART 8
#define NOTE 9
#define RIPPLE 10
#define SHINE 11
)";

// Each particle is four corners, numbered 0 to 3 in the order of a triangle strip, so place,
// colour and turn have to advance by particle and not by corner. SHAPE is a number by the time
// this is compiled, so its branches are settled then. Foam is pulled towards the eye by 1.2, or by
// 0.8 percent of the distance once that is more, beyond 150. Glows and shines vanish as the eye
// comes close: with a size of 0.5 they are whole from 6 away and gone at 2 sizes, which is 1.
const std::string s_particleVertex = s_light + R"(
layout(location = 0) in vec4 aPlace;   // and size
layout(location = 1) in vec4 aColour;
layout(location = 2) in float aTurn;
uniform mat4 uToClip;
uniform vec3 uRight;
uniform vec3 uUp;
out vec2 vCorner;
out vec4 vColour;
void main() {
    const bool isLight = SHAPE == GLOW || SHAPE == SHINE;
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vCorner = corner;
    // Hearts and notes stand upright, and only rock.
    float turn = SHAPE == HEART || SHAPE == NOTE ? 0.3 * sin(aTurn) : aTurn;
    float c = cos(turn), s = sin(turn);
    vec2 turned = SHAPE == DROP ? corner * vec2(0.07, 1.0) : vec2(corner.x * c - corner.y * s, corner.x * s + corner.y * c);
    // A petal tumbles: it is seen from its side now and then.
    if (SHAPE == PETAL) turned *= vec2(1.0, 0.35 + 0.65 * abs(cos(aTurn * 1.7)));
    // A ripple runs over something that slopes away from the eye.
    if (SHAPE == RIPPLE) turned = corner * vec2(1.0, 0.62);
    // Foam lies on the water, a little nearer than the waves that it rides on.
    vec3 right = SHAPE == FOAM ? vec3(1, 0, 0) : uRight, up = SHAPE == FOAM ? vec3(0, 0, 1) : uUp;
    vec3 world = aPlace.xyz + (right * turned.x + up * turned.y) * aPlace.w;
    if (SHAPE == FOAM) world += (uEye - world) * max(1.2 / distance(uEye, world), 0.008);
    if (isLight) world += normalize(uEye - world) * aPlace.w * 0.5;
    if (SHAPE == RIPPLE) world += normalize(uEye - world) * aPlace.w;
    gl_Position = uToClip * vec4(world, 1);
    vColour = vec4(aColour.rgb * aColour.rgb, aColour.a);
    vColour.rgb *= SHAPE == SPARKLE || isLight ? vec3(1.3) : min(uSkylight + uSunlight * 0.6 + 0.12, vec3(1.2));
    vColour.rgb = sqrt(vColour.rgb);
    if (isLight) vColour.a *= smoothstep(2.0, 12.0, length(aPlace.xyz - uEye) / aPlace.w);
}
)";

// Every branch has to set opacity, which has no value before. The last one takes PUFF and FLAKE,
// and would take a number that is not on the list as well. They differ in how soft they are: at r
// = 0.6 a puff is half there, a flake 97 percent. Foam uses its own opacity as a phase too, so its
// ragged outline shifts while it fades. The colour leaves as it came, since the vertex stage has
// already taken its root.
const std::string s_particleFragment = R"(
in vec2 vCorner;
in vec4 vColour;
out vec4 oColour;
void main() {
    float r = length(vCorner);
    float opacity;
    vec3 colour = vColour.rgb;
    if (SHAPE == PETAL) {  // a drop with a notch
        vec2 p = vCorner;
        opacity = smoothstep(0.06, 0.0, abs(p.x) - 0.62 * sqrt(max(1.0 - p.y * p.y, 0.0)) * (0.75 + 0.25 * p.y));
        colour *= 0.9 + 0.1 * p.y;
    } else if (SHAPE == BUBBLE) {  // a bright rim and a glint
        opacity = smoothstep(1.0, 0.92, r) * (0.30 + 0.70 * smoothstep(0.55, 0.95, r));
        float glint = smoothstep(0.24, 0.12, length(vCorner - vec2(-0.35, 0.4)));
        opacity = max(opacity, glint);
        colour = mix(colour, vec3(1), glint);
    } else if (SHAPE == SPARKLE) {  // a star of four rays
        vec2 p = abs(vCorner);
        opacity = clamp(0.07 / (p.x * p.y * 14.0 + 0.06) - 0.15, 0.0, 1.0) * smoothstep(1.0, 0.1, r);
    } else if (SHAPE == FOAM) {  // a patch with holes
        vec2 p = vCorner * 3.1;
        r += 0.12 * sin(p.x + 2.0 * p.y + vColour.a * 5.0) * sin(p.y - p.x * 1.4);
        opacity = smoothstep(0.95, 0.70, r) * (1.0 - 0.8 * smoothstep(0.05, 0.5, sin(p.x * 1.7 + 1.0) * sin(p.y * 1.6)));
    } else if (SHAPE == GLOW) {
        opacity = max(1.0 - r, 0.0);
        opacity *= opacity;
    } else if (SHAPE == SHINE) {  // pale in the middle, with a halo that is seen before what is pale itself
        opacity = max(1.0 - r * r, 0.0);
        opacity *= opacity;
        colour = mix(colour, vec3(1, 0.98, 0.86), smoothstep(0.45, 0.0, r));
    } else if (SHAPE == HEART) {
        vec2 p = vec2(abs(vCorner.x), vCorner.y * 0.95 - 0.1);
        p.y += 0.35 - 0.62 * sqrt(p.x * (1.5 - p.x));
        opacity = smoothstep(0.72, 0.64, length(p));
        colour = mix(colour, vec3(1), 0.6 * smoothstep(0.2, 0.08, length(vCorner - vec2(-0.4, 0.35))));
    } else if (SHAPE == NOTE) {  // a head, a stem and a flag
        vec2 head = vCorner - vec2(-0.22, -0.58);
        head = vec2(head.x + 0.35 * head.y, head.y * 1.35);
        vec2 stem = abs(vCorner - vec2(0.13, 0.15)) - vec2(0.07, 0.72);
        vec2 flag = vCorner - vec2(0.13, 0.85);
        float bow = abs(flag.y + 0.75 * flag.x + 0.25 * flag.x * flag.x) - 0.16 * (1.0 - flag.x * 1.3);
        float inside = max(smoothstep(0.40, 0.32, length(head)), smoothstep(0.03, -0.03, max(stem.x, stem.y)));
        opacity = max(inside, flag.x > 0.0 && flag.x < 0.6 ? smoothstep(0.03, -0.03, bow) : 0.0);
    } else if (SHAPE == RIPPLE) {  // a ring that is softer inside
        opacity = smoothstep(1.0, 0.93, r) * smoothstep(0.62, 0.93, r);
    } else if (SHAPE == DROP) {
        opacity = smoothstep(1.0, 0.4, r);
    } else {
        opacity = smoothstep(1.0, SHAPE == FLAKE ? 0.55 : 0.2, r);
    }
    oColour = vec4(colour, vColour.a * opacity);
}
)";

// Draws each lamp as a square on a map seen from above. The sum has to stay the same as the one
// for vPlace in the object shader, and uLampArea the same in both, or the light lands beside its
// lamp. With an area of (-50, -50, 0.01), a lamp at x = 0 that reaches 10 ends at 0.6 on the map,
// which is 0.2 in clip space. Heights are divided by 64, so 0 to 64 fits into 0 to 1.
const std::string s_lamplightVertex = R"(
layout(location = 0) in vec4 aPlace;  // and how far it reaches
uniform vec3 uLampArea;
out vec2 vCorner;
out float vHeight;
void main() {
    vCorner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vHeight = aPlace.y / 64.0;
    gl_Position = vec4((aPlace.xz + vCorner * aPlace.w - uLampArea.xy) * uLampArea.z * 2.0 - 1.0, 0, 1);
}
)";
// Light falls from 0.5 under the lamp to 0 at its reach; halfway out it is 0.75 * 0.75 * 0.5,
// about 0.28. Outside the circle the corners of the square write 0 for the height as well, so they
// don't claim a lamp where no light is.
const std::string s_lamplightFragment = R"(
in vec2 vCorner;
in float vHeight;
out vec4 oColour;
void main() {
    float near = max(1.0 - dot(vCorner, vCorner), 0.0);
    oColour = vec4(near * near * 0.5, 0, 0, near > 0.0 ? vHeight : 0.0);
}
)";

// Five reads do the work of nine, but only if the picture is sampled linearly: 1.385 lies between
// the first and second neighbour and 3.231 between the third and fourth, so each read brings a
// weighted pair. uStep is one point of the picture along one axis. The weights add up to almost 1
// (0.227 + 0.632 + 0.1406), so brightness holds. The sharpness in the opacity is blurred along
// with the colours, and Finish relies on that.
const std::string s_softenFragment = R"(
in vec2 vPlace;
uniform sampler2D uPicture;
uniform vec2 uStep;
out vec4 oColour;
void main() {
    oColour = texture(uPicture, vPlace) * 0.227 +
              (texture(uPicture, vPlace + uStep * 1.385) + texture(uPicture, vPlace - uStep * 1.385)) * 0.316 +
              (texture(uPicture, vPlace + uStep * 3.231) + texture(uPicture, vPlace - uStep * 3.231)) * 0.0703;
}
)";

// Steps along edges: each point is mixed with those before and after it on its edge. Fetching all nine around is
// quicker than having few of them interpolated.
const std::string s_smoothing = R"(
vec4 Smoothed(sampler2D picture, ivec2 at) {
    const vec4 eye = vec4(0.3, 0.6, 0.1, 0.0);
    at = clamp(at, ivec2(1), textureSize(picture, 0) - 2);  // beyond the picture it is dark
    vec4 nw = texelFetch(picture, at + ivec2(-1, 1), 0), ne = texelFetch(picture, at + ivec2(1, 1), 0);
    vec4 sw = texelFetch(picture, at + ivec2(-1, -1), 0), se = texelFetch(picture, at + ivec2(1, -1), 0);
    vec4 sides = texelFetch(picture, at + ivec2(-1, 0), 0) + texelFetch(picture, at + ivec2(1, 0), 0);
    vec4 ends = texelFetch(picture, at + ivec2(0, -1), 0) + texelFetch(picture, at + ivec2(0, 1), 0);
    float rising = dot(sw - ne, eye), falling = dot(se - nw, eye);
    vec2 size = abs(vec2(rising + falling, rising - falling));
    float edge = max(size.x, size.y) > 0.05 ? 0.33 : 0.0;
    size = min(size / (min(size.x, size.y) + 0.02), 2.0) * edge;
    vec4 corners = abs(rising) > abs(falling) ? ne + sw : nw + se;
    return mix(mix(texelFetch(picture, at, 0), sides * 0.5, size.x), mix(ends, corners, size.x) * 0.5, size.y);
}
)";

// The picture upside down and with its opacity, for somebody else to show.
const std::string s_handOverFragment = s_smoothing + R"(
in vec2 vPlace;
uniform sampler2D uPicture;
out vec4 oColour;
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    at.y = textureSize(uPicture, 0).y - 1 - at.y;
#ifdef SMOOTHS
    vec4 model = Smoothed(uPicture, at);
#else
    vec4 model = texelFetch(uPicture, at, 0);
#endif
    oColour = vec4(model.rgb / max(model.a, 0.004), model.a);
}
)";

// Only the colours are smoothed, so scene.a is still the point's own sharpness. The lesser of that
// and its blurred surroundings decides: a sharp point with soft.a at 1 stays as it is, while one
// beside something blurred, with soft.a at 0.2, keeps 0.48 and takes 52 percent of the soft
// picture. That lets a blurred thing spread over a sharp neighbour. uSoftened is read by vPlace
// and may be smaller; uPicture is read point by point and has to be as large as the target.
const std::string s_finishFragment = s_smoothing + R"(
in vec2 vPlace;
uniform sampler2D uPicture;
uniform sampler2D uSoftened;
out vec4 oColour;
void main() {
    ivec2 at = ivec2(gl_FragCoord.xy);
    vec4 scene = texelFetch(uPicture, at, 0);
#ifdef SMOOTHS
    scene.rgb = Smoothed(uPicture, at).rgb;
#endif
#ifdef BLURS
    vec4 soft = texture(uSoftened, vPlace);
    scene.rgb = mix(scene.rgb, soft.rgb, 1.0 - min(scene.a, 0.35 + soft.a * 0.65));
#endif
    oColour = vec4(scene.rgb, 1);
}
)";

// So plain that software draws it in bytes. An opacity of its own would lead that to swap red and blue.
const std::string s_stretchFragment = R"(
in vec2 vPlace;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = texture(uPicture, vPlace); }
)";

// Makes each form of a shader that is asked for.
class Formed {
public:
    // Only keeps the two texts. They have to stay for as long as the object does, since a form may
    // be asked for at any later time.
    Formed(std::string vertex, std::string fragment) : m_vertex(std::move(vertex)), m_fragment(std::move(fragment)) {}
    // Looks a form up by its whole mask and makes it at the first request. Bits that a text never
    // tests still lead to a shader of their own, so callers do well to leave them out. The map is
    // filled without a lock, which means that calls have to come from one thread at a time.
    Shader& operator()(unsigned forms) {
        // For a new mask this puts an empty pointer into the map, and the reference lets it be
        // filled below without a second search. If making the shader throws, the empty pointer
        // stays and the next call tries again.
        std::unique_ptr<Shader>& made = m_made[forms];
        if (made) return *made;
        std::string defines;
        int form = 0;
        // The order has to match the bits of Form, as the names are found by counting: form goes
        // up with every name, whether its bit is set or not. A mask of 5 gives BENDS and FINE. A
        // new form goes at the end of both lists.
        for (const char* name : {"BENDS", "LAMPS", "FINE", "NEAR", "SMOOTHS", "BLURS", "SEEN_THROUGH", "SHADOWLESS",
                                 "PATTERNED", "RIPPLES", "CLEARS"})
            if (forms >> form++ & 1) defines += std::string("#define ") + name + "\n";
        // Both stages get the same defines, or one would declare outputs such as vLamp that the
        // other doesn't take. They stand before the text because the preprocessor reads from the
        // top down.
        made = std::make_unique<Shader>(defines + m_vertex, defines + m_fragment);
        return *made;
    }

private:
    std::string m_vertex, m_fragment;
    // Entries are never taken out, so a shader that has been handed out stays where it is for as
    // long as this object lives.
    std::map<unsigned, std::unique_ptr<Shader>> m_made;
};
}  // namespace

// The table has one place for each material in the plain form and three in the PATTERNED one: with
// aNumbers.x at 100, material 2 is read at 102, or at 106, 107 and 108. Whoever fills the table
// has to lay it out for the form that is asked for. The PATTERNED form also leaves the material's
// colour out of the light and hands the air on apart, as the pixel multiplies by Tone() and fog
// must not be tinted by it.
Shader& PainterShaders::Object(unsigned forms) {
    // A local static is built at the first call, when the strings above exist. A call from a
    // static initialiser in another file could come before them and join empty texts.
    static Formed shader(s_objectVertex, s_objectFragment);
    return shader(forms);
}
// No colour is written, so without CLEARS the fragment stage does nothing and the depth is all
// that remains. With it, points are dropped by a raster of four by four that holds 0 to 15: at
// half strength 8 exceeds raster + 0.5 for the values 0 to 7, and 8 points of 16 go.
Shader& PainterShaders::Shadow(unsigned forms) {
    static Formed shader(s_plainVertex, s_clearing + "void main() { Clear(); }");
    return shader(forms);
}
// A closed body shows its back faces only where it has been cut open, and those are painted white,
// the front faces black. So the parts have to be closed, their corners wound the usual way, and
// back faces must not be culled. CLEARS changes nothing here.
Shader& PainterShaders::Shore(unsigned forms) {
    static Formed shader(s_plainVertex,
                         "out vec4 oColour; void main() { oColour = gl_FrontFacing ? vec4(0) : vec4(1); }");
    return shader(forms);
}
// Clears by the same raster as the objects, and as that hangs on the point of the picture alone,
// an outline opens in step with its object if both get the same uniforms. uColour goes out without
// a square root, so it is given as it shall stand on the screen.
Shader& PainterShaders::Outline(unsigned forms) {
    static Formed shader(s_plainVertex, s_clearing + "uniform vec4 uColour; out vec4 oColour; "
                                                     "void main() { Clear(); oColour = uColour; }");
    return shader(forms);
}
// There is only one form, so the shader itself is the static. Both stages declare uEye, which is
// one uniform in the linked program and is set once.
Shader& PainterShaders::Sky() {
    static Shader shader(s_skyVertex, s_skyFragment);
    return shader;
}
// The mesh is laid around uMiddle, but the waves are reckoned from places in the world less
// uDrift, so they don't travel along when uMiddle moves. NEAR is what calls Lit; without it FINE
// and SHADOWLESS make no difference to the water, only one more shader.
Shader& PainterShaders::Sea(unsigned forms) {
    static Formed shader(s_seaVertex, s_seaFragment);
    return shader(forms);
}
// The number goes into the text as it is: 4 becomes "#define SHAPE 4", and SHAPE == BUBBLE is then
// 4 == 4. The list in s_shapes has to follow ParticleSystem::Shape, as nothing here compares the
// two.
Shader& PainterShaders::Particles(int shape) {
    // The shaders lie in the map itself. Its nodes don't move when others are added, so references
    // from earlier calls hold.
    static std::map<int, Shader> shaders;
    const std::string define = s_shapes + "#define SHAPE " + std::to_string(shape) + "\n";
    // Builds the shader in place, and only if the number is new; for a known one the texts are
    // joined in vain but no shader is made.
    return shaders.try_emplace(shape, define + s_particleVertex, define + s_particleFragment).first->second;
}
// Its picture is what the ByLamps form of Object reads as uLamplight, so it has to be drawn before
// that.
Shader& PainterShaders::Lamplight() {
    static Shader shader(s_lamplightVertex, s_lamplightFragment);
    return shader;
}
// One run blurs along uStep only. For a blur in all directions it runs twice, across and down, the
// second time on what the first has written.
Shader& PainterShaders::Soften() {
    static Shader shader(s_wholeVertex, s_softenFragment);
    return shader;
}
// Row 0 reads the last row: with a height of 256 that is 255. The colours in the picture are taken
// as already multiplied by their opacity, and dividing undoes it; 0.004, about one step of a byte,
// keeps empty points from dividing by zero. Only the SMOOTHS bit matters here.
Shader& PainterShaders::HandOver(unsigned forms) {
    static Formed shader(s_wholeVertex, s_handOverFragment);
    return shader(forms);
}
// SMOOTHS and BLURS are the bits that count. Smoothing leaves a point alone where the contrast
// around it is 0.05 or less, and it stays one point inside the border, so the outermost points
// repeat what lies next to them.
Shader& PainterShaders::Finish(unsigned forms) {
    static Formed shader(s_wholeVertex, s_finishFragment);
    return shader(forms);
}
// Unlike Finish it reads by vPlace, which runs from 0 to 1 over any target, so the sizes may
// differ and the texture's own filter does the scaling.
Shader& PainterShaders::Stretch() {
    static Shader shader(s_wholeVertex, s_stretchFragment);
    return shader;
}
