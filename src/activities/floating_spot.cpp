/*
 * Leads the nearest free resident into the water, lets them swim out, float and swim back. The way
 * is m_points, taken forwards and then backwards, so it ends where it began. Leave disconnects the
 * guest before they travel off, which lets Finish end the show while they are still on their way.
 * As the range is 0 to 0, the next try comes with the next update.
 */
#include "activities/floating_spot.h"

#include <glm/gtc/constants.hpp>

#include "actors/character_model.h"
#include "actors/path_finder_manager.h"
#include "actors/traveling.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(FloatingSpot);

namespace {
using State = CharacterAnimationState;
}  // namespace

void FloatingSpot::OnCreate() {
    ActivitySpot::OnCreate();
    Owner()->ForEachInTree([this](SceneObject& point) { m_points.emplace_back(&point); });
    // The points below the spot are hidden, as only their positions are needed.
    for (const auto& point : m_points) point->SetActive(point == Owner());
}

// Needs m_entryPoint; StartOfTheShow has asked Gate before it comes here. The distance is the
// straight line, not the length of the route.
std::vector<CharacterModel*> FloatingSpot::Candidates() const {
    auto candidates = ActivitySpot::Candidates();
    std::ranges::sort(candidates, {}, [entry = m_entryPoint->Owner()->Position()](const CharacterModel* each) {
        return glm::distance(each->Owner()->Position(), entry);
    });
    return candidates;
}

Routine FloatingSpot::SetPreparation(Guest guest, std::vector<int32_t> route) {
    co_await Travel(guest, std::move(route));
    co_await WalkTo(guest, Owner()->Position());
    // WalkTo keeps to the ground and may stop short of the water; this goes straight on to the
    // same place.
    co_await Stride(guest, Owner()->Position());  // over the edge
}

Routine FloatingSpot::OnUpdate() {
    co_await Arrival();
    for (const Guest& guest : Guests()) {
        co_await Swim(guest, false);
        if (IsHere(guest)) {
            // Half a turn about their own upright axis.
            guest->Owner()->SetRotation(guest->Owner()->Rotation() *
                                        glm::angleAxis(glm::pi<float>(), glm::vec3(0, 1, 0)));
            guest->PlayAnimation(State::Floating, false);
            // The call is empty, as only the wait matters. It belongs to the body, whose tweens
            // CallAway kills.
            co_await Tweens::After(m_floatingTime, [] {}, {.of = guest->Owner()});
        }
        co_await Swim(guest, true);
        if (IsHere(guest)) Leave(*guest);
    }
    co_await Finish();
}

Routine FloatingSpot::Swim(Guest guest, bool back) {
    if (!IsHere(guest)) co_return;
    std::vector<glm::vec3> places;
    for (const auto& point : m_points) places.push_back(point->Position());
    // Points A, B, C are swum as C, B, A on the way back.
    if (back) std::ranges::reverse(places);
    SceneObject* const body = guest->Owner();
    guest->PlayAnimation(State::Swimming, !back);
    const Ref splashes = ResourceManager::SpawnEffect("Prefab/FX/FX_Swim", m_swimmingTime, body);
    co_await GameUtil::SwimAlong(*body, places, m_swimmingTime);
    // The effect was given the same time as the swim and may be gone by itself.
    if (splashes) splashes->Destroy();
}

// Free at once, and on their way home unless somebody else calls them.
void FloatingSpot::Leave(CharacterModel& guest) {
    DisconnectPairing(guest);
    const PathPoint* here = PathFinderManager::Instance().GetPathPoint(guest.m_pathPointID);
    std::vector<int32_t> route;
    // Without a way to the exit they just stay here, free already.
    if (!here || !m_exitPoint || !here->GetNavigation(m_exitPoint->ID(), route)) return;
    // Another spot may have called them on the way. Then they are a guest there, and going idle
    // would break into that.
    GameUtil::StartTraveling(*Owner(), guest, route, WhileThere(&guest, [&guest] {
        if (guest.AI()->m_pairingMode != PairMode::Guest) CharacterBehaviorUnit::OnIdle(guest.AI(), State::Idle, false);
    }));
}
