#pragma once

#include <unordered_map>
#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

class CharacterBaseAI;

// A place that people walk to, and from which they go on to one of its neighbours.
class PathPoint : public Component {
public:
    enum class PathType { All, Child, NPC };                            // who uses it; All: grown-ups
    enum class GateType { None, Cafe, SoundHall, HotSpring, Library };  // whose guests come and go here

    int32_t ID() const;  // that of its object; for this run of the game only

    // Where to go next: mostly on, sometimes back. 0 when there is nowhere to go.
    int32_t GetNext(const glm::vec3& direction, PathType type, bool ignoreLock) const;
    // Somewhere around it, away from where others stand or are going, as long as there is room.
    glm::vec3 PlaceFor(const CharacterBaseAI& somebody) const;
    // A shortest way to another waypoint, with both ends. False when there is none.
    bool GetNavigation(int32_t end, std::vector<int32_t>& navigation) const;

    float m_radius = 1;  // how far around it people spread
    PathType m_type = PathType::All;
    bool m_lock = false;  // only for those who are sent here, and for helpers
    GateType m_gateType = GateType::None;
    std::vector<Ref<SceneObject>> m_connectedFieldPoint;  // neighbours in other groups, which name this one, too
    std::vector<int32_t> m_link;                          // all neighbours
    // For each waypoint that can be reached, the one before it on a shortest way from here.
    std::unordered_map<int32_t, int32_t> m_cachePathInfo;

    FIELDS(m_radius, m_type, m_lock, m_gateType, m_connectedFieldPoint)
};

// The waypoints around a facility, each a neighbour of the next. Its name begins with the facility's type: Cafe-Door.
class PathGroup : public Component {
public:
    void OnCreate() override;

    // All of them, or those that aren't locked.
    std::vector<PathPoint*> GetPoints(bool all) const;

    bool m_overlap = false;  // takes part only while its facility is the newest
    std::vector<Ref<PathPoint>> m_points;

    FIELDS(m_overlap)
};
