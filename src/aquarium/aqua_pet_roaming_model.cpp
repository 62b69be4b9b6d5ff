/*
 * Leads a pet around the ground of its bowl, along points that are drawn once, in OnStart.
 * ChooseWay collects them, Roaming runs a tween over them, the end of the tween calls OnComplete,
 * and that calls Roaming again after a rest of 3 seconds. The owner follows the path, while the
 * model below it is set on the ground separately.
 */
#include "aquarium/aqua_pet_roaming_model.h"

#include <cmath>

#include "aquarium/aquarium_prop_agent.h"
#include "engine/clip_player.h"
#include "engine/path.h"
#include "engine/random.h"
#include "engine/tween.h"

REGISTER_COMPONENT(AquaPetRoamingModel);

void AquaPetRoamingModel::OnCreate() {
    AquaPetModel::OnCreate();
    m_animation = GetInChildren<ClipPlayer>(true);
}

void AquaPetRoamingModel::OnStart() {
    if (!m_bowl) return;
    ChooseWay();
    Roaming();
}

void AquaPetRoamingModel::ChooseWay() {
    constexpr int Corners = 5, Step = 45;
    const float radius = m_bowl->m_radius;
    const auto add = [this](float x, float z) {
        const auto ground = AquariumPropAgent::GroundBelow({x, 0, z});
        // A point beyond the ground is left out, so there may be fewer than the five corners, or
        // none.
        if (ground) m_waypoint.push_back(*ground);
        return ground;
    };
    const float x = Random::Between(-radius / 2, radius / 2), z = Random::Between(-radius / 2, radius / 2);
    if (const auto begin = add(x, z)) Owner()->SetPosition(*begin);
    const int turn = Random::Between(0, 180);
    for (int i = 0; i < Corners; ++i) {
        const auto angle = static_cast<float>(turn + Step * i);  // all around the middle, in no order
        const float along = Random::Between(0.1f * radius, radius), across = Random::Between(0.1f * radius, radius);
        add(along * std::cos(angle), across * std::sin(angle));
    }
    if (m_waypoint.empty()) return;
    // Halfway between the last point and the start, this one bends the round back: (0, 0.4) and
    // (0.2, 0) give (0.1, 0.2).
    const glm::vec3 back = (m_waypoint.back() + Owner()->Position()) / 2.0f;
    add(back.x, back.z);
}

// Where it finds no way, it stands still.
void AquaPetRoamingModel::Roaming() {
    constexpr float LookAhead = 0.01f;
    if (m_waypoint.size() < 2) return;
    const auto face = [this](glm::vec3 way) {
        way.y = 0;
        // Two points on one spot give no direction to look in.
        if (glm::length(way) > 1e-5f) Owner()->LookAt(Owner()->Position() + way);
    };
    face(m_waypoint[1] - m_waypoint[0]);
    if (m_animation) m_animation->CrossFade(m_walk);

    std::vector<glm::vec3> points = m_waypoint;
    // After a round it stands at the far end of the path, so the next one begins with the way from
    // there to the first point instead of a jump.
    if (const glm::vec3 here = Owner()->Position(); glm::distance(here, points.front()) > 1e-3f)
        points.insert(points.begin(), here);
    Tweens::Value(0, 1, m_speed,
                  [this, face, path = Path(points)](float share) {
                      Owner()->SetPosition(path.At(share));
                      face(path.At(share + LookAhead) - path.At(share));
                      StandOnGround();
                  },
                  {.ease = Ease::Linear, .of = this, .onEnd = [this] { OnComplete(); }});
}

// The model stands on the ground, and lies as the ground does a little further on.
void AquaPetRoamingModel::StandOnGround() {
    constexpr float Step = 0.1f;
    if (!m_animation) return;
    SceneObject& model = *m_animation->Owner();
    const glm::vec3 ahead = Owner()->Position() + Owner()->Forward() * Step;
    // First the place, then the look: LookAt works from where the model stands by then.
    if (const auto ground = AquariumPropAgent::GroundBelow(Owner()->Position())) model.SetPosition(*ground);
    if (const auto ground = AquariumPropAgent::GroundBelow(ahead)) model.LookAt(*ground);
}

void AquaPetRoamingModel::OnComplete() {
    constexpr float RestSeconds = 3;
    if (m_animation) m_animation->CrossFade(m_idle);
    CallLater("Roaming", RestSeconds, [this] { Roaming(); });
}
