/*
 * Runs the life of a spot as a loop of pause, call, show and end. The timed OnUpdate counts the
 * pause and StartOfTheShow connects the guests, starts one Arrive for each and then the kind's own
 * OnUpdate routine. Both sides meet in m_preparationCount and m_called, on which Arrival waits.
 * Finish closes the loop once each guest has been disconnected, by GoHome, by CallAway or by the
 * kind itself. The walking and showing helpers in between ask IsHere, so a guest who is called
 * away ends their own routine without stopping the show.
 */
#include "activities/activity_spot.h"

#include "actors/character_anim.h"
#include "actors/character_behavior_unit.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/path_finder_manager.h"
#include "actors/traveling.h"
#include "core/game_util_ground.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

namespace {
constexpr size_t LeftAlone = 5;  // so many of those who are free are never called
constexpr float TurnSeconds = 0.3f;
}  // namespace

void ActivitySpot::OnCreate() { m_cooltime = Random::Between(m_range.x, m_range.y); }

void ActivitySpot::HostSetting(CharacterBaseModel& target) {
    Pairing::HostSetting(target);
    target.AI()->m_pairingHost.m_hostType = m_hostType;
}

// The time is set back before the try, so a try that fails waits the same m_cooltime again: with
// 120 they come at 120, 240 and so on. A new pause is drawn only in Finish.
void ActivitySpot::OnUpdate(float dt) {
    if (!Owner()->IsActive() || m_status != Status::None) return;
    m_duration += dt;
    if (m_duration < m_cooltime) return;
    m_duration = 0;
    StartOfTheShow();
}

std::vector<CharacterModel*> ActivitySpot::Candidates() const {
    auto candidates = CharacterManager::Instance().GetLazyCharacters<CharacterModel>(LeftAlone);
    std::erase_if(candidates, [](const CharacterModel* each) { return each->AI()->IsFocused(); });
    return candidates;
}

// Each call draws anew, so RouteOf keeps the pointer it got for all its steps.
PathPoint* ActivitySpot::Gate() const {
    const auto gates = PathFinderManager::Instance().GetPathPoint(m_gateType);
    return gates.empty() ? nullptr : gates[Random::Between(0, static_cast<int>(gates.size()))];
}

// The way is asked for from the gate to the candidate and then turned round: 7, 5, 3 becomes 3, 5,
// 7 for somebody at 3. Who stands at the gate already gets a route of that one point, because
// StartOfTheShow takes an empty route for no way at all.
std::vector<int32_t> ActivitySpot::RouteOf(const CharacterModel& candidate) const {
    const PathPoint* gate = Gate();
    std::vector<int32_t> route;
    if (!gate) return route;
    if (candidate.m_pathPointID == gate->ID()) return {gate->ID()};
    if (gate->GetNavigation(candidate.m_pathPointID, route)) std::ranges::reverse(route);
    return route;
}

void ActivitySpot::StartOfTheShow() {
    if (m_status != Status::None || !CharacterManager::IsInstaniated() || !IsOpen() || !Gate()) return;
    const auto candidates = Candidates();
    m_limitedPairCount = Places(candidates.size());
    // With the usual single place this ends the try when nobody is free. The status is still None
    // then, so the pause simply starts over.
    if (static_cast<int>(candidates.size()) < m_limitedPairCount) return;
    m_status = Status::Preparation;
    m_preparationCount = m_called = 0;
    for (CharacterModel* each : candidates) {
        if (!IsConnectablePairing()) break;
        auto route = RouteOf(*each);
        if (route.empty()) continue;
        // Counted and connected before the routine starts: Arrive's helpers ask IsHere, and
        // SoundHallSpot picks a place by the number of those connected.
        ++m_called;
        ConnectPairing(*each);
        StartRoutine(Arrive(each, std::move(route)));
    }
    // Comes after the loop, when m_called is final; before it, Arrival would compare 0 with 0 and
    // be over at once. The same happens where nobody had a route: the show runs without guests,
    // and its Finish makes the spot free again.
    StartRoutine(OnUpdate());
}

Routine ActivitySpot::Arrive(Guest guest, std::vector<int32_t> route) {
    co_await SetPreparation(guest, std::move(route));
    // Reached also when the guest was called away on the way, since the helpers just return then.
    // Without that, Arrival would wait for somebody who is not coming.
    ++m_preparationCount;
}

void ActivitySpot::CallAway(CharacterModel& guest) {
    SceneObject* const body = guest.Owner();
    while (SceneObject* way = Owner()->FindChild(body->Name())) way->DestroyNow();
    // A Stride or Turn still under way would go on moving the body after it has been put on the
    // ground.
    Tweens::Kill(body);
    // From here on IsHere is false for them, which ends the waits of the routines that still hold
    // this guest.
    DisconnectPairing(guest);
    // The rest undoes what a show may have done: HotSpringSpot hides guests and hangs them below
    // its diver, CafeSpot gives them a cup. The place is set last, under the final parent.
    body->SetParent(CharacterManager::Instance().Owner());
    body->SetActive(true);
    guest.InitProp();
    guest.AI()->ResetDoingNow(true);
    if (const auto ground = GameUtil::GroundAround(body->Position())) body->SetPosition(*ground);
}

