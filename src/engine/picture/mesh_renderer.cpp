/*
 * Holds what one object shows of a mesh: the shape, the joints that may carry it and the weights
 * of its blend shapes. SetMesh has to come before HidesAny and Around, which measure the mesh's
 * box in the world. From OnEnable to OnDisable a renderer stands in one roll shared by all of
 * them.
 */
#include "engine/picture/mesh_renderer.h"

#include "engine/picture/mesh.h"
#include "engine/picture/mesh_on_device.h"
#include "engine/picture/roll.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(MeshRenderer);

namespace {
Roll<MeshRenderer> s_roll;
}

// Both stand here because the header only declares MeshOnDevice, and deleting m_pulled needs the
// whole type.
MeshRenderer::MeshRenderer() = default;
MeshRenderer::~MeshRenderer() = default;

void MeshRenderer::OnEnable() { s_roll.SignOn(this); }
void MeshRenderer::OnDisable() { s_roll.SignOff(this); }
std::span<MeshRenderer* const> MeshRenderer::All() { return s_roll.All(); }

void MeshRenderer::SetMesh(std::shared_ptr<const Mesh> mesh) {
    m_mesh = std::move(mesh);
    ResetMaterials(m_mesh ? m_mesh->materials : std::vector<std::shared_ptr<const Material>>());
    // This may move the weights in memory, so pointers from FindWeight are good only until the
    // next SetMesh.
    m_weights.assign(m_mesh ? m_mesh->blendShapes.size() : 0, 0.0f);
    m_shownWeights = m_weights;
    m_pulled.reset();
}

void MeshRenderer::SetSkeleton(std::vector<Ref<SceneObject>> joints, const std::vector<glm::mat4>* toJoint) {
    m_joints = std::move(joints);
    // Only the pointer is kept: the matrices must live as long as this uses them, one for each
    // joint in the same order.
    m_toJoint = toJoint;
}

float* MeshRenderer::FindWeight(std::string_view name) {
    for (size_t i = 0; i < m_weights.size(); ++i)
        if (m_mesh->blendShapes[i].name == name) return &m_weights[i];
    return nullptr;
}

void MeshRenderer::SetOutline(const glm::vec4& colour, float width) {
    m_outline = colour;
    m_outlineWidth = width;
}

glm::mat4 MeshRenderer::MeshToWorld() const {
    if (m_joints.empty() || !m_joints[0]) return Owner()->ToWorld();
    // From the mesh's space to that of the first joint, then with the joint into the world. The
    // owner's own place doesn't count while that joint is there.
    return m_joints[0]->ToWorld() * (*m_toJoint)[0];
}

bool MeshRenderer::HidesAny(const glm::vec3& eye, std::span<const glm::vec3> places, float air) const {
    const glm::mat4 toMesh = glm::inverse(MeshToWorld());
    const glm::vec3 middle = (m_mesh->low + m_mesh->high) * 0.5f;
    // The box's round filling becomes a ball of radius 1 when divided by this. The air is given in
    // the world's measure and is brought into the mesh's; the last bit keeps a flat mesh from
    // dividing by zero.
    const glm::vec3 half = (m_mesh->high - m_mesh->low) * 0.5f + air * glm::length(glm::vec3(toMesh[0])) + 1e-3f;
    const auto toBall = [&](const glm::vec3& place) {
        return (glm::vec3(toMesh * glm::vec4(place, 1)) - middle) / half;
    };
    const glm::vec3 start = toBall(eye);
    return std::ranges::any_of(places, [&](const glm::vec3& place) {
        const glm::vec3 way = toBall(place) - start;
        // The point of the line nearest to the ball's middle, kept between eye and place. From z =
        // -3 to z = 3 the share is 18 / 36 = 0.5, which hits the middle; from -3 to -2 it would be
        // 3 and is held at 1, so a ball behind the place hides nothing.
        const float share = glm::clamp(-glm::dot(start, way) / std::max(glm::dot(way, way), 1e-6f), 0.0f, 1.0f);
        return glm::length(start + way * share) < 1;
    });
}

MeshRenderer::Ball MeshRenderer::Around() const {
    const glm::mat4 toWorld = MeshToWorld();
    const glm::vec3 middle = (m_mesh->low + m_mesh->high) * 0.5f;
    const float scale = std::max(
        {glm::length(glm::vec3(toWorld[0])), glm::length(glm::vec3(toWorld[1])), glm::length(glm::vec3(toWorld[2]))});
    // A skeleton can stretch an arm out of the box.
    const float reach = m_joints.empty() ? 1.0f : 1.5f;
    const glm::vec3 half = (m_mesh->high - m_mesh->low) * 0.5f;
    const glm::vec3 place = toWorld * glm::vec4(middle, 1);
    // How far the turned box reaches down from its middle. Half sizes (1, 2, 1) give 2 upright,
    // and 1 after a quarter turn about Z.
    const float below =
        half.x * std::abs(toWorld[0].y) + half.y * std::abs(toWorld[1].y) + half.z * std::abs(toWorld[2].y);
    return {place, glm::length(half) * scale * reach + m_sway, place.y - below};
}
