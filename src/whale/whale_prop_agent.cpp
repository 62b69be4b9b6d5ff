/*
 * Sets props on the whale's skin and keeps them there while it moves. Each prop is pinned to a
 * triangle of the posed mesh by its three corner indices and an offset from its middle, and
 * OnLateFrame places it anew from these. New and dragged props find their triangle along a line
 * from m_center, saved ones by their indices or the nearest free triangle. FindSpot and
 * NearestSpot choose, Pin stores the choice in the shared PropData, and Place turns it into a
 * position.
 */
#include "whale/whale_prop_agent.h"

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/posed_mesh.h"
#include "engine/text_template.h"
#include "engine/world/collision_mesh.h"
#include "engine/world/physics.h"
#include "player/whale_deco.h"
#include "whale/whale_prop_slot.h"

REGISTER_COMPONENT(WhalePropAgent);

namespace {
// The shape with joints of the model that something stands on.
MeshRenderer* FindSkin(const SceneObject& thing) {
    // Only direct children of the model are tried, and the first with a skeleton is taken. On null
    // the agent has no m_renderer, and no prop can be set.
    const auto* model = thing.GetInParents<ModelRenderer>();
    if (!model) return nullptr;
    for (const SceneObject* part : model->Owner()->Children())
        if (auto* renderer = part->Get<MeshRenderer>(); renderer && renderer->HasSkeleton()) return renderer;
    return nullptr;
}

// Add stores a PropData there, which the unchecked cast relies on.
PropData& DataOf(const ActiveProp& prop) { return static_cast<PropData&>(*prop.m_data); }

std::array<uint32_t, 3> CornersOf(const PropData& data) {
    return {static_cast<uint32_t>(data.m_p0), static_cast<uint32_t>(data.m_p1), static_cast<uint32_t>(data.m_p2)};
}
}  // namespace

void WhalePropAgent::OnCreate() {
    for (SceneObject* child : Owner()->Children())
        if (child->Name() == "Mask") m_mask.push_back(child);
    m_renderer = FindSkin(*Owner());
    if (!m_renderer) return;
    const std::vector<PosedMesh::Vertex> vertices = PosedMesh(*m_renderer).All();
    // The average of the vertices in the pose at creation. It is the point from which FindSpot
    // looks outward.
    for (const PosedMesh::Vertex& vertex : vertices) m_center += vertex.position / static_cast<float>(vertices.size());
}

void WhalePropAgent::OnLateFrame() {
    if (m_activeProps.empty() || !m_renderer) return;
    // Posed once per frame and shared by all props.
    const PosedMesh skin(*m_renderer);
    for (const auto& [kind, props] : m_activeProps)
        for (const ActiveProp& prop : props)
            if (prop.m_tf) Place(prop, skin);
}

bool WhalePropAgent::SetProp(const DSWhale_Prop& prop, const std::function<void(const ActiveProp&)>& callback) {
    // Looks from the middle of the whale towards the camera, so a new prop lands where the player
    // sees it. The limit of -1 shuts out only a normal that points straight away from the camera.
    // Without a renderer there is no spot, so Add can count on one.
    const std::optional<Spot> spot = FindSpot(ToCamera(), -1);
    if (!spot) return false;
    const auto data = std::make_shared<PropData>();
    data->m_guid = GameUtil::NewGuid();
    Pin(*data, *spot);
    const ActiveProp* placed = Add(prop, data);
    if (!placed) return false;
    data->m_name = placed->m_tf->Name();
    callback(ActiveProp(*placed));  // a copy: it may set another one
    return true;
}

void WhalePropAgent::SetProp(const DSWhale_Prop& prop, std::shared_ptr<PropData> localData) {
    if (!m_renderer) return;
    // Saved corners that no longer fit the mesh are replaced by the free triangle nearest to the
    // saved position. If there is none, the prop isn't shown, and its data stays as it was.
    if (!IsPinned(*localData))
        if (const auto spot = NearestSpot(localData->m_position)) Pin(*localData, *spot);
    if (IsPinned(*localData)) Add(prop, std::move(localData));
}

