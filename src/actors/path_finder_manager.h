#pragma once

#include <map>
#include <string>

#include "actors/path_point.h"
#include "common/ordered_map.h"
#include "core/mono_singleton.h"

// The ways across the whale: waypoints near all that the player has built, and how they hang together. Where the feet
// go between two of them is up to the navigation mesh.
class PathFinderManager : public MonoSingleton<PathFinderManager> {
public:
    // Makes the ways anew, after something was built. Waypoints may be gone then.
    void Init();

    PathPoint* GetPathPoint(int32_t id) const;  // or null
    std::vector<PathPoint*> GetPathPoint(PathPoint::GateType gateType) const;
    // Those of a group, without the locked ones. None when it doesn't take part.
    std::vector<PathPoint*> GetPoints(std::string_view group) const;
    // A place for a grown-up to appear at. Null without any.
    SceneObject* GetSpawnPoint() const;

    OrderedMap<int32_t, Ref<PathPoint>> m_pathPoints;
    std::map<std::string, Ref<PathGroup>, std::less<>> m_pathGroup;

private:
    void Build(const std::vector<PathPoint*>& points);
    void FindWays(PathPoint& from) const;
};
