#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

#include <glm/glm.hpp>

#include "engine/picture/mesh.h"

// What each drawn copy of a mesh adds to it.
struct MeshInstance {
    glm::vec4 toWorld[3];  // rows
    // Where its colours and its joints begin in the frame's table (-1: it has none), sway, how deep shadows are on it.
    glm::vec4 numbers{0, -1, 0, 1};

    bool Bends() const { return numbers.z > 0 || numbers.y >= 0; }
};

// A mesh in the memory of the graphics card. Many copies are drawn at once.
class MeshOnDevice {
public:
    explicit MeshOnDevice(const Mesh& mesh);
    ~MeshOnDevice();
    MeshOnDevice(const MeshOnDevice&) = delete;
    MeshOnDevice& operator=(const MeshOnDevice&) = delete;

    void SetVertices(std::span<const Mesh::Vertex> vertices);

    // The shape of what is opaque has far fewer corners: those that differ in colour or light alone are one.
    enum class Part { Opaque, SeenThrough, All, OpaqueShape };
    // Draws copies whose instances stand in the buffer from there on. Answers how many triangles that were.
    size_t Draw(Part part, uint32_t instanceBuffer, size_t firstInstance, size_t count) const;

    // Tell the bound arrays how the bound buffer's vertices look, and where the instances begin.
    static void DescribeVertices();
    static void DescribeInstances(uint32_t buffer, size_t first);

private:
    size_t m_indices;
    size_t m_opaqueIndices;
    uint32_t m_arrays = 0;
    uint32_t m_vertexBuffer = 0;
    uint32_t m_indexBuffer = 0;
    mutable uint32_t m_instanceBuffer = 0;  // that the arrays know
};