void WhalePropAgent::TranslateProp(const ActiveProp& prop, const glm::vec3& position) {
    // The cosine of the widest angle between normal and camera, about 66 degrees. Beyond that
    // there is no spot, and the prop stays where it is.
    constexpr float Steepest = 0.4f;
    const std::optional<Spot> spot = FindSpot(glm::normalize(position - m_center), Steepest);
    if (!spot || !prop.m_tf) return;
    Pin(DataOf(prop), *spot);
    Place(prop, PosedMesh(*m_renderer));
}

const ActiveProp* WhalePropAgent::Add(const DSWhale_Prop& prop, std::shared_ptr<PropData> data) {
    SceneObject* thing = CreateFrom(prop.Model, Owner());
    if (!thing) return nullptr;
    // The data is shared, so what Pin changes later also reaches whoever else holds it. The
    // pointer returned below leads into this list and is good only until the list changes.
    const ActiveProp& placed = m_activeProps[prop.Key()].emplace_back(std::move(data), thing);
    thing->Add<WhalePropSlot>()->Init(*this, placed);
    Place(placed, PosedMesh(*m_renderer));
    return &placed;
}

// Its triangle carries it, and the whale's own upward direction keeps it from turning on the spot where the skin is
// nearly level.
void WhalePropAgent::Place(const ActiveProp& prop, const PosedMesh& skin) const {
    const PropData& data = DataOf(prop);
    const Triangle triangle = TriangleOf(data, skin);
    SceneObject& thing = *prop.m_tf;
    // Comes before LookAt, whose target is reckoned from the new position.
    thing.SetPosition(triangle.middle + data.m_distance * data.m_direction);
    thing.LookAt(thing.Position() + triangle.normal, Owner()->Up());
    const auto turn = [&](const char* name, float degrees, const glm::vec3& axis) {
        if (SceneObject* part = thing.Find(name)) part->SetLocalRotation(glm::angleAxis(glm::radians(degrees), axis));
    };
    // Each angle turns a part of its own, so they add to the direction from LookAt without
    // changing it. A model without such a part skips that turn.
    turn("Right", data.m_angle.x, {1, 0, 0});
    turn("Up", data.m_angle.y, {0, 1, 0});
    turn("Forward", data.m_angle.z, {0, 0, 1});
}

// ---- Where things can stand ---------------------------------------------------------------------------------------

WhalePropAgent::Triangle::Triangle(const std::array<uint32_t, 3>& corners, const PosedMesh::Vertex& a,
                                   const PosedMesh::Vertex& b, const PosedMesh::Vertex& c)
    : corners(corners), points{a.position, b.position, c.position},
      middle((a.position + b.position + c.position) / 3.0f), normal(glm::normalize(a.normal + b.normal + c.normal)) {}

WhalePropAgent::Triangle WhalePropAgent::TriangleOf(const PropData& data, const PosedMesh& skin) {
    const std::array<uint32_t, 3> corners = CornersOf(data);
    return {corners, skin.At(corners[0]), skin.At(corners[1]), skin.At(corners[2])};
}

std::vector<WhalePropAgent::Triangle> WhalePropAgent::FreeTriangles() const {
    std::vector<Triangle> free;
    if (!m_renderer) return free;
    const std::vector<PosedMesh::Vertex> skin = PosedMesh(*m_renderer).All();
    const std::vector<uint32_t>& indices = m_renderer->ItsMesh()->indices;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const std::array corners{indices[i], indices[i + 1], indices[i + 2]};
        const Triangle triangle(corners, skin[corners[0]], skin[corners[1]], skin[corners[2]]);
        // A triangle is free if its middle lies on the upper side of every mask. For a mask at
        // height 1 facing up, a middle at 1.5 passes and one at 1 doesn't. Without masks all
        // triangles are free.
        if (std::ranges::all_of(m_mask, [&](const Ref<SceneObject>& mask) {
                return glm::dot(triangle.middle - mask->Position(), mask->Up()) > 0;
            }))
            free.push_back(triangle);
    }
    return free;
}

