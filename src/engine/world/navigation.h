#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

// A way over the ground. Keep one and reuse it.
struct NavigationPath {
    enum class Status { Invalid, Partial, Complete };  // Partial: the goal is cut off, and the way ends nearest to it

    Status status = Status::Invalid;
    std::vector<glm::vec3> corners;  // from the start to the end, both included
};

// Questions about the ground that can be walked on: that of the navigation mesh built last among the active ones.
namespace Navigation {
// The walkable point nearest to a point, however far; none without a mesh.
std::optional<glm::vec3> Nearest(const glm::vec3& point);
// Both ends are first moved to their nearest walkable points. False: there is no way at all.
bool FindPath(const glm::vec3& from, const glm::vec3& to, NavigationPath& path);
// Grows with every change of the ground, so that walkers know when to look again.
uint32_t Version();
}  // namespace Navigation

// The walkable ground of a scene, made from its colliders when the scene starts, unless somebody has said that they
// will see to it, and whenever Build or BuildLater is called.
class NavigationMesh : public Component {
public:
    // Masks: what can be walked on, and what only stands in the way.
    void SetLayers(int ground, int blocking);

    void OnDisable() override;
    void OnStart() override {
        if (m_buildsAtStart) Build();
    }
    void BuildOnlyWhenAsked() { m_buildsAtStart = false; }

    // Builds the ground anew, at once. Ground that hasn't changed since one of the last builds is taken from there.
    // False when there is nothing to walk on.
    bool Build();
    // The same on another thread. Until it is done, everybody walks on the old ground.
    void BuildLater();
    bool IsBuilding() const { return m_awaited != 0; }

    FIELDS(m_groundLayers, m_blockingLayers, m_cellSize, m_walkerRadius, m_walkerHeight, m_stepHeight, m_steepest)

    struct Ground;

private:
    struct Plan;

    Plan MakePlan() const;
    bool Use(const std::shared_ptr<const Ground>& ground);

    bool m_buildsAtStart = true;
    int m_awaited = 0;  // the number of the last call of BuildLater, until its ground is there
    int m_groundLayers = 1 << 3;
    int m_blockingLayers = 0;
    float m_cellSize = 0.25f;  // half of it halves the error and takes four times as long to build
    float m_walkerRadius = 0.25f;
    float m_walkerHeight = 1.5f;
    float m_stepHeight = 0.4f;
    float m_steepest = 45;  // slope, in degrees
};
