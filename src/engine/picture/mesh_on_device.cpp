/*
 * Keeps a mesh in buffers of the graphics card and draws many copies of it with one call. The
 * constructor fills one index buffer with three stretches: what is opaque, what is seen through,
 * and the opaque triangles again with alike corners joined. Draw picks its stretch by the part
 * asked for and takes what differs between copies from the caller's instance buffer.
 */
#include "engine/picture/mesh_on_device.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"

namespace {
// What is opaque, with the first corner in place of all that stand where it does and follow the same joints.
std::vector<uint32_t> ShapeIndices(const Mesh& mesh) {
    // FirstAlike answers one number for each vertex, so looking the indices up keeps the count and
    // the order of the triangles. Draw relies on that: this stretch is exactly m_opaqueIndices
    // long.
    const std::vector<uint32_t> first = mesh.FirstAlike();
    std::vector<uint32_t> indices;
    for (size_t i = 0; i < mesh.opaqueIndices; ++i) indices.push_back(first[mesh.indices[i]]);
    return indices;
}

// Software makes shaders anew for arrays that have often been told where their instances begin.
bool CanBeginLater() {
    static const bool can = epoxy_has_gl_extension("GL_EXT_base_instance");
    return can;
}
}  // namespace

MeshOnDevice::MeshOnDevice(const Mesh& mesh) : m_indices(mesh.indices.size()), m_opaqueIndices(mesh.opaqueIndices) {
    glGenVertexArrays(1, &m_arrays);
    glBindVertexArray(m_arrays);
    glGenBuffers(1, &m_indexBuffer);
    // The arrays remember the index buffer that is bound while they are, so they must be bound
    // first. Draw then needs to bind the arrays alone.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
    std::vector<uint32_t> indices = mesh.indices;
    const std::vector<uint32_t> shape = ShapeIndices(mesh);
    indices.insert(indices.end(), shape.begin(), shape.end());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STATIC_DRAW);
    glGenBuffers(1, &m_vertexBuffer);
    SetVertices(mesh.vertices);
    // The attribute pointers take the buffer that SetVertices has just left bound, so this has to
    // follow it.
    DescribeVertices();
}

MeshOnDevice::~MeshOnDevice() {
    if (!Device::IsOpen()) return;
    glDeleteVertexArrays(1, &m_arrays);
    glDeleteBuffers(1, &m_vertexBuffer);
    glDeleteBuffers(1, &m_indexBuffer);
}

void MeshOnDevice::SetVertices(std::span<const Mesh::Vertex> vertices) {
    glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
    // The buffer keeps its name while its contents are replaced, so the arrays need no new
    // description. The indices stay as they were: a later call must bring as many vertices in the
    // same order.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STATIC_DRAW);
}

void MeshOnDevice::DescribeVertices() {
    using Vertex = Mesh::Vertex;
    const auto place = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    for (GLuint attribute = 0; attribute < 9; ++attribute) glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 4, GL_INT_2_10_10_10_REV, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, normal)));
    // Normalised bytes arrive as 0 to 1, the number of the material too: material 3 reaches the
    // shader as 3/255.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, colour)));
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), place(offsetof(Vertex, joints)));
    glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, weights)));
    for (GLuint attribute = 5; attribute < 9; ++attribute) glVertexAttribDivisor(attribute, 1);
}

void MeshOnDevice::DescribeInstances(uint32_t buffer, size_t first) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    for (GLuint row = 0; row < 4; ++row)
        glVertexAttribPointer(5 + row, 4, GL_FLOAT, GL_FALSE, sizeof(MeshInstance),
                              reinterpret_cast<const void*>(first * sizeof(MeshInstance) + row * 16));
}

size_t MeshOnDevice::Draw(Part part, uint32_t instanceBuffer, size_t firstInstance, size_t count) const {
    // With 9000 indices, 6000 of them opaque, Opaque is 0 to 6000, SeenThrough 6000 to 9000 and
    // OpaqueShape 9000 to 15000, behind the mesh's own.
    const auto [begin, end] = [&]() -> std::pair<size_t, size_t> {
        switch (part) {
        case Part::Opaque:
            return {0, m_opaqueIndices};
        case Part::SeenThrough:
            return {m_opaqueIndices, m_indices};
        case Part::OpaqueShape:
            return {m_indices, m_indices + m_opaqueIndices};
        default:
            return {0, m_indices};
        }
    }();
    if (begin == end || !count) return 0;
    const auto indices = static_cast<GLsizei>(end - begin), copies = static_cast<GLsizei>(count);
    const auto* from = reinterpret_cast<const void*>(begin * sizeof(uint32_t));
    glBindVertexArray(m_arrays);
    if (CanBeginLater()) {
        // The draw call itself adds firstInstance here, so the pointers can stay at the buffer's
        // beginning and are set again only for another buffer. The other branch has to put the
        // beginning into the pointers before each draw.
        if (std::exchange(m_instanceBuffer, instanceBuffer) != instanceBuffer) DescribeInstances(instanceBuffer, 0);
        glDrawElementsInstancedBaseInstanceEXT(GL_TRIANGLES, indices, GL_UNSIGNED_INT, from, copies,
                                               static_cast<GLuint>(firstInstance));
    } else {
        DescribeInstances(instanceBuffer, firstInstance);
        glDrawElementsInstanced(GL_TRIANGLES, indices, GL_UNSIGNED_INT, from, copies);
    }
    return (end - begin) / 3 * count;
}
