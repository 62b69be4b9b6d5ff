#pragma once

#include "engine/component.h"

// A place that people walk to, and how far around it they spread.
class PathPoint : public Component {
public:
    float m_radius = 1;
};

// The waypoints of the scene.
class PathFinderManager {
public:
    static PathPoint* GetPathPoint(int32_t /*id*/) { return nullptr; }
};
