#include "engine/picture/mesh.h"

void Mesh::MeasureBox() {
    if (vertices.empty()) return;
    low = high = vertices[0].position;
    for (const Vertex& vertex : vertices) {
        low = glm::min(low, vertex.position);
        high = glm::max(high, vertex.position);
    }
}

// Three signed numbers of ten bits, as the graphics card reads them.
uint32_t Mesh::PackNormal(const glm::vec3& normal) {
    uint32_t packed = 0;
    for (int i = 0; i < 3; ++i)
        packed |= (static_cast<uint32_t>(std::lround(glm::clamp(normal[i], -1.0f, 1.0f) * 511)) & 1023u) << (10 * i);
    return packed;
}

glm::vec3 Mesh::UnpackNormal(uint32_t packed) {
    glm::vec3 normal;
    for (int i = 0; i < 3; ++i)
        normal[i] = static_cast<float>(static_cast<int32_t>(packed << (22 - 10 * i)) >> 22) / 511;
    return normal;
}
