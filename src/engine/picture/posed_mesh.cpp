/*
 * Gathers the vertices and the joints' matrices once in the constructor; At then works a single
 * vertex out from them, and All does so for each. Without a mesh there are no vertices: All is
 * empty and At must not be called.
 */
#include "engine/picture/posed_mesh.h"

#include <algorithm>

#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"

PosedMesh::PosedMesh(const MeshRenderer& renderer) : m_bends(renderer.HasSkeleton()) {
    if (!renderer.m_mesh) return;
    // Only a view of the mesh's own vertices, which must outlive this. With a blend weight other
    // than 0, m_pulled holds a changed copy and the view moves to that.
    m_vertices = renderer.m_mesh->vertices;
    if (std::ranges::any_of(renderer.m_weights, [](float weight) { return weight != 0; }))
        m_vertices = m_pulled = renderer.m_mesh->Pulled(renderer.m_weights);
    if (!m_bends) m_toWorld.push_back(renderer.Owner()->ToWorld());
    for (size_t i = 0; i < renderer.m_joints.size(); ++i) {
        const SceneObject* joint = renderer.m_joints[i].Get();
        // The right-hand matrix applies first, from the mesh to the joint. A missing joint still
        // takes a place, or the indices in the vertices would point at the wrong ones.
        m_toWorld.push_back(joint ? joint->ToWorld() * (*renderer.m_toJoint)[i] : glm::mat4(0));
    }
}

PosedMesh::Vertex PosedMesh::At(uint32_t vertex) const {
    const Mesh::Vertex& modelled = m_vertices[vertex];
    const glm::vec4 place(modelled.position, 1);
    const glm::vec3 normal = Mesh::UnpackNormal(modelled.normal);
    if (!m_bends) return {m_toWorld[0] * place, glm::normalize(glm::mat3(m_toWorld[0]) * normal)};
    Vertex posed{glm::vec3(0), glm::vec3(0)};
    for (int i = 0; i < 4; ++i) {
        if (!modelled.weights[i]) continue;
        // Weights are bytes that should add up to 255: 204 and 51 count 0.8 and 0.2, so places at
        // x = 2 and x = 7 blend to 3.
        const float weight = static_cast<float>(modelled.weights[i]) / 255;
        const glm::mat4& toWorld = m_toWorld[modelled.joints[i]];
        posed.position += weight * glm::vec3(toWorld * place);
        posed.normal += weight * (glm::mat3(toWorld) * normal);
    }
    // A blend of normals in different directions is shorter than 1.
    posed.normal = glm::normalize(posed.normal);
    return posed;
}

std::vector<PosedMesh::Vertex> PosedMesh::All() const {
    std::vector<Vertex> posed(m_vertices.size());
    for (uint32_t i = 0; i < posed.size(); ++i) posed[i] = At(i);
    return posed;
}
