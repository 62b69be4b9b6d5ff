#include "core/clear_view.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/layers.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"

namespace {
constexpr float Depth = 0.25f;  // of somebody's height: what is nearer to them belongs there

// How much clearer, or less clear, the view becomes in this frame.
float ChangeOfFrame(ClearView::Eye eye, float seconds) {
    constexpr float ClosingSeconds = 0.35f;  // behind a camera that leaves them
    return eye == ClearView::Eye::Jumps ? 1
                                        : Time::Delta() / (eye == ClearView::Eye::Leaves ? ClosingSeconds : seconds);
}

// Places all over somebody as the eye sees them. They are round.
std::array<glm::vec3, 9> PlacesOn(const glm::vec3& eye, const glm::vec3& feet, float height, float edge) {
    const glm::vec3 across = glm::normalize(glm::vec3(feet.z - eye.z, 0, eye.x - feet.x));
    std::array<glm::vec3, 9> places;
    auto next = places.begin();
    for (const float side : {0.0f, -edge, edge})
        for (const float above : {0.2f, 0.5f, 0.8f}) {
            const glm::vec3 inside = feet + (across * side + glm::vec3(0, above, 0)) * height;
            *next++ = inside + glm::normalize(eye - inside) * ((Depth - std::abs(side) * 0.4f) * height);
        }
    return places;
}

// How much of the picture above their feet something else fills that stands before them. In a wide window only what is
// near them counts, and no wall farther away than that.
float WallBefore(const Camera& camera, const glm::vec3& feet, float farthest) {
    constexpr int Columns = 5, Rows = 6;
    constexpr float Nearby = 0.5f, Shape = 9.0f / 16;
    const glm::vec2 size = camera.PictureSize();
    const glm::vec3 foot = camera.WorldToScreen(feet);
    const float width = std::min(size.x, size.y * Shape);
    int walls = 0;
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Columns; ++column) {
            const glm::vec2 share = (glm::vec2(column, row) + 0.5f) / glm::vec2(Columns, Rows);
            const Ray ray = camera.ScreenToRay(
                {size.x / 2 + (share.x - 0.5f) * width, glm::mix(std::max(foot.y, 0.0f), size.y, share.y)});
            const float slant = glm::dot(ray.direction, camera.Owner()->Forward());
            walls += DistanceOfWall(ray, std::min((foot.z - Nearby) / slant, farthest)).has_value();
        }
    return static_cast<float>(walls) / (Columns * Rows);
}
}  // namespace

bool HidesOthers(const Collider* thing) {
    return thing->Owner()->Layer() == Layers::Houses || dynamic_cast<const MeshCollider*>(thing);
}

std::optional<float> DistanceOfWall(const Ray& ray, float farthest) {
    constexpr int Things = 1 << Layers::Houses | 1 << Layers::Obstacles;
    constexpr float Step = 0.01f;
    for (float from = 0; from < farthest;) {
        const std::vector<RayHit> hits = Physics::RaycastAll({ray.At(from), ray.direction}, farthest - from, Things);
        const auto next = std::ranges::find_if(hits, HidesOthers, &RayHit::collider);
        if (next == hits.end()) break;
        if (!next->isInner) return from + next->distance;
        from += next->distance + Step;  // out of it, and perhaps into another part of the same thing
    }
    return std::nullopt;
}

Figure Figure::Of(const SceneObject& body) {
    float low = body.Position().y, high = low;
    MeshRenderer::Ball trunk{.middle = body.Position()};
    for (const MeshRenderer* part : body.GetAllInChildren<MeshRenderer>()) {
        const MeshRenderer::Ball ball = part->Around();
        low = trunk.radius > 0 ? std::min(low, ball.lowest) : ball.lowest;
        high = std::max(high, 2 * ball.middle.y - ball.lowest);
        if (ball.radius > trunk.radius) trunk = ball;
    }
    const SceneObject* eyes = const_cast<SceneObject&>(body).Find("Eyes");
    const SceneObject& head = eyes && eyes->Parent() ? *eyes->Parent() : body;
    return {.feet = {trunk.middle.x, low, trunk.middle.z},
            .height = high - low,
            .eyes = (eyes ? *eyes : body).Position(),
            .gaze = head.Forward(),
            .crown = head.Up()};
}

