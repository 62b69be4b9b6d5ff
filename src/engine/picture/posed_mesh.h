#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include <glm/glm.hpp>

#include "engine/picture/mesh.h"

class MeshRenderer;

// The mesh of a renderer as one sees it now, in the world: bent by its joints, and pulled by its blend shapes. A vertex
// takes some nanoseconds, and only when it is asked for. Good until something moves.
class PosedMesh {
public:
    explicit PosedMesh(const MeshRenderer& renderer);
    PosedMesh(const PosedMesh&) = delete;
    PosedMesh& operator=(const PosedMesh&) = delete;

    struct Vertex {
        glm::vec3 position, normal;
    };
    Vertex At(uint32_t vertex) const;
    std::vector<Vertex> All() const;

private:
    std::vector<Mesh::Vertex> m_pulled;
    std::span<const Mesh::Vertex> m_vertices;
    std::vector<glm::mat4> m_toWorld;  // from the mesh, as each joint carries it; a stiff mesh has one
    bool m_bends;
};
