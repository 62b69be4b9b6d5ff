/*
 * Reckons between the world and the picture. ToEye() and Projection() are built anew from the
 * owner's place and the fields at each call, and the conversions go through them, with depth
 * growing forwards from the eye. ItsLens() keeps both matrices for a series of points, which saves
 * building them for each. Whether a clearing hides a thing is judged by a single place, in pixels
 * turned back into lengths in the world.
 */
#include "engine/picture/camera.h"

#include <cmath>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/picture/device.h"
#include "engine/picture/roll.h"
#include "engine/picture/sea.h"
#include "engine/picture/texture.h"
#include "engine/scene_object.h"
#include "engine/world/ray.h"

REGISTER_COMPONENT(Camera);

namespace {
Roll<Camera> s_roll;

// A longer screen shows more above and below instead of less at its sides.
constexpr float NarrowestShape = 9.0f / 16;
}  // namespace

void Camera::OnEnable() { s_roll.SignOn(this); }
void Camera::OnDisable() { s_roll.SignOff(this); }
std::span<Camera* const> Camera::All() { return s_roll.All(); }

Camera* Camera::Main() {
    const auto all = All();
    const auto main = std::find_if(all.rbegin(), all.rend(), [](const Camera* camera) { return !camera->m_target; });
    return main == all.rend() ? nullptr : *main;
}

glm::ivec2 Camera::PictureSize() const { return m_target ? m_target->Size() : Device::Size(); }

glm::vec3 Camera::Eye() const {
    constexpr float AboveWaves = 1;
    glm::vec3 eye = Owner()->Position();
    if (const Sea* sea = Sea::Current(); sea && m_showsSky)
        eye.y = std::max(eye.y, sea->Owner()->Position().y + sea->WaveHeight() * sea->Scale() + AboveWaves);
    return eye;
}

glm::mat4 Camera::ToEye() const {
    const glm::vec3 eye = Eye();
    return glm::lookAtLH(eye, eye + Owner()->Forward(), Owner()->Up());
}

glm::mat4 Camera::Projection() const {
    const glm::vec2 size = glm::max(PictureSize(), glm::ivec2(1));
    const float shape = size.x / size.y;
    float angle = glm::radians(m_fieldOfView);
    // Keeps the width that a 9:16 picture has: at a shape of 0.5, 40 degrees become about 44.5.
    if (shape < NarrowestShape) angle = 2 * std::atan(std::tan(angle / 2) * NarrowestShape / shape);
    const Sea* sea = m_showsSky ? Sea::Current() : nullptr;
    const float farthest = m_farthest * (sea ? std::max(sea->Scale(), 1.0f) : 1);  // as far as the water reaches
    glm::mat4 projection = glm::perspectiveLH(angle, shape, m_nearest, farthest);
    // This is multiplied by the depth and divided by it again, so 0.1 lifts the picture by a tenth
    // of its height at any distance.
    projection[2][1] += 2 * m_shift;
    return projection;
}

// Up to 12% off the focus, measured by the thing's own distance, stays fully sharp. With focus 10
// and blur 1, a thing at 20 is off by 0.5 and gets 1 - 0.38 = 0.62.
float Camera::Focus::Sharpness(float from) const {
    return 1 - glm::clamp((std::abs(from - distance) / std::max(from, 0.1f) - 0.12f) * blur, 0.0f, 1.0f);
}

bool Camera::Clearing::LeavesWhole(const SceneObject& thing) const {
    return (whole >> thing.Layer() & 1) || (of && thing.IsBelow(of));
}

bool Camera::Clearing::Touches(const glm::vec3& eye, const glm::vec3& middle, float radius) const {
    const glm::vec3 way = Middle() - eye, ball = middle - eye;
    const float share = glm::clamp(glm::dot(ball, way) / glm::dot(way, way), 0.0f, 1.0f);
    return width > 0 || glm::distance(ball, way * share) < radius + HalfSize();
}

// The shaders reckon the same for each point.
bool Camera::LeavesOut(const SceneObject& thing, const glm::vec3& place) const {
    const Clearing& its = m_clearing;
    if (its.strength <= 0 || its.LeavesWhole(thing)) return false;
    const Lens lens = ItsLens();
    const glm::vec3 middle = lens.ToScreen(its.Middle()), seen = lens.ToScreen(place);
    // Point is the length in the world that one pixel covers at the depth of the middle, so aside
    // is a distance there.
    const float half = lens.size.y / 2, point = middle.z / (lens.projection[1][1] * half);
    const glm::vec2 way = glm::vec2(seen - middle) * point;
    const float aside = glm::length(way);
    // Only what stands before the middle by more than the depth goes; in a wide clearing it must
    // be nearer still the further aside it is.
    if (middle.z <= its.depth || seen.z > middle.z - its.depth - 0.7f * its.width * aside) return false;
    const float most = its.ReachFrom(middle.y / half - 1) * half * point;
    const float edge = aside / glm::mix(its.HalfSize(), most, its.width);
    const float above = glm::mix(12 * (way.y + its.height / 2), 40 * (place.y - its.floor) - 5, its.width);
    // With no width, a height of 2 gives a half size of 1.25. Sideways the opening is full up to
    // 0.77 of that and gone at its rim; at full strength a thing above the feet is left out up to
    // about 0.89 of it.
    const glm::vec2 open = glm::clamp(glm::vec2(2.5f - 2.5f * edge * edge, above), 0.0f, 1.0f);
    return open.x * open.y * its.strength > 0.5f;
}

Camera::Lens Camera::ItsLens() const { return {Owner()->Position(), ToEye(), Projection(), PictureSize()}; }

glm::vec3 Camera::Lens::ToScreen(const glm::vec3& point) const {
    const glm::vec4 seen = toEye * glm::vec4(point, 1);
    const glm::vec4 clip = projection * seen;
    // Without the sign, a point behind the eye isn't mirrored to the other side, and the least
    // value prevents a division by zero. The depth returned tells whether it is behind.
    const float depth = std::max(std::abs(clip.w), 1e-6f);
    return {(glm::vec2(clip) / depth * 0.5f + 0.5f) * size, seen.z};
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& point) const { return ItsLens().ToScreen(point); }

glm::vec3 Camera::ScreenToWorld(const glm::vec3& pixels) const {
    const glm::mat4 projection = Projection();
    const glm::vec2 place = glm::vec2(pixels) / glm::vec2(PictureSize()) * 2.0f - 1.0f;
    const glm::vec2 way{place.x / projection[0][0], (place.y - projection[2][1]) / projection[1][1]};
    const glm::vec3 seen{way * pixels.z, pixels.z};
    return glm::inverse(ToEye()) * glm::vec4(seen, 1);
}

Ray Camera::ScreenToRay(const glm::vec2& pixels) const {
    const glm::vec3 eye = Eye();
    return {eye, glm::normalize(ScreenToWorld({pixels, 1}) - eye)};
}
