#include "actors/giving_way.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "actors/character_anim.h"
#include "actors/character_base_model.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/scene_object.h"
#include "engine/world/navigation.h"

namespace {
constexpr float Shoulders = 0.9f;  // from the middle of one to that of the next
constexpr float Foresight = 2.5f;  // seconds
constexpr float Sight = 5;
constexpr float FarthestAside = 0.7f;
constexpr float SidestepSpeed = 0.6f;
constexpr float OffTheGround = 0.1f;  // how far from the walkable ground a place may lie

struct Passer {
    SceneObject* body;
    SceneObject* figure;
    glm::vec3 place;
    glm::vec3 velocity;  // nothing for who stands
    float speed;
};

float Right(const Passer& passer, const glm::vec3& way) { return glm::dot(passer.body->Right(), way); }

// How far to the right somebody has to go for another one, by where both will be when they are nearest to each other.
float AsideFor(const Passer& passer, const Passer& other) {
    const glm::vec3 way = other.place - passer.place;
    if (glm::dot(way, way) > Sight * Sight) return 0;
    const glm::vec3 approach = other.velocity - passer.velocity;
    const float speed = glm::dot(approach, approach);
    const float wait = speed > 0.01f ? std::clamp(-glm::dot(way, approach) / speed, 0.0f, Foresight) : 0;
    const glm::vec3 meeting = way + approach * wait;
    const float lacking = Shoulders - glm::length(meeting);
    if (lacking <= 0) return 0;
    float side = Right(passer, meeting);
    // Who meets head-on keeps to the right; of two who go the same way, one does.
    if (std::abs(side) < 0.05f) side = glm::dot(passer.velocity, other.velocity) > 0 && &passer < &other ? 1.0f : -1.0f;
    const float share = other.speed > 0 ? 0.5f : 1.0f;
    return (side > 0 ? -lacking : lacking) * share * std::min(2 * (1 - wait / Foresight), 1.0f);
}

// Where the figure stands then, seen from its body; none beside the walkable ground.
std::optional<glm::vec3> StandAside(const Passer& passer, float aside) {
    glm::vec3 ground, normal;
    const glm::vec3 place = passer.body->Position() + passer.body->Right() * aside;
    if (!GameUtil::RaycastPointAndNormal(place, ground, normal, false, 1 << Layers::Ground)) return {};
    const auto walkable = Navigation::Nearest(ground);
    if (!walkable || glm::distance(glm::vec2(walkable->x, walkable->z), {ground.x, ground.z}) > OffTheGround) return {};
    // Beside their way the ground may lie higher.
    const float share = std::min(std::abs(aside) / 0.2f, 1.0f);
    return glm::vec3(aside, (ground.y - place.y) * share, 0);
}

void Step(const Passer& passer, float wanted, float dt) {
    const float now = passer.figure->LocalPosition().x;
    if (now == 0 && wanted == 0) return;
    const float speed = std::clamp((wanted - now) * 3, -SidestepSpeed, SidestepSpeed);
    const float next = std::abs(wanted - now) < 0.001f ? wanted : now + speed * dt;
    const auto place = StandAside(passer, next);
    passer.figure->SetLocalPosition(place.value_or(glm::vec3(now * (1 - std::min(3 * dt, 1.0f)), 0, 0)));
    const float turn = place && passer.speed > 0 ? std::atan2(speed, passer.speed) : 0;
    passer.figure->SetLocalRotation(glm::angleAxis(turn, glm::vec3(0, 1, 0)));
}
}  // namespace

void GiveWay(std::span<const Ref<CharacterBaseModel>> everybody, float dt) {
    std::vector<Passer> passers;
    for (const auto& model : everybody) {
        if (!model || !model->HasAI() || !model->m_animation) continue;
        const CharacterBaseAI& ai = *model->AI();
        const bool walks = ai.m_doingNow && !ai.IsPause() && ai.BehaviorStatus == CharacterBaseAI::BehaviorType::Walk;
        SceneObject* body = model->Owner();
        const glm::vec3 way = walks ? ai.m_doingNow->m_nextPosition - body->Position() : glm::vec3(0);
        const glm::vec3 velocity = way == glm::vec3(0) ? way : glm::normalize(way) * ai.m_velocity;
        passers.push_back({body, model->m_animation->Owner(), body->Position(), velocity, walks ? ai.m_velocity : 0});
    }
    for (const Passer& passer : passers) {
        float aside = 0;
        if (passer.speed > 0)
            for (const Passer& other : passers)
                if (&other != &passer) aside += AsideFor(passer, other);
        Step(passer, std::clamp(aside, -FarthestAside, FarthestAside), dt);
    }
}
