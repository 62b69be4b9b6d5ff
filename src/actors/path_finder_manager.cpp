/*
 * Builds the net of waypoints from the groups that take part, and answers questions about it. Init
 * goes in three steps that depend on their order: Build registers and links the waypoints group by
 * group, then links to unregistered ones are dropped, then FindWays stores the shortest ways from
 * each waypoint. Init starts from nothing, so whatever was looked up before has to be looked up
 * again by its ID.
 */
#include "actors/path_finder_manager.h"

#include <algorithm>

#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "player/facilities_container.h"

REGISTER_COMPONENT(PathFinderManager);

namespace {
bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

// A group bears the name of its facility, and may say more.
bool TakesPart(const PathGroup& group) {
    const std::string& name = group.Owner()->Name();
    const auto& facilities = TableDataManager::Instance().m_tableFacilities;
    const auto facility =
        std::ranges::find_if(facilities, [&](const DSFacilities& row) { return Contains(name, row.Type); });
    // A group whose name holds no known type is left out, just as one whose facility the player
    // doesn't have.
    if (facility == facilities.end() || !UserData::UserFacilities->Has(facility->Key())) return false;
    return !group.m_overlap || Contains(name, UserData::UserFacilities->GetPathGroup());
}

void Link(PathPoint& from, const PathPoint& to) {
    // One direction only, and never twice: two neighbours may both name each other.
    if (std::ranges::find(from.m_link, to.ID()) == from.m_link.end()) from.m_link.push_back(to.ID());
}
}  // namespace

void PathFinderManager::Init() {
    m_pathGroup.clear();
    m_pathPoints.clear();
    for (PathGroup* group : Owner()->GetAllInChildren<PathGroup>(true)) {
        const bool takesPart = TakesPart(*group);
        group->Owner()->SetActive(takesPart);
        if (!takesPart) continue;
        m_pathGroup[group->Owner()->Name()] = group;
        Build(group->GetPoints(true));
    }
    // Neighbours that aren't built yet lead nowhere.
    for (auto& [id, point] : m_pathPoints)
        std::erase_if(point->m_link, [this](int32_t link) { return !m_pathPoints.Contains(link); });
    // Has to wait until the dead links are gone: FindWays follows a link without asking whether
    // its waypoint exists.
    for (auto& [id, point] : m_pathPoints) FindWays(*point);
}

void PathFinderManager::Build(const std::vector<PathPoint*>& points) {
    for (size_t i = 0; i < points.size(); ++i) {
        PathPoint& point = *points[i];
        point.m_link.clear();
        if (i > 0) Link(point, *points[i - 1]);
        if (i + 1 < points.size()) Link(point, *points[i + 1]);
        for (const auto& connected : point.m_connectedFieldPoint) {
            PathPoint* other = connected ? connected->Get<PathPoint>() : nullptr;
            if (!other) continue;
            // The link back is made only if the other one is registered already. If its group is
            // still to come, its own turn clears its links, and it must name this waypoint itself.
            if (m_pathPoints.Contains(other->ID())) Link(*other, point);
            Link(point, *other);
        }
        m_pathPoints.Set(point.ID(), &point);
    }
}

// Goes out in rings, so that the first way to each waypoint is a shortest one.
void PathFinderManager::FindWays(PathPoint& from) const {
    from.m_cachePathInfo.clear();
    std::vector<const PathPoint*> reached{&from};
    // Goes by index, since the list grows while it is read. For a row A, B, C seen from A it
    // stores A as the one before B and B as the one before C. A waypoint met a second time is not
    // stored again, so the shorter way stays.
    for (size_t i = 0; i < reached.size(); ++i)
        for (const int32_t id : reached[i]->m_link)
            if (id != from.ID() && from.m_cachePathInfo.try_emplace(id, reached[i]->ID()).second)
                reached.push_back(GetPathPoint(id));
}

PathPoint* PathFinderManager::GetPathPoint(int32_t id) const {
    const auto* point = m_pathPoints.Find(id);
    // Null for an unknown ID as well as for a waypoint that has since gone.
    return point ? point->Get() : nullptr;
}

std::vector<PathPoint*> PathFinderManager::GetPathPoint(PathPoint::GateType gateType) const {
    std::vector<PathPoint*> gates;
    for (const auto& [id, point] : m_pathPoints)
        if (point->m_gateType == gateType) gates.push_back(point.Get());
    return gates;
}

std::vector<PathPoint*> PathFinderManager::GetPoints(std::string_view group) const {
    const auto found = m_pathGroup.find(group);
    return found == m_pathGroup.end() ? std::vector<PathPoint*>() : found->second->GetPoints(false);
}

SceneObject* PathFinderManager::GetSpawnPoint() const {
    std::vector<SceneObject*> places;
    for (const auto& [id, point] : m_pathPoints)
        if (!point->m_lock && point->m_type == PathPoint::PathType::All) places.push_back(point->Owner());
    // The upper bound must be one that Between never returns, or the index would run past the end.
    return places.empty() ? nullptr : places[Random::Between(0, static_cast<int>(places.size()))];
}
