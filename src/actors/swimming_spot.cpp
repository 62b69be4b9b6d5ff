/*
 * Runs a visit to the water for a figure it is given. OnDiving awaits Leap, which brings the
 * object to where the clip has carried the figure, then lets it float or swim a round for
 * m_swimmingTime. The marks gathered in OnCreate shape that round.
 */
#include "actors/swimming_spot.h"

#include <optional>

#include "actors/dummy_model.h"
#include "actors/passer_by.h"
#include "actors/traveling.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(SwimmingSpot);

namespace {
using State = CharacterAnimationState;

// The mask lets the ray meet water only. Without a hit the surface is never written, so nothing is
// returned instead of it.
std::optional<glm::vec3> WaterAt(const glm::vec3& place) {
    glm::vec3 surface, normal;
    const bool isWater = GameUtil::RaycastPointAndNormal(place, surface, normal, false, 1 << Layers::Water);
    return isWater ? std::optional(surface) : std::nullopt;
}
}  // namespace

void SwimmingSpot::OnCreate() {
    for (SceneObject* mark : Owner()->Children()) m_points.emplace_back(mark);
    for (const auto& mark : m_points) mark->SetActive(false);
}

Routine SwimmingSpot::OnDiving(Ref<DummyModel> model) {
    co_await Leap(model);
    SceneObject& body = *model->Owner();
    ResourceManager::SpawnEffect("Prefab/FX/FX_Swim", m_swimmingTime, &body);
    bool floats = false;
    // Both weights are 1000, so floating and swimming are equally likely.
    LotteryLogic::Choice(m_weightTable, floats);
    if (floats) {
        model->PlayAnimation(State::Floating, true);
        PasserBy::TurnTowards(body, Owner()->Position() - body.Position());
    } else {
        // Only starts the movement and returns; the wait below lasts just as long.
        Swim(body);
    }
    co_await Seconds{m_swimmingTime};
}

// The clips move the figure away from its object, which follows when it meets the water.
Routine SwimmingSpot::Leap(Ref<DummyModel> model) {
    constexpr float UntilTheWater = 1.5f, UntilItSwims = 1.3f, SplashSeconds = 5;
    constexpr glm::vec3 Feet{0, -0.1906854f, 0.05429117f};  // where they are then, as seen from the figure's root
    SceneObject& body = *model->Owner();
    SceneObject& figure = *Ref(body.Find("Bip001"));
    model->m_pivot->SetParent(&figure);  // whoever looks on sees all of it
    model->PlayAnimation(State::Diving02_1, true);
    co_await Seconds{UntilTheWater};
    // Feet is an offset in the body's own frame, so it is turned with the body first. Unturned,
    // with the figure at (0, 1, 3), the body goes to about (0, 0.81, 3.05).
    body.SetPosition(figure.Position() + body.Rotation() * Feet);
    model->PlayAnimation(State::Diving02_3, false);
    ResourceManager::SpawnEffect("Prefab/FX/FX_CH_DivingWater", body.Position(), SplashSeconds, Owner());
    // Where no water is found, the body stays at the height the clip gave it.
    if (const auto surface = WaterAt(body.Position())) Tweens::MoveInWorld(&body, *surface, 0.1f);
    co_await Seconds{UntilItSwims};
    // Undoes the change above, so the pivot follows the body again and not a bone.
    model->m_pivot->SetParent(&body);
}

// The round begins and ends where the body is now. Marks without water are left out: three good
// marks give five points, none gives the same point twice.
void SwimmingSpot::Swim(SceneObject& body) const {
    std::vector<glm::vec3> round{body.Position()};
    for (const auto& mark : m_points)
        if (const auto surface = WaterAt(mark->Position())) round.push_back(*surface);
    round.push_back(body.Position());
    GameUtil::SwimAlong(body, round, m_swimmingTime);
}
