/*
 * Places children on the waypoints of a named group. The point is drawn at random for each child,
 * so two of them may get the same one.
 */
#include "actors/hatchery_spot.h"

#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/path_finder_manager.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "player/child_container.h"

ChildModel* HatcherySpot::PutOnAnyOf(std::string_view group, ChildData& child) {
    const std::vector<PathPoint*> points = PathFinderManager::Instance().GetPoints(group);
    if (points.empty()) return nullptr;
    // With three points the index runs from 0 to 2: the size is the bound that is left out.
    return CharacterManager::Instance().Load(points[Random::Between(0, static_cast<int>(points.size()))]->Owner(),
                                             child);
}

void HatcherySpot::Init(const std::string& spawnGroup) {
    for (ChildData& child : UserData::UserChildren->GetAll())
        if (!child.m_dummy) PutOnAnyOf(spawnGroup, child);
}

ChildModel* HatcherySpot::NewOne(ChildData& data) { return PutOnAnyOf("Hatchery-Child", data); }