std::optional<WhalePropAgent::Spot> WhalePropAgent::FindSpot(const glm::vec3& direction, float leastFacing) const {
    const glm::vec3 toCamera = ToCamera();
    for (const Triangle& each : FreeTriangles()) {
        const float slope = glm::dot(each.normal, direction);
        // The slope divides below, so 0 is ruled out first. The place is where the line meets the
        // plane through the middle with the averaged normal. With m_center at the origin,
        // direction (0, 0, 1), middle (0, 1, 2) and normal (0, 0.6, 0.8), that is 2.2 / 0.8 = 2.75
        // along the line.
        if (glm::dot(each.normal, toCamera) > leastFacing && slope != 0 &&
            GameUtil::Intersect({m_center, direction}, each.points[0], each.points[1], each.points[2]))
            return Spot{each, m_center + direction * (glm::dot(each.middle - m_center, each.normal) / slope)};
    }
    return {};
}

std::optional<WhalePropAgent::Spot> WhalePropAgent::NearestSpot(const glm::vec3& place) const {
    std::optional<Spot> nearest;
    for (const Triangle& each : FreeTriangles()) {
        const glm::vec3 closest = ClosestOnTriangle(place, each.points);
        if (!nearest || glm::distance(closest, place) < glm::distance(nearest->place, place)) nearest = {each, closest};
    }
    return nearest;
}

glm::vec3 WhalePropAgent::ToCamera() const {
    return glm::normalize(CameraManager::Instance().m_mainCamera->Owner()->Position() - m_center);
}

void WhalePropAgent::Pin(PropData& data, const Spot& spot) {
    data.m_p0 = static_cast<int32_t>(spot.triangle.corners[0]);
    data.m_p1 = static_cast<int32_t>(spot.triangle.corners[1]);
    data.m_p2 = static_cast<int32_t>(spot.triangle.corners[2]);
    data.m_position = spot.place;
    const glm::vec3 way = spot.place - spot.triangle.middle;
    data.m_distance = glm::length(way);
    // A place right on the middle has no direction, and dividing by its length of 0 would spoil
    // the position.
    data.m_direction = data.m_distance > 0 ? way / data.m_distance : glm::vec3(0);
}

bool WhalePropAgent::IsPinned(const PropData& data) const {
    constexpr float Swing = 3;  // the whale's head moves less
    const size_t vertices = m_renderer->ItsMesh()->vertices.size();
    const std::array<uint32_t, 3> corners = CornersOf(data);
    // Comes before TriangleOf, which reads these vertices. A negative index has become a huge
    // unsigned one and fails here too.
    if (std::ranges::any_of(corners, [&](uint32_t corner) { return corner >= vertices; })) return false;
    const glm::vec3 place =
        TriangleOf(data, PosedMesh(*m_renderer)).middle + data.m_distance * glm::vec3(data.m_direction);
    // Even valid indices may belong to another spot, so the place they give must lie within 3 of
    // the saved position.
    return glm::distance(place, glm::vec3(data.m_position)) < Swing;
}

// ---- What stands there --------------------------------------------------------------------------------------------

void WhalePropAgent::Refresh() {
    // Drops entries whose thing is gone. The kind stays in the map with an empty list.
    for (auto& [kind, props] : m_activeProps) std::erase_if(props, [](const ActiveProp& prop) { return !prop.m_tf; });
}

void WhalePropAgent::Remove(std::string guid) {  // its own: callers name the one in the record
    m_activeProps.Destroy(guid);
    // The record must lose it too, since its counts decide how many of a kind are still free to
    // set.
    UserData::UserWhaleDeco->m_datas.Remove(guid);
}
