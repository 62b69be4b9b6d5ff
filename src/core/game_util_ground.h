#pragma once

#include <deque>
#include <optional>
#include <string_view>

#include <glm/vec3.hpp>

class Camera;
class ClipPlayer;
class SceneObject;
enum class Wrap : uint8_t;
struct NavigationPath;
struct Ray;

// Where feet find the ground, and other questions about the world. Layers are masks: 1 << Layers::Ground.
namespace GameUtil {
// The ground under a point, or under the walkable place nearest to it. Where there is none, the position is above the
// point and the normal up.
bool RaycastPointAndNormal(const glm::vec3& origin, glm::vec3& position, glm::vec3& normal, bool useNavMesh,
                           int layerMask);
// Somewhere around a point.
bool RandomPointAndNormal(const glm::vec3& origin, float dist, glm::vec3& position, glm::vec3& normal, bool useNavMesh,
                          int layerMask);
// Where somebody can stand: below a place, or anywhere within that distance of it. None where there is no ground.
std::optional<glm::vec3> GroundAround(const glm::vec3& place, float distance = 0);
// The steps of a walk to a position, half a metre each and all on the ground. It may end up to one step short.
bool CalculatePath(NavigationPath& path, const glm::vec3& position, const SceneObject& transform,
                   std::deque<glm::vec3>& navigation);
bool Intersect(const Ray& ray, const glm::vec3& p1, const glm::vec3& p2, const glm::vec3& p3);
bool IsInfinity(const glm::vec3& vector);
glm::vec3 WorldToScreenPoint(const Camera& camera, const glm::vec3& point);
// Plays the clip at that path, which is loaded when the player doesn't have it yet.
void LoadAndPlayAnimation(ClipPlayer& animation, Wrap wrapMode, std::string_view path);
}  // namespace GameUtil
