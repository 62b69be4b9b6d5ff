#include "engine/world/collider.h"

#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "engine/world/collider_index.h"
#include "engine/world/collision_mesh.h"

REGISTER_COMPONENT(BoxCollider);
REGISTER_COMPONENT(SphereCollider);
REGISTER_COMPONENT(CapsuleCollider);
REGISTER_COMPONENT(MeshCollider);

namespace {
Shape At(const SceneObject& object, const glm::vec3& center, Shape::Kind kind) {
    Shape shape;
    shape.kind = kind;
    shape.center = object.ToWorld() * glm::vec4(center, 1);
    shape.rotation = object.Rotation();
    return shape;
}

// All shapes that an object and those below it show, in the object's space.
std::shared_ptr<const CollisionMesh> ShownBy(const SceneObject& object) {
    std::vector<glm::vec3> vertices;
    std::vector<uint32_t> indices;
    const glm::mat4 toObject = glm::inverse(object.ToWorld());
    for (const MeshRenderer* part : object.GetAllInChildren<MeshRenderer>(true)) {
        const Mesh* mesh = part->ItsMesh();
        if (!mesh) continue;
        const auto first = static_cast<uint32_t>(vertices.size());
        const glm::mat4 matrix = toObject * part->Owner()->ToWorld();
        for (const Mesh::Vertex& vertex : mesh->vertices) vertices.emplace_back(matrix * glm::vec4(vertex.position, 1));
        for (const uint32_t index : mesh->indices) indices.push_back(first + index);
    }
    if (indices.empty()) return nullptr;
    return std::make_shared<CollisionMesh>(std::move(vertices), std::move(indices));
}
}  // namespace

void Collider::OnEnable() { ColliderIndex::Get().Add(*this); }
void Collider::OnDisable() { ColliderIndex::Get().Remove(*this); }

void Collider::Changed() {
    m_poseVersion = 0;
    ColliderIndex::Get().Expire();
}

Shape BoxCollider::InWorld() const {
    Shape shape = At(*Owner(), Center(), Shape::Kind::Box);
    shape.half = glm::abs(m_size * Owner()->WorldScale()) * 0.5f;
    return shape;
}

Shape SphereCollider::InWorld() const {
    Shape shape = At(*Owner(), Center(), Shape::Kind::Ball);
    const glm::vec3 scale = glm::abs(Owner()->WorldScale());
    shape.radius = m_radius * std::max({scale.x, scale.y, scale.z});
    return shape;
}

Shape CapsuleCollider::InWorld() const {
    Shape shape = At(*Owner(), Center(), Shape::Kind::Capsule);
    const glm::vec3 scale = glm::abs(Owner()->WorldScale());
    shape.radius = m_radius * std::max(scale.x, scale.z);
    shape.half.y = std::max(0.0f, m_height * scale.y * 0.5f - shape.radius);
    return shape;
}

void MeshCollider::OnEnable() {
    if (!m_mesh) m_mesh = ShownBy(*Owner());
    Collider::OnEnable();
}

Shape MeshCollider::InWorld() const {
    static const CollisionMesh nothing({}, {});
    return Shape::OfMesh(m_mesh ? *m_mesh : nothing, Owner()->ToWorld());
}
