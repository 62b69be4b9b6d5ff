/*
 * Turns each kind of collider into a Shape in the world, and enters colliders in the ColliderIndex
 * or takes them out as they are enabled and disabled. InWorld() derives the shape afresh from the
 * owner's pose and the collider's fields. Changing a size or center only resets the pose version
 * and expires the index, which then asks for the shape again at its next refresh. A mesh collider
 * first gathers triangles from a model or from the renderers of its object, and keeps them.
 */
#include "engine/world/collider.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model.h"
#include "engine/scene_object.h"
#include "engine/world/collider_index.h"
#include "engine/world/collision_mesh.h"

REGISTER_COMPONENT(BoxCollider);
REGISTER_COMPONENT(SphereCollider);
REGISTER_COMPONENT(CapsuleCollider);
REGISTER_COMPONENT(MeshCollider);

namespace {
// Only the center is scaled here, by the matrix; each caller scales its own sizes.
Shape At(const SceneObject& object, const glm::vec3& center, Shape::Kind kind) {
    Shape shape;
    shape.kind = kind;
    shape.center = object.ToWorld() * glm::vec4(center, 1);
    shape.rotation = object.Rotation();
    return shape;
}

// Gathers shapes in the space of one object.
struct Shapes {
    std::vector<glm::vec3> vertices;
    std::vector<uint32_t> indices;

    void Add(const Mesh& mesh, const glm::mat4& matrix, size_t count) {
        // A mesh counts its indices from its own first vertex, so they are shifted by what is
        // already gathered: after 100 vertices, index 5 becomes 105.
        const auto first = static_cast<uint32_t>(vertices.size());
        for (const Mesh::Vertex& vertex : mesh.vertices) vertices.emplace_back(matrix * glm::vec4(vertex.position, 1));
        const size_t before = indices.size();
        for (size_t i = 0; i < count; ++i) indices.push_back(first + mesh.indices[i]);
        // A mirroring matrix, such as a scale of (-1, 1, 1) with determinant -1, turns the winding
        // round. Swapping two corners of each triangle turns it back.
        if (glm::determinant(glm::mat3(matrix)) < 0)
            for (size_t i = before; i + 2 < indices.size(); i += 3) std::swap(indices[i], indices[i + 1]);
    }
    // Moves the gathered vectors out, so it can be called only once. Null without triangles lets a
    // mesh collider gather again when it is next enabled.
    std::shared_ptr<const CollisionMesh> Finish() {
        if (indices.empty()) return nullptr;
        return std::make_shared<CollisionMesh>(std::move(vertices), std::move(indices));
    }
};

std::shared_ptr<const CollisionMesh> ShownBy(const SceneObject& object) {
    Shapes shapes;
    const glm::mat4 toObject = glm::inverse(object.ToWorld());
    for (const MeshRenderer* part : object.GetAllInChildren<MeshRenderer>(true))
        if (const Mesh* mesh = part->ItsMesh())
            shapes.Add(*mesh, toObject * part->Owner()->ToWorld(), mesh->indices.size());
    return shapes.Finish();
}

std::shared_ptr<const CollisionMesh> ShapesOf(const Model& model, bool glass) {
    Shapes shapes;
    std::vector<glm::mat4> toModel;
    for (const Model::Part& part : model.parts) {
        const glm::mat4 pose = glm::translate(glm::mat4(1), part.position) * glm::mat4_cast(part.rotation) *
                               glm::scale(glm::mat4(1), part.scale);
        // A parent has to stand before its children, as its matrix is read from those already
        // pushed. Parts without a mesh push theirs, too, or the numbers would no longer match.
        toModel.push_back(part.parent < 0 ? pose : toModel[static_cast<size_t>(part.parent)] * pose);
        if (part.mesh < 0) continue;
        const Mesh& mesh = *model.meshes[static_cast<size_t>(part.mesh)];
        // Without glass only the first opaqueIndices indices are taken, so the opaque triangles
        // have to come first in the mesh.
        shapes.Add(mesh, toModel.back(), glass ? mesh.indices.size() : mesh.opaqueIndices);
    }
    return shapes.Finish();
}
}  // namespace

void Collider::OnEnable() { ColliderIndex::Get().Add(*this); }
void Collider::OnDisable() { ColliderIndex::Get().Remove(*this); }

void Collider::Changed() {
    // Without this, Update() would skip a collider whose object hasn't moved, and its new size
    // would go unnoticed.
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
    // A ball can't be stretched, so the largest scale counts: radius 0.5 under (1, 2, 3) becomes
    // 1.5.
    shape.radius = m_radius * std::max({scale.x, scale.y, scale.z});
    return shape;
}

Shape CapsuleCollider::InWorld() const {
    Shape shape = At(*Owner(), Center(), Shape::Kind::Capsule);
    const glm::vec3 scale = glm::abs(Owner()->WorldScale());
    shape.radius = m_radius * std::max(scale.x, scale.z);
    // From the center to the middle of a cap: height 2 and radius 0.5 at scale 1 give 0.5. A
    // capsule lower than its two caps gets 0 and is a ball.
    shape.half.y = std::max(0.0f, m_height * scale.y * 0.5f - shape.radius);
    return shape;
}

void MeshCollider::OnEnable() {
    // Has to come before the base's OnEnable(), which adds the collider to the index, where its
    // shape is asked for at once.
    if (!m_mesh) m_mesh = m_model ? ShapesOf(*m_model, m_glass) : ShownBy(*Owner());
    Collider::OnEnable();
}

Shape MeshCollider::InWorld() const {
    static const CollisionMesh nothing({}, {});
    return Shape::OfMesh(m_mesh ? *m_mesh : nothing, Owner()->ToWorld());
}
