/*
 * Weaves a flat grid around the origin once, fine in the middle and coarser outwards, and puts it
 * on the graphics card. The triangles in the index buffer and the distances in m_begins have the
 * same order, nearest first. So CountWithin can turn a distance into a number of triangles, and
 * Draw can take any run of them.
 */
#include "engine/picture/sea_carpet.h"

#include <epoxy/gl.h>
#include <glm/glm.hpp>

namespace {
// The corners stray a little, so that no rows show. The triangles come in rising order of how far out they begin, which
// is what it answers.
std::vector<float> Weave(std::vector<glm::vec2>& places, std::vector<uint32_t>& indices) {
    constexpr float Fine = 6.5f;
    std::vector<float> lines{0};
    // Lines are 6.5 apart up to 110.5, the first beyond 110; from there each step is 17 % longer
    // than the one before. The last line is the first to arrive at Reach or pass it.
    for (float step = Fine; lines.back() < SeaCarpet::Reach; lines.push_back(lines.back() + step))
        if (lines.back() > 110) step *= 1.17f;
    // Mirrors all but the 0 at the front, which would otherwise be there twice and make cells
    // without width.
    for (size_t i = lines.size() - 1; i > 0; --i) lines.push_back(-lines[i]);
    std::sort(lines.begin(), lines.end());

    const auto count = static_cast<uint32_t>(lines.size());
    const auto stray = [&](uint32_t i, uint32_t seed) {
        // The outermost lines stay put, so the carpet keeps a straight edge.
        if (i == 0 || i + 1 == count) return 0.0f;
        // Two neighbours straying towards each other use up at most 0.6 of the gap between them,
        // so they can't change places and fold a triangle over.
        const float cell = std::min(lines[i + 1] - lines[i], lines[i] - lines[i - 1]);
        return cell * 0.3f * std::sin(static_cast<float>(seed) * 12.9898f);
    };
    for (uint32_t z = 0; z < count; ++z)
        for (uint32_t x = 0; x < count; ++x)
            places.push_back({lines[x] + stray(x, x * 7 + z * 13), lines[z] + stray(z, x * 11 + z * 5)});
    std::vector<std::pair<float, std::array<uint32_t, 3>>> triangles;
    const auto add = [&](uint32_t a, uint32_t b, uint32_t c) {
        // Distance as a square has it, the larger of both axes; a triangle begins at its nearest
        // corner.
        const auto out = [&](uint32_t i) { return std::max(std::abs(places[i].x), std::abs(places[i].y)); };
        triangles.push_back({std::min({out(a), out(b), out(c)}), {a, b, c}});
    };
    for (uint32_t z = 0; z + 1 < count; ++z)
        for (uint32_t x = 0; x + 1 < count; ++x) {
            // Even cells are cut from a to d, odd ones from b to c, so the cuts don't line up. All
            // four kinds of triangle turn the same way round, which culling depends on.
            const uint32_t a = z * count + x, b = a + 1, c = a + count, d = c + 1;
            const bool isEven = (x + z) % 2 == 0;
            add(a, b, isEven ? d : c);
            add(isEven ? a : b, d, c);
        }
    std::sort(triangles.begin(), triangles.end());
    std::vector<float> begins;
    for (const auto& [begin, corners] : triangles) {
        begins.push_back(begin);
        indices.insert(indices.end(), corners.begin(), corners.end());
    }
    return begins;
}
}  // namespace

SeaCarpet::SeaCarpet() {
    std::vector<glm::vec2> places;
    std::vector<uint32_t> indices;
    m_begins = Weave(places, indices);
    glGenVertexArrays(1, &m_arrays);
    glGenBuffers(2, m_buffers);
    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, m_buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(places.size() * 8), places.data(), GL_STATIC_DRAW);
    glEnableVertexAttribArray(0);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 8, nullptr);
    // The vertex array remembers this binding, so it has to be bound already; Draw then needs to
    // bind nothing else.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
}

size_t SeaCarpet::CountWithin(float metres) const {
    // One that begins exactly at that distance is left out: with 0, 5, 5 and 12, a distance of 5
    // gives 1 and 12 gives 3.
    return static_cast<size_t>(std::ranges::lower_bound(m_begins, metres) - m_begins.begin());
}

void SeaCarpet::Draw(size_t first, size_t count) const {
    glBindVertexArray(m_arrays);
    // The offset is in bytes: first = 10 skips 10 * 3 * 4 = 120.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 3), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * 3 * sizeof(uint32_t)));
}