float Figure::LooksAt(const glm::vec3& place) const {
    constexpr float Belly = -0.6f;
    const glm::vec3 way = glm::normalize(place - eyes);
    return glm::dot(crown, way) < Belly ? -1 : glm::dot(gaze, way);  // whoever lies has it before their face
}

void Motion::Note(const glm::vec3& place, float seconds) {
    constexpr float Fastest = 12;  // who is faster has been put somewhere else
    const glm::vec3 way = place - m_place.value_or(place);
    m_place = place;
    if (seconds <= 0) return;
    m_velocity = glm::length(way) < Fastest * seconds ? way / seconds : glm::vec3(0);
}

void ClearView::Update(Camera& camera, const SceneObject* somebody, Eye eye) {
    constexpr float Seconds = 0.5f;
    const auto figureOf = [](const SceneObject* body) { return body ? Figure::Of(*body) : Figure(); };
    if (eye == Eye::Jumps) m_body = nullptr, m_figure = {}, m_strength = 0;
    Figure figure = figureOf(m_body.Get());
    if (figure.height == 0) {  // whoever has their place is seen at once
        figure = figureOf(somebody);
        if (figure.height > 0) m_body = somebody;
    }
    if (figure.height > 0) m_figure = figure;  // else where they were seen last
    m_eye = camera.Eye();
    m_eyesMotion.Note(m_eye, Time::Delta());
    if (m_body) m_bodysMotion.Note(m_body->Position(), Time::Delta());
    m_isSeen = somebody && somebody == m_body.Get() && figure.height > 0;
    m_companysFigures.clear();
    for (const Ref<const SceneObject>& each : m_company)
        if (each) m_companysFigures.push_back(Figure::Of(*each));
    const float change = ChangeOfFrame(eye, Seconds);
    const bool isInWall = eye == Eye::Leaves && m_isWide;
    if (m_isSeen || isInWall)
        m_strength = std::min(m_strength + change, 1.0f);
    else if (eye != Eye::Stands)  // there the wall stays away when somebody has vanished
        m_strength = std::max(m_strength - change, 0.0f);
    if (m_strength == 0) m_body = nullptr, m_figure = {};
    Widen(camera, eye);
    if (m_figure.height == 0) return camera.SetClearing({});
    // The sea would show through a hole in the ground. Others who are still in the picture keep them company; half of
    // somebody would be a strange sight.
    const float ground = m_body ? m_body->Position().y : m_figure.feet.y;
    camera.SetClearing({.of = m_body.Get(),
                        .feet = m_figure.feet,
                        .height = m_figure.height,
                        .floor = std::min(m_figure.feet.y, ground),  // also while they jump
                        .depth = Depth * m_figure.height,
                        .whole = 1 << Layers::Inhabitants | 1 << Layers::Ground,
                        .strength = m_strength,
                        .width = m_width,
                        .reach = m_reach});
}

// All the way or not at all, or the edge would stay in the picture. A wall that leaves them free may fill half of it. A
// post or a trunk is little of the picture, but goes as well if it stays right before them.
void ClearView::Widen(const Camera& camera, Eye eye) {
    constexpr float Much = 0.22f, Little = 0.12f, Free = 0.45f, Around = 0.5f, Seconds = 0.3f;
    constexpr float Passing = 0.8f;  // seconds: whoever walks has left a post behind
    constexpr float Farthest = 12;   // from there on it is a village that one flies over
    constexpr float BeforeLens = 3;  // to a camera that leaves them, everything else is the village again
    constexpr float Most = 1.6f, Open = 0.75f;
    constexpr int Knees = 3;  // places: as many are behind what somebody works at
    const auto isCovered = [&](const glm::vec3& place) {
        const glm::vec3 way = place - m_eye;
        return DistanceOfWall({m_eye, glm::normalize(way)}, glm::length(way)).has_value();
    };
    float wall = 0;
    bool isCutInTwo = false;
    // The view of a show moves on, and nothing may come into it, up to the corners of a wide window.
    const bool isShow = eye == Eye::Stands || eye == Eye::Jumps;
    const glm::vec2 size = camera.PictureSize();
    if (eye != Eye::Leaves) m_reach = isShow ? std::max(Most, glm::length(size) / size.y / Open) : Most;
    if (!isShow && m_figure.height > 0 && glm::distance(m_eye, m_figure.feet) < Farthest) {
        const auto places = PlacesOn(m_eye, m_figure.feet, m_figure.height, Around);
        isCutInTwo = isCovered(places[1]) && isCovered(places[2]);  // the middle of their body and of their face
        wall = WallBefore(camera, m_figure.feet, eye == Eye::Leaves ? BeforeLens : Physics::Unlimited);
        if (wall > 0 && std::ranges::count_if(places, isCovered) <= Knees) wall *= Free;
    }
    m_cutSeconds = std::clamp(m_cutSeconds + (isCutInTwo ? Time::Delta() : -Time::Delta()), 0.0f, 2 * Passing);
    m_isWide = isShow || wall > (m_isWide ? Little : Much) || (m_cutSeconds > Passing && eye != Eye::Leaves);
    const float change = ChangeOfFrame(eye, Seconds);
    m_width = std::clamp(m_width + (m_isWide ? change : -change), 0.0f, 1.0f);
}

