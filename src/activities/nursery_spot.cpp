/*
 * Looks at each update for children who stand at a waypoint of the hatchery and sends them to the
 * nursery. Each is connected first; then the nanny takes the child if her hands are free, else
 * SetPreparation sends them alone and disconnects them on arrival. Nothing happens until SetWorker
 * has been called. The hatchery's waypoints are gathered once and kept in m_pathIds.
 */
#include "activities/nursery_spot.h"

#include "actors/character_behavior_unit.h"
#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/hatchery_spot.h"
#include "actors/path_finder_manager.h"
#include "actors/traveling.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "hud/island_shows.h"
#include "player/child_container.h"
#include "workers/nursery_worker.h"

REGISTER_COMPONENT(NurserySpot);

void NurserySpot::HostSetting(CharacterBaseModel& target) {
    Pairing::HostSetting(target);
    target.AI()->m_pairingHost.m_hostType = HostType::NurserySpot;
}

void NurserySpot::SetWorker(NurseryWorker* worker) {
    m_worker = worker;
    // The worker's routine runs on this spot, and each call starts one, so call it once for a
    // worker.
    StartRoutine(worker->OnUpdate());
}

void NurserySpot::SetDummyChildren() {
    for (ChildData& child : UserData::UserChildren->GetAll())
        if (child.m_dummy) HatcherySpot::PutOnAnyOf("Nursery-Child", child);
}

std::vector<int32_t> NurserySpot::WayOf(const ChildModel& child) {
    const std::vector<PathPoint*> places = PathFinderManager::Instance().GetPoints("Nursery-Child");
    std::vector<int32_t> way;
    if (places.empty()) return way;
    // Asked for from the nursery to the child, then turned round below: 9, 4, 2 becomes 2, 4, 9.
    // An empty result means there is no way, and OnUpdate tries again at the next update, perhaps
    // with another place.
    places[Random::Between(0, static_cast<int>(places.size()))]->GetNavigation(child.m_pathPointID, way);
    std::ranges::reverse(way);
    return way;
}

bool NurserySpot::IsWaiting(const ChildModel& child) const {
    return std::ranges::find(m_pathIds, child.m_pathPointID) != m_pathIds.end() && child.AI()->Interactable();
}

void NurserySpot::OnUpdate(float /*dt*/) {
    if (!m_worker || IslandShows::IsPlaying()) return;                       // they stay where the player looks at them
    std::erase_if(m_pairTargets, [](const auto& guest) { return !guest; });  // who grew up on the way
    // Children who vanished were not disconnected, so the mode has to be set back here.
    if (m_pairTargets.empty()) m_pairingMode = PairMode::None;
    // Stays empty while the group is not there yet, and is then tried again with each update.
    // Until it is filled, IsWaiting is false for everybody.
    if (m_pathIds.empty()) {
        const auto& groups = PathFinderManager::Instance().m_pathGroup;
        if (const auto hatchery = groups.find("Hatchery-Child"); hatchery != groups.end())
            for (const PathPoint* point : hatchery->second->GetPoints(true)) m_pathIds.push_back(point->ID());
    }
    for (const ChildData& data : UserData::UserChildren->GetAll()) {
        auto* child = data.m_dummy ? nullptr : CharacterManager::Instance().Get<ChildModel>(data.Key);
        if (!child || !IsWaiting(*child)) continue;
        std::vector<int32_t> way = WayOf(*child);
        // Holds for the nanny's child as well: without a way she is not asked to pick anybody up.
        if (way.empty()) continue;
        ConnectPairing(*child);
        if (m_worker->m_pickUpChild)
            SetPreparation(*child, std::move(way));
        else
            m_worker->PickUp(*child);
    }
}

void NurserySpot::SetPreparation(ChildModel& character, std::vector<int32_t> navigation) {
    GameUtil::StartTraveling(*Owner(), character, navigation, WhileThere(&character, [this, &character] {
        // Somebody may have disconnected the child during the journey. Then they are not counted,
        // and what they do now is left alone.
        if (!IsConnectedPairing(character)) return;
        ++m_preparationCount;
        CharacterBehaviorUnit::OnIdle(character.AI(), CharacterAnimationState::Idle, false);
        DisconnectPairing(character);
    }));
}