bool ActivitySpot::IsHere(const Guest& guest) const {
    return guest && std::ranges::find(m_pairTargets, Ref<CharacterBaseModel>(guest.Get())) != m_pairTargets.end();
}

// A list of its own, so a show can go through it while guests are disconnected from m_pairTargets.
std::vector<ActivitySpot::Guest> ActivitySpot::Guests() const {
    std::vector<Guest> guests;
    for (const auto& each : m_pairTargets)
        if (each) guests.emplace_back(&dynamic_cast<CharacterModel&>(*each));
    return guests;
}

Until ActivitySpot::Arrival() const {
    return Until([this] { return m_preparationCount >= m_called; });
}

Routine ActivitySpot::Finish() {
    // Whoever is still connected holds up the end, so each path through a show has to disconnect
    // its guest.
    co_await Until([this] { return Guests().empty(); });
    m_pairTargets.clear();
    m_status = Status::None;
    m_preparationCount = 0;
    m_cooltime = Random::Between(m_range.x, m_range.y);
}

Routine ActivitySpot::GoHome(Guest guest) {
    if (const PathPoint* gate = Gate(); gate && IsHere(guest)) co_await WalkTo(guest, gate->PlaceFor(*guest->AI()));
    // Asked again, as they may have been called away during the walk. The next route is reckoned
    // from this waypoint.
    if (const PathPoint* gate = Gate(); gate && IsHere(guest)) guest->m_pathPointID = gate->ID();
    if (IsHere(guest)) DisconnectPairing(*guest);
}

Routine ActivitySpot::Travel(Guest guest, std::vector<int32_t> route) {
    const Ref way = GameUtil::StartTraveling(*Owner(), *guest, route);
    // The reference is empty once the traveling object is gone, be it at the end of the way or
    // because it was destroyed before.
    co_await Until([way] { return !way; });
}

// When something was built on the way, everybody has dropped what they did.
Routine ActivitySpot::WalkTo(Guest guest, glm::vec3 place) {
    constexpr int Tries = 3;
    constexpr float Step = 0.5f;
    const auto isNear = [place](const glm::vec3& from) {
        return CharacterBehaviorUnit::CheckStoppingDistance(from, place, Step);
    };
    // The first walk is made even if they are near; another follows only if they stopped more than
    // Step away. After the third the routine ends wherever they stand.
    for (int i = 0; i < Tries && IsHere(guest) && (i == 0 || !isNear(guest->Owner()->Position())); ++i) {
        CharacterBehaviorUnit::OnWalk(guest->AI(), place, false);
        // A way may end a step short.
        if (const auto ground = GameUtil::GroundAround(place); ground && isNear(guest->AI()->Goal()))
            guest->AI()->m_navigation.push_back(*ground);
        // Doing nothing means arrived or interrupted; the loop's condition tells which by the
        // distance.
        co_await Until([this, guest] { return !IsHere(guest) || guest->AI()->DoNothing(); });
    }
}

Routine ActivitySpot::Stride(Guest guest, glm::vec3 place) {
    if (!IsHere(guest)) co_return;
    SceneObject* const body = guest->Owner();
    const glm::vec3 way = place - body->Position();
    // Without a horizontal part there is no direction to look in, and normalizing a zero vector
    // gives no usable numbers.
    if (way.x == 0 && way.z == 0) co_return;
    guest->PlayAnimation(CharacterAnimationState::Walk, true);
    Tweens::TurnInWorld(body, glm::quatLookAtLH(glm::normalize(glm::vec3(way.x, 0, way.z)), {0, 1, 0}), TurnSeconds);
    // The turn above is not awaited and runs beside the move. The time follows from the whole
    // length, height included: 3 units at a velocity of 1.5 take 2 seconds, at an even pace.
    co_await Tweens::MoveInWorld(body, place, glm::length(way) / guest->AI()->m_velocity, {.ease = Ease::Linear});
}

// The direction must have length 1 and must not point straight up or down.
Routine ActivitySpot::Turn(Guest guest, glm::vec3 toward) {
    if (IsHere(guest)) co_await Tweens::TurnInWorld(guest->Owner(), glm::quatLookAtLH(toward, {0, 1, 0}), TurnSeconds);
}

Routine ActivitySpot::Show(Guest guest, CharacterAnimationState state) {
    if (!IsHere(guest)) co_return;
    guest->PlayAnimation(state, true);
    co_await Until([this, guest, state] { return !IsHere(guest) || !guest->m_animation->IsPlaying(0, state); });
}

Routine ActivitySpot::Show(Guest guest, CharacterAnimationState state, CharacterAnimationState next) {
    if (!IsHere(guest)) co_return;
    guest->PlayAnimation(state, true);
    guest->m_animation->PlayQueued(next, true, true);
    // Waits only for the first state; the queued one is still running when this returns.
    co_await Until([this, guest, state] { return !IsHere(guest) || !guest->m_animation->IsPlaying(0, state); });
}

// Does not ask IsHere, so callers have to.
void ActivitySpot::Put(CharacterModel& guest, const SceneObject& mark) {
    guest.Owner()->SetPosition(mark.Position());
    guest.Owner()->SetRotation(glm::quatLookAtLH(mark.Forward(), {0, 1, 0}));
}