bool ClearView::IsBehindGround() const {
    constexpr glm::vec3 Shins{0, 0.15f, 0};
    if (!m_isSeen) return false;
    const glm::vec3 way = m_eye - m_figure.feet - Shins, walk = m_bodysMotion.Velocity() * glm::vec3(1, 0, 1);
    const auto hides = [&](float soon) {  // the eye goes along with them
        const Ray ray{m_figure.feet + Shins + walk * soon, glm::normalize(way)};
        const auto ground = Physics::Raycast(ray, glm::length(way), 1 << Layers::Ground);
        return ground && !ground->isInner;  // who sits in it would be seen from nowhere
    };
    return hides(0) || hides(0.25f) || hides(0.5f);
}

std::optional<float> ClearView::WhenHiddenBy(const SceneObject& other, const glm::vec3& velocity,
                                             bool hasMadeWay) const {
    constexpr float Softly = 0.3f;
    if (!m_isSeen || !m_body || m_body->IsBelow(&other) || other.IsBelow(m_body.Get())) return {};
    if (glm::distance(other.Position(), m_body->Position()) < m_room) return Softly;
    std::optional<float> soonest = WhenHiddenBy(other, velocity, hasMadeWay, m_figure, m_bodysMotion.Velocity());
    for (const Figure& each : m_companysFigures)  // who stand still
        if (const auto seconds = WhenHiddenBy(other, velocity, hasMadeWay, each, {}))
            soonest = std::min(*seconds, soonest.value_or(*seconds));
    return soonest;
}

std::optional<float> ClearView::WhenHiddenBy(const SceneObject& other, const glm::vec3& velocity, bool hasMadeWay,
                                             const Figure& figure, const glm::vec3& walk) const {
    constexpr float Reach = 3;        // from the line between eye and feet to whoever can hide anything
    constexpr float AirByEye = 0.8f;  // who is nearer crosses the picture in no time
    constexpr float Edge = 0.2f, EdgeToComeBack = 0.3f;
    const glm::vec3 way = figure.feet - m_eye, aside = other.Position() - m_eye;
    const float share = glm::clamp(glm::dot(aside, way) / glm::dot(way, way), 0.0f, 1.0f);
    if (glm::distance(aside, way * share) > Reach) return {};
    const std::vector<MeshRenderer*> parts = other.GetAllInChildren<MeshRenderer>();
    for (const float seconds : {0.0f, 0.15f, 0.3f}) {
        const glm::vec3 eye = m_eye + (m_eyesMotion.Velocity() - velocity) * seconds;
        const glm::vec3 feet = figure.feet + (walk - velocity) * seconds;
        const auto places = PlacesOn(eye, feet, figure.height, hasMadeWay ? EdgeToComeBack : Edge);
        const auto hides = [&](const MeshRenderer* part) {
            return part->ItsMesh() && part->HidesAny(eye, places, AirByEye * (1 - share));
        };
        if (std::ranges::any_of(parts, hides)) return seconds;
    }
    return {};
}
