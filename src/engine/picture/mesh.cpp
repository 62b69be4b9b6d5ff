/*
 * Reshapes and measures the triangles of a mesh on the processor: it makes coarser copies, applies
 * blend shapes, orders vertices and triangles, and finds lamps. Throughout, the first
 * opaqueIndices indices are the solid triangles, and the alpha of a vertex's colour is the number
 * of its material. Coarsened relies on the box that MeasureBox has set, and SortTriangles on
 * FirstAlike to see which vertices belong together.
 */
#include "engine/picture/mesh.h"

#include <array>
#include <bit>
#include <limits>
#include <map>
#include <set>
#include <tuple>

#include "engine/picture/material.h"

void Mesh::MeasureBox() {
    // Without vertices the box stays as it was.
    if (vertices.empty()) return;
    low = high = vertices[0].position;
    for (const Vertex& vertex : vertices) {
        low = glm::min(low, vertex.position);
        high = glm::max(high, vertex.position);
    }
}

// Numbers the vertices in the order in which the triangles first use them: 5 2 7, 7 2 9 becomes 0
// 1 2, 2 1 3. Those that nothing uses are dropped.
void Mesh::SortVertices() {
    constexpr uint32_t None = ~0u;
    std::vector<uint32_t> places(vertices.size(), None);
    std::vector<Vertex> sorted;
    sorted.reserve(vertices.size());
    const auto place = [&](uint32_t vertex) {
        if (places[vertex] == None) {
            places[vertex] = static_cast<uint32_t>(sorted.size());
            sorted.push_back(vertices[vertex]);
        }
        return places[vertex];
    };
    for (uint32_t& index : indices) index = place(index);
    // Pulls must follow the new numbers too. A vertex used only by a pull is kept, after those of
    // the triangles.
    for (BlendShape& shape : blendShapes)
        for (BlendShape::Pull& pull : shape.pulls) pull.vertex = place(pull.vertex);
    vertices = std::move(sorted);
}

// Lays a grid over the box, with so many cells along its longest side, and moves the vertices of
// each cell to their common middle. Triangles that shrink to a line or a point are left out. Blend
// shapes and lamps aren't carried over.
Mesh Mesh::Coarsened(int cells) const {
    struct Cell {
        const Vertex* first = nullptr;
        glm::vec3 sum{0};
        float count = 0;
    };
    const glm::vec3 size = high - low;
    // The tiny least size avoids a division by zero when all vertices are in one place. A box 2
    // long with 8 cells has a side of 0.25, so a vertex 0.6 from its low end is in cell 2.
    const float side = std::max({size.x, size.y, size.z, 1e-6f}) / static_cast<float>(cells);
    // A map, because its cells stay where they are when others are added: cellOf keeps pointers to
    // them.
    std::map<std::array<int, 3>, Cell> all;
    std::vector<const Cell*> cellOf;
    for (const Vertex& vertex : vertices) {
        const glm::ivec3 place = (vertex.position - low) / side;
        Cell& cell = all[{place.x, place.y, place.z}];
        if (!cell.first) cell.first = &vertex;
        cell.sum += vertex.position;
        ++cell.count;
        cellOf.push_back(&cell);
    }
    Mesh coarse;
    coarse.name = name;
    coarse.materials = materials;
    // Each vertex keeps its own normal and colour. Joints and weights come from the first in the
    // cell, so that vertices now in one place also move as one.
    coarse.vertices = vertices;
    for (size_t i = 0; i < vertices.size(); ++i) {
        Vertex& vertex = coarse.vertices[i];
        vertex.position = cellOf[i]->sum / cellOf[i]->count;
        vertex.joints = cellOf[i]->first->joints;
        vertex.weights = cellOf[i]->first->weights;
    }
    std::set<std::array<const Cell*, 3>> known;
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        std::array<const Cell*, 3> corners{cellOf[indices[i]], cellOf[indices[i + 1]], cellOf[indices[i + 2]]};
        if (corners[0] == corners[1] || corners[1] == corners[2] || corners[2] == corners[0]) continue;
        // Starts with the smallest pointer without changing the way round: a b c and c a b are the
        // same triangle, but a c b is its back and is kept.
        std::ranges::rotate(corners, std::ranges::min_element(corners));
        if (!known.insert(corners).second) continue;
        coarse.indices.insert(coarse.indices.end(), indices.begin() + i, indices.begin() + i + 3);
        if (i < opaqueIndices) coarse.opaqueIndices += 3;
    }
    coarse.SortVertices();
    coarse.MeasureBox();
    return coarse;
}

// Gives for each vertex the lowest number of one with the same position, joints and weights, which
// may be its own. Normals and colours don't count, so both sides of a sharp edge are alike.
std::vector<uint32_t> Mesh::FirstAlike() const {
    constexpr uint32_t None = ~0u;
    // A power of two, so that a mask can wrap the slot round, and more than twice the vertices, so
    // that the search always meets a free one. Ten vertices get 32 slots.
    std::vector<uint32_t> slots(std::bit_ceil(vertices.size() * 2 + 1), None);
    std::vector<uint32_t> first(vertices.size());
    for (uint32_t i = 0; i < first.size(); ++i) {
        const Vertex& vertex = vertices[i];
        const auto place = std::bit_cast<std::array<uint32_t, 3>>(vertex.position);
        size_t slot = ((place[0] * 31 + place[1]) * 31 + place[2]) * 2654435769u >> 8;
        for (;; ++slot) {
            uint32_t& known = slots[slot & (slots.size() - 1)];
            if (known == None) known = i;
            const Vertex& other = vertices[known];
            const bool isAlike =
                other.position == vertex.position && other.joints == vertex.joints && other.weights == vertex.weights;
            // Another vertex holds this slot, so the next one is tried.
            if (known != i && !isAlike) continue;
            first[i] = known;
            break;
        }
    }
    return first;
}

