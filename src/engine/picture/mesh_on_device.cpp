#include "engine/picture/mesh_on_device.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"

MeshOnDevice::MeshOnDevice(const Mesh& mesh) : m_indices(mesh.indices.size()), m_opaqueIndices(mesh.opaqueIndices) {
    glGenVertexArrays(1, &m_arrays);
    glBindVertexArray(m_arrays);
    glGenBuffers(1, &m_indexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_indices * sizeof(uint32_t)), mesh.indices.data(),
                 GL_STATIC_DRAW);
    glGenBuffers(1, &m_vertexBuffer);
    SetVertices(mesh.vertices);

    using Vertex = Mesh::Vertex;
    const auto place = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    for (GLuint attribute = 0; attribute < 9; ++attribute) glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 4, GL_INT_2_10_10_10_REV, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, normal)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, colour)));
    glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), place(offsetof(Vertex, joints)));
    glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, weights)));
    for (GLuint attribute = 5; attribute < 9; ++attribute) glVertexAttribDivisor(attribute, 1);
}

MeshOnDevice::~MeshOnDevice() {
    if (!Device::IsOpen()) return;
    glDeleteVertexArrays(1, &m_arrays);
    glDeleteBuffers(1, &m_vertexBuffer);
    glDeleteBuffers(1, &m_indexBuffer);
}

void MeshOnDevice::SetVertices(std::span<const Mesh::Vertex> vertices) {
    glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STATIC_DRAW);
}

size_t MeshOnDevice::Draw(Part part, uint32_t instanceBuffer, size_t firstInstance, size_t count) const {
    const size_t begin = part == Part::SeenThrough ? m_opaqueIndices : 0;
    const size_t end = part == Part::Opaque ? m_opaqueIndices : m_indices;
    if (begin == end || !count) return 0;
    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
    for (GLuint row = 0; row < 4; ++row)
        glVertexAttribPointer(5 + row, 4, GL_FLOAT, GL_FALSE, sizeof(MeshInstance),
                              reinterpret_cast<const void*>(firstInstance * sizeof(MeshInstance) + row * 16));
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(end - begin), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(begin * sizeof(uint32_t)), static_cast<GLsizei>(count));
    return (end - begin) / 3 * count;
}
