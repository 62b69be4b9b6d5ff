#include "engine/world/collider.h"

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

Shape MeshCollider::InWorld() const {
    static const CollisionMesh nothing({}, {});
    return Shape::OfMesh(m_mesh ? *m_mesh : nothing, Owner()->ToWorld());
}