// There must be a weight for each blend shape. The turns of a normal are summed first and packed
// once, so that rounding doesn't add up over several shapes.
std::vector<Mesh::Vertex> Mesh::Pulled(std::span<const float> weights) const {
    std::vector<Vertex> pulled = vertices;
    std::vector<glm::vec3> turns(vertices.size(), glm::vec3(0));
    for (size_t i = 0; i < blendShapes.size(); ++i)
        if (const float weight = weights[i]; weight != 0)
            for (const BlendShape::Pull& pull : blendShapes[i].pulls) {
                pulled[pull.vertex].position += pull.position * weight;
                turns[pull.vertex] += pull.normal * weight;
            }
    for (size_t i = 0; i < pulled.size(); ++i)
        if (turns[i] != glm::vec3(0))
            pulled[i].normal = PackNormal(glm::normalize(UnpackNormal(pulled[i].normal) + turns[i]));
    return pulled;
}

// Groups the solid triangles by lumps that hang together, the lump with the highest top first.
// Within a lump they keep their order, and triangles that aren't solid stay where they are.
void Mesh::SortTriangles() {
    std::vector<uint32_t> next = FirstAlike();  // of the same lump; the last one stands for it
    // Shortens the way as it goes: with 3 → 2 → 1 → 0, a search from 3 links 3 straight to 1.
    const auto lumpOf = [&](uint32_t vertex) {
        while (next[vertex] != vertex) vertex = next[vertex] = next[next[vertex]];
        return vertex;
    };
    // Joins the lumps of a triangle's three corners.
    for (size_t i = 0; i < opaqueIndices; i += 3)
        for (const size_t other : {i + 1, i + 2}) next[lumpOf(indices[other])] = lumpOf(indices[i]);
    std::vector<float> tops(vertices.size(), -std::numeric_limits<float>::max());
    for (uint32_t i = 0; i < tops.size(); ++i) {
        float& top = tops[lumpOf(i)];
        top = std::max(top, vertices[i].position.y);
    }

    std::vector<std::tuple<float, uint32_t, size_t>> order;  // depth, lump, triangle
    for (size_t i = 0; i < opaqueIndices; i += 3) {
        const uint32_t lump = lumpOf(indices[i]);
        // Negated, so that sorting upwards puts a top of 3 before a top of 1.
        order.emplace_back(-tops[lump], lump, i);
    }
    std::sort(order.begin(), order.end());
    // A copy, since the triangles are written over in place.
    const std::vector<uint32_t> old(indices.begin(), indices.begin() + static_cast<ptrdiff_t>(opaqueIndices));
    auto to = indices.begin();
    for (const auto& [depth, lump, from] : order) to = std::copy_n(old.begin() + static_cast<ptrdiff_t>(from), 3, to);
}

// Each lump of what is made of lamps.
void Mesh::FindLamps() {
    // A triangle joins a lamp if its middle is nearer than this or than the lamp's size so far. At
    // a size of 1.2, one at a distance of 1 still belongs. The place stays the middle of the first
    // triangle; only the size grows.
    constexpr float Apart = 0.7f;
    lamps.clear();
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex* corners[] = {&vertices[indices[i]], &vertices[indices[i + 1]], &vertices[indices[i + 2]]};
        if (materials.at(corners[0]->colour.a)->Name() != Material::Lamp) continue;
        const glm::vec3 middle = (corners[0]->position + corners[1]->position + corners[2]->position) / 3.0f;
        const auto known = std::ranges::find_if(
            lamps, [&](const Lamp& lamp) { return glm::distance(lamp.place, middle) < std::max(Apart, lamp.size); });
        Lamp& lamp = known != lamps.end() ? *known : lamps.emplace_back(Lamp{middle, 0.0f});
        for (const Vertex* corner : corners)
            lamp.size = std::max(lamp.size, glm::distance(lamp.place, corner->position));
    }
}

// Three signed numbers of ten bits, as the graphics card reads them.
uint32_t Mesh::PackNormal(const glm::vec3& normal) {
    // The first number takes the lowest bits. 1 becomes 511, and -1 becomes -511, which is 513 in
    // ten bits.
    uint32_t packed = 0;
    for (int i = 0; i < 3; ++i)
        packed |= (static_cast<uint32_t>(std::lround(glm::clamp(normal[i], -1.0f, 1.0f) * 511)) & 1023u) << (10 * i);
    return packed;
}

// Shifting left puts the number's sign bit at the very top, and shifting back as a signed number
// spreads it: 513 is -511 again, and so -1.
glm::vec3 Mesh::UnpackNormal(uint32_t packed) {
    glm::vec3 normal;
    for (int i = 0; i < 3; ++i)
        normal[i] = static_cast<float>(static_cast<int32_t>(packed << (22 - 10 * i)) >> 22) / 511;
    return normal;
}
