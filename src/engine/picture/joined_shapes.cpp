/*
 * Merges the meshes of an object's shown children into one mesh, worn by the object itself, once
 * they have rested for a while. OnLateFrame compares each frame with the one before; Join builds
 * the mesh and covers the children's renderers, and Separate undoes both as soon as something
 * changes or the component is disabled.
 */
#include "engine/picture/joined_shapes.h"

#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(JoinedShapes);

namespace {
constexpr int Patience = 15;  // frames

// The children that show something, with their number.
template<class F> void ForEachShown(const SceneObject& parent, F&& use) {
    // Children after the 64th are passed over, as m_shown has no bit for them. Join doesn't cover
    // them either, so they go on being drawn by themselves.
    const auto children = parent.Children();
    for (size_t i = 0; i < children.size() && i < 64; ++i)
        if (MeshRenderer* renderer = children[i]->IsActive() ? children[i]->Get<MeshRenderer>() : nullptr;
            renderer && renderer->ItsMesh())
            use(*renderer, i);
}

// Compared exactly, because Append copies the vertices without moving, turning or scaling them.
bool StandsAsModelled(const SceneObject& part) {
    return part.LocalPosition() == glm::vec3(0) && part.LocalScale() == glm::vec3(1) &&
           part.LocalRotation() == glm::quat(1, 0, 0, 0);
}

void Append(const Mesh& part, Mesh& whole) {
    // The part's indices count from its own first vertex, so they are raised by the number of
    // vertices already there.
    const auto base = static_cast<uint32_t>(whole.vertices.size());
    for (Mesh::Vertex vertex : part.vertices) {
        const auto& material = part.materials[vertex.colour.a];
        const auto known = std::ranges::find(whole.materials, material);
        // The alpha of a vertex's colour is the number of its material. If the material isn't
        // known yet, this is the size of the list, just where push_back puts it.
        vertex.colour.a = static_cast<uint8_t>(known - whole.materials.begin());
        if (known == whole.materials.end()) whole.materials.push_back(material);
        whole.vertices.push_back(vertex);
    }
    // What is solid comes first.
    const auto add = [&](size_t from, size_t to, size_t at) {
        std::vector<uint32_t> indices(part.indices.begin() + from, part.indices.begin() + to);
        for (uint32_t& index : indices) index += base;
        whole.indices.insert(whole.indices.begin() + at, indices.begin(), indices.end());
    };
    // With 6 solid and 3 other indices in the whole, a part with 3 of each puts its others at 9
    // and its solid ones at 6. That leaves 9 solid ones, then 6 others.
    add(part.opaqueIndices, part.indices.size(), whole.indices.size());
    add(0, part.opaqueIndices, whole.opaqueIndices);
    whole.opaqueIndices += part.opaqueIndices;
    whole.lamps.insert(whole.lamps.end(), part.lamps.begin(), part.lamps.end());
}
}  // namespace

void JoinedShapes::OnLateFrame() {
    uint64_t shown = 0;
    bool rest = true;
    ForEachShown(*Owner(), [&](const MeshRenderer& part, size_t number) {
        shown |= uint64_t{1} << number;
        rest = rest && part.IsAsModelled() && StandsAsModelled(*part.Owner());
    });
    if (rest && shown == m_shown) {
        // Equal, not at least: the count goes on while all rest, and Join must run only once. A
        // single shape gains nothing by it.
        if (++m_frames == Patience && std::popcount(shown) > 1) Join();
        return;
    }
    if (m_frames >= Patience) Separate();
    m_shown = shown;
    m_frames = 0;
}

// The children must rest for the full time again after it is enabled.
void JoinedShapes::OnDisable() {
    Separate();
    m_frames = 0;
}

void JoinedShapes::Join() {
    auto whole = std::make_shared<Mesh>();
    whole->name = Owner()->Name();
    ForEachShown(*Owner(), [&](MeshRenderer& part, size_t) {
        Append(*part.ItsMesh(), *whole);
        part.SetCovered(true);
    });
    whole->MeasureBox();
    Owner()->GetOrAdd<MeshRenderer>()->SetMesh(std::move(whole));
}

void JoinedShapes::Separate() {
    if (auto* whole = Owner()->Get<MeshRenderer>()) whole->SetMesh(nullptr);
    // Goes through all children and not just the shown ones, since a covered one may have been
    // switched off since the joining.
    for (SceneObject* child : Owner()->Children())
        if (auto* part = child->Get<MeshRenderer>()) part->SetCovered(false);
}
