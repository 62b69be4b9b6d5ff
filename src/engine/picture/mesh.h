#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include <glm/glm.hpp>

class Material;

// The shape of one part of a model, in the part's own space. All its materials are drawn in one go: each vertex knows
// which of them it wears.
struct Mesh {
    struct Vertex {
        glm::vec3 position{0};
        uint32_t normal = 0;                   // packed, see PackNormal
        glm::u8vec4 colour{255, 255, 255, 0};  // multiplied with the material's; the last is the number of the material
        glm::u8vec4 joints{0};
        glm::u8vec4 weights{0};  // 255 together
    };
    // A face that can be pulled: where its vertices go at full weight.
    struct BlendShape {
        struct Pull {
            uint32_t vertex = 0;
            glm::vec3 position{0};
            glm::vec3 normal{0};
        };
        std::string name;
        std::vector<Pull> pulls;
    };

    // Where something shines at night.
    struct Lamp {
        glm::vec3 place{0};
        float size = 0;
    };

    std::string name;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;  // triangles, anticlockwise seen from outside
    size_t opaqueIndices = 0;       // those before this are solid, the rest is seen through
    std::vector<std::shared_ptr<const Material>> materials;
    std::vector<BlendShape> blendShapes;
    glm::vec3 low{0}, high{0};  // the box around it
    std::vector<Lamp> lamps;
    std::shared_ptr<const Mesh> fromAfar;  // fewer triangles with the same joints and materials; may be null

    void MeasureBox();
    // Puts the vertices into the order in which the triangles ask for them, so that those of a triangle are
    // near each other in memory. Without a graphics card shapes are worked through a tenth faster.
    void SortVertices();
    // Puts what is opaque into the order of its height, lump by lump. Who looks down sees high things before low ones,
    // mostly, and what is hidden already takes little time to draw.
    void SortTriangles();
    void FindLamps();
    // The same with all corners of a cell in one place, and without what has no width left then; so many cells span its
    // longest side. For those who are a few points high in the picture.
    Mesh Coarsened(int cells) const;
    // Its vertices while its blend shapes have these weights.
    std::vector<Vertex> Pulled(std::span<const float> weights) const;
    // For each vertex the first that stands where it does and follows the same joints.
    std::vector<uint32_t> FirstAlike() const;

    static uint32_t PackNormal(const glm::vec3& normal);
    static glm::vec3 UnpackNormal(uint32_t packed);
};
