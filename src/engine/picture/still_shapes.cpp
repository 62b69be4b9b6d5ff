/*
 * Gathers resting meshes into one vertex buffer, in world coordinates, and picks out for each look
 * the triangles worth drawing. Join copies a mesh in, and Keep and DropOthers decide between them
 * who stays. Sift projects the corners of the things asked for, drops triangles that can't show
 * and fills the index buffer, from which Draw then draws. Join may write over room that was given
 * up, so what Sift found holds only until something else joins. Vertices carry a paint number that
 * leads into Paints.
 */
#include "engine/picture/still_shapes.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"

namespace {
// Places in the picture are whole numbers of 1/256 point: 3.5 points are 896 parts.
constexpr int PointBits = 8;
constexpr int Point = 1 << PointBits;  // parts
constexpr int32_t Slack = 4;           // of parts, between what is reckoned here and what is drawn
// Project accepts nothing beyond 1 << 23 parts, so no real place can be mistaken for this.
constexpr int32_t Unknown = 1 << 30;   // behind the eye, or far aside
constexpr size_t MostAtOnce = 30000;   // vertices; a scene that has just begun comes in bit by bit
// Paint numbers are kept in a byte, here and in the alpha of the vertices.
constexpr size_t MostPaints = 256;
}  // namespace

StillShapes::Paint StillShapes::Paint::Of(const Material& material) {
    glm::vec4 colour = material.Colour(Material::BaseColour);
    if (material.Name() == Material::Glass) colour.a = -colour.a;  // by this the shader knows it
    return {colour, material.Glow(), material.Name() == Material::Lamp};
}

StillShapes::StillShapes() {
    glGenVertexArrays(1, &m_arrays);
    glGenBuffers(1, &m_indexBuffer);
}

StillShapes::~StillShapes() {
    // Once the device is closed there must be no more calls to GL.
    if (!Device::IsOpen()) return;
    glDeleteVertexArrays(1, &m_arrays);
    glDeleteBuffers(1, &m_vertexBuffer);
    glDeleteBuffers(1, &m_indexBuffer);
}

// ---- Who belongs to them ------------------------------------------------------------------------------------------

int StillShapes::Join(const MeshRenderer& renderer, std::shared_ptr<const Mesh> mesh) {
    const glm::mat4 toWorld = renderer.Owner()->ToWorld();
    // A mirroring matrix has a negative determinant and would reverse the order of corners by
    // which Sift tells front from back. The limit is checked before adding: with 29,999 vertices
    // joined, a mesh of 10,000 still gets in and the next one doesn't.
    if (m_joined > MostAtOnce || glm::determinant(glm::mat3(toWorld)) <= 0) return -1;

    Thing thing{.renderer = &renderer, .isKept = true};
    for (int i = 0; i < renderer.MaterialCount(); ++i) {
        const int paint = FindPaint(Paint::Of(renderer.SharedMaterial(i)));
        if (paint < 0) {
            // Nothing but the wearers has changed so far, so giving those back undoes the attempt.
            // Room in the buffer is taken only after this.
            for (const uint8_t worn : thing.paints) --m_wearers[worn];
            return -1;
        }
        // Counted at once, or FindPaint could hand the same place to the next material of this
        // thing.
        ++m_wearers[paint];
        thing.paints.push_back(static_cast<uint8_t>(paint));
    }
    m_joined += mesh->vertices.size();
    thing.firstVertex = FindRoom(mesh->vertices.size());

    std::vector<Mesh::Vertex> vertices = mesh->vertices;
    const glm::mat3 turned(toWorld);
    for (Mesh::Vertex& vertex : vertices) {
        vertex.position = toWorld * glm::vec4(vertex.position, 1);
        vertex.normal = Mesh::PackNormal(glm::normalize(turned * Mesh::UnpackNormal(vertex.normal)));
        // In the mesh, alpha is the index of the renderer's material; in the buffer it is the
        // number of the paint.
        vertex.colour.a = thing.paints[vertex.colour.a];
    }
    glBindBuffer(GL_ARRAY_BUFFER, m_vertexBuffer);
    glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(thing.firstVertex * sizeof(Mesh::Vertex)),
                    static_cast<GLsizeiptr>(vertices.size() * sizeof(Mesh::Vertex)), vertices.data());

    // Vertices at one place share a corner, so that it is projected once. With {0, 1, 0, 3} the
    // corners become {0, 1, 0, 2}, and three places are kept. An earlier vertex must come first
    // among those alike, since its corner is looked up here.
    const std::vector<uint32_t> first = mesh->FirstAlike();
    std::vector<uint32_t> corners(vertices.size());
    for (uint32_t i = 0; i < vertices.size(); ++i) {
        if (first[i] == i) {
            corners[i] = static_cast<uint32_t>(thing.corners.size());
            thing.corners.push_back(vertices[i].position);
            thing.vertices.push_back(static_cast<uint32_t>(thing.firstVertex + i));
        } else {
            corners[i] = corners[first[i]];
        }
    }
    thing.triangles.resize(mesh->indices.size() / 3);
    for (size_t i = 0; i < thing.triangles.size() * 3; ++i) {
        const uint32_t vertex = mesh->indices[i];
        thing.triangles[i / 3].corners[i % 3] = corners[vertex];
        thing.triangles[i / 3].vertices[i % 3] = static_cast<uint32_t>(thing.firstVertex + vertex);
    }
    // The opaque triangles come first in the mesh, so one number divides the two kinds.
    thing.opaqueTriangles = mesh->opaqueIndices / 3;
    thing.mesh = std::move(mesh);

    ++m_version;
    // A freed place is used again and the others don't move, because their indices are the numbers
    // that callers hold.
    auto place = std::ranges::find(m_things, nullptr, &Thing::renderer);
    if (place == m_things.end()) place = m_things.emplace(place);
    *place = std::move(thing);
    return m_numbers[&renderer] = static_cast<int>(place - m_things.begin());
}

int StillShapes::Find(const MeshRenderer& renderer) const {
    const auto known = m_numbers.find(&renderer);
    return known == m_numbers.end() ? -1 : known->second;
}

// Compares the mesh by its address and the materials by their present paint. On false the mark
// stays unset, so the next DropOthers removes the thing. The number must belong to a thing that is
// still in, and its renderer must still exist.
bool StillShapes::Keep(int number) {
    Thing& thing = m_things.at(number);
    if (thing.mesh.get() != thing.renderer->ItsMesh()) return false;
    for (int i = 0; i < thing.renderer->MaterialCount(); ++i)
        if (Paint::Of(thing.renderer->SharedMaterial(i)) != m_paints[thing.paints[i]]) return false;
    return thing.isKept = true;
}

// Ends a round: the allowance for joining starts anew, and each mark is used up, so a thing has to
// be kept again before the next call. Those that have just joined come with their mark set.
void StillShapes::DropOthers() {
    m_joined = 0;
    for (Thing& thing : m_things)
        if (thing.renderer && !std::exchange(thing.isKept, false)) Drop(thing);
}

// Uses the renderer's address only as a key and takes the size from the mesh held here, so the
// renderer itself isn't touched. The free pieces stay sorted and are joined to their neighbours:
// giving back 10 to 30 between 0 to 10 and 30 to 40 leaves one piece, 0 to 40.
void StillShapes::Drop(Thing& thing) {
    for (const uint8_t paint : thing.paints) --m_wearers[paint];
    const Room left{thing.firstVertex, thing.firstVertex + thing.mesh->vertices.size()};
    auto room = m_free.insert(std::ranges::lower_bound(m_free, left.begin, {}, &Room::begin), left);
    if (const auto next = room + 1; next != m_free.end() && next->begin == room->end) {
        room->end = next->end;
        m_free.erase(next);
    }
    if (room != m_free.begin() && (room - 1)->end == room->begin) {
        (room - 1)->end = room->end;
        m_free.erase(room);
    }
    m_numbers.erase(thing.renderer);
    thing = {};
    ++m_version;
}

// Takes an equal paint if there is one, then a place that nobody wears, then a new one at the end.
// The number isn't counted as worn until the caller does so. Both lists have the same length, so
// finding no zero among the wearers leads to the end of the paints.
int StillShapes::FindPaint(const Paint& paint) {
    auto known = std::ranges::find(m_paints, paint);
    if (known == m_paints.end()) {
        known = m_paints.begin() + (std::ranges::find(m_wearers, 0) - m_wearers.begin());
        if (known != m_paints.end()) {
            *known = paint;
        } else if (m_paints.size() < MostPaints) {
            known = m_paints.insert(known, paint);
            m_wearers.push_back(0);
        } else {
            return -1;
        }
    }
    return static_cast<int>(known - m_paints.begin());
}

size_t StillShapes::FindRoom(size_t vertices) {
    const auto fits = [&](const Room& room) { return room.end - room.begin >= vertices; };
    auto room = std::ranges::find_if(m_free, fits);
    if (room == m_free.end()) {
        // At least doubles, so that copying stays rare: from 1000, a need of 300 makes 2000 and a
        // need of 1500 makes 2500. The piece added at the end is large enough in either case.
        const size_t old = std::exchange(m_room, std::max(m_room * 2, m_room + vertices));
        uint32_t larger = 0;
        glGenBuffers(1, &larger);
        glBindBuffer(GL_ARRAY_BUFFER, larger);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_room * sizeof(Mesh::Vertex)), nullptr, GL_STATIC_DRAW);
        if (old > 0) {
            glBindBuffer(GL_COPY_READ_BUFFER, m_vertexBuffer);
            // What is in the buffer keeps its offsets, so the vertex numbers held by things stay
            // right.
            glCopyBufferSubData(GL_COPY_READ_BUFFER, GL_ARRAY_BUFFER, 0, 0,
                                static_cast<GLsizeiptr>(old * sizeof(Mesh::Vertex)));
        }
        glDeleteBuffers(1, &m_vertexBuffer);
        m_vertexBuffer = larger;
        // A vertex array remembers the buffer that was bound when its attributes were described,
        // so they must be described again for the new one.
        glBindVertexArray(m_arrays);
        MeshOnDevice::DescribeVertices();
        room = m_free.insert(m_free.end(), {old, m_room});
    }
    const size_t begin = room->begin;
    room->begin += vertices;
    if (room->begin == room->end) m_free.erase(room);
    return begin;
}

// ---- What is seen of them -----------------------------------------------------------------------------------------

// Where its corners are in the picture. Answers whether all are known.
bool StillShapes::Project(const Thing& thing, const Look& look) {
    // GLM stores columns. Transposed, each dot product gives one clip coordinate, and depth can be
    // left out.
    const glm::mat4 rows = glm::transpose(look.toClip);
    const glm::vec2 half = glm::vec2(look.size) * (Point * 0.5f);
    // These spots are shared by all things and overwritten by the next, so Sift must use them
    // before it projects another.
    m_spots.resize(std::max(m_spots.size(), thing.corners.size()));
    bool isWhole = true;
    for (size_t i = 0; i < thing.corners.size(); ++i) {
        const glm::vec4 corner(thing.corners[i], 1);
        const float w = glm::dot(rows[3], corner);
        const float x = (glm::dot(rows[0], corner) / w + 1) * half.x;
        const float y = (glm::dot(rows[1], corner) / w + 1) * half.y;
        constexpr float Far = 1 << 23;
        // Comparisons with NaN are false, so a division by a w of zero also ends as unknown. The
        // bound keeps the conversion to whole numbers within range.
        const bool isKnown = w > 0.01f && std::abs(x) < Far && std::abs(y) < Far;
        m_spots[i] = isKnown ? Spot{static_cast<int32_t>(x), static_cast<int32_t>(y)} : Spot{Unknown, Unknown};
        isWhole = isWhole && isKnown;
    }
    return isWhole;
}

void StillShapes::Sift(std::span<const int> numbers, const Look& look) {
    // Samples lie in the middle of a point, or anywhere in it.
    const int32_t aside = look.isFine ? Point / 2 : Slack;
    const glm::ivec2 end = look.size * Point;
    // Moves the middles of points to multiples of 256 and asks whether the range crosses one.
    // Without fine samples, 140 to 370 becomes 8 to 246 and misses the middles at 128 and 384; up
    // to 380 it becomes 8 to 256 and meets one. With fine samples the last test is always true.
    const auto meets = [aside](int32_t low, int32_t high, int32_t end) {
        low -= aside + Point / 2;
        high += aside - Point / 2;
        return (high >= 0) & (low < end) & (low >> PointBits != high >> PointBits);
    };
    const auto shows = [&](const Spot& a, const Spot& b, const Spot& c) {
        // Twice the signed area, positive when the corners run counter-clockwise. Known places can
        // be 1 << 24 parts apart, so the products need 64 bits. Slightly negative areas pass, as
        // rounding may have turned a thin triangle.
        const int64_t area = int64_t{b.x - a.x} * (c.y - a.y) - int64_t{c.x - a.x} * (b.y - a.y);
        return (look.bothSides | (area > -2 * Point)) &
               meets(std::min({a.x, b.x, c.x}), std::max({a.x, b.x, c.x}), end.x) &
               meets(std::min({a.y, b.y, c.y}), std::max({a.y, b.y, c.y}), end.y);
    };
    // Small triangles often lie between the middles of the points that they touch. Up to four of those are looked at.
    const auto covers = [&](const Spot& a, const Spot& b, const Spot& c) {
        // The middles to look at belong to the points after the first number, up to the second.
        // From 140 to 650 this gives 0 and 2, so points 1 and 2, with middles at 384 and 640.
        const auto middles = [](int32_t a, int32_t b, int32_t c) {
            return std::pair((std::min({a, b, c}) - Point / 2 - Slack) >> PointBits,
                             (std::max({a, b, c}) - Point / 2 + Slack) >> PointBits);
        };
        const auto [left, right] = middles(a.x, b.x, c.x);
        const auto [low, high] = middles(a.y, b.y, c.y);
        // Fine samples lie elsewhere than in the middle, and triangles seen from behind would fail
        // the test of sides. Larger ones are simply drawn. What remains is so small that 32 bits
        // hold the products below.
        if (look.isFine || look.bothSides || right - left > 2 || high - low > 2) return true;
        const auto isLeftOf = [](const Spot& from, const Spot& to, const Spot& middle) {
            const Spot side{to.x - from.x, to.y - from.y};
            // Moving the middle by Slack along both axes changes the value by no more than this,
            // so a near miss still counts as covered.
            return side.x * (middle.y - from.y) - side.y * (middle.x - from.x) >=
                   -Slack * (std::abs(side.x) + std::abs(side.y));
        };
        for (int32_t y = low + 1; y <= high; ++y)
            for (int32_t x = left + 1; x <= right; ++x) {
                const Spot middle{x * Point + Point / 2, y * Point + Point / 2};
                if (isLeftOf(a, b, middle) && isLeftOf(b, c, middle) && isLeftOf(c, a, middle)) return true;
            }
        return false;
    };
    const auto add = [&](const Thing& thing, bool isWhole, size_t from, size_t until, Found& found) {
        // There must be room for all of them, since each triangle is written before it is known to
        // be seen. For 100 triangles in an empty list this makes 600 indices.
        if (found.indices.size() < found.count + (until - from) * 3)
            found.indices.resize((found.count + (until - from) * 3) * 2);
        uint32_t* to = found.indices.data() + found.count;
        for (const Triangle& triangle : std::span(thing.triangles).subspan(from, until - from)) {
            const Spot& a = m_spots[triangle.corners[0]];
            const Spot& b = m_spots[triangle.corners[1]];
            const Spot& c = m_spots[triangle.corners[2]];
            for (int i = 0; i < 3; ++i)
                to[i] = look.needsShape ? thing.vertices[triangle.corners[i]] : triangle.vertices[i];
            // With a corner unknown nothing can be ruled out, so it is drawn and GL does the
            // clipping.
            const bool isUnknown = !isWhole && (a.x == Unknown || b.x == Unknown || c.x == Unknown);
            // If it isn't seen, the position stays and the next triangle overwrites it.
            to += isUnknown || (shows(a, b, c) && covers(a, b, c)) ? 3 : 0;
        }
        found.count = static_cast<size_t>(to - found.indices.data());
    };
    m_opaque.count = m_seenThrough.count = 0;
    for (const int number : numbers) {
        const Thing& thing = m_things[number];
        const bool isWhole = Project(thing, look);
        add(thing, isWhole, 0, thing.opaqueTriangles, m_opaque);
        if (!look.needsShape) add(thing, isWhole, thing.opaqueTriangles, thing.triangles.size(), m_seenThrough);
    }
    if (m_opaque.count + m_seenThrough.count == 0) return;
    // The binding of the index buffer belongs to the vertex array, so that has to be bound first.
    // Draw relies on it.
    glBindVertexArray(m_arrays);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indexBuffer);
    const auto bytes = [](size_t count) { return static_cast<GLsizeiptr>(count * sizeof(uint32_t)); };
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(m_opaque.count + m_seenThrough.count), nullptr, GL_STREAM_DRAW);
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, 0, bytes(m_opaque.count), m_opaque.indices.data());
    glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, bytes(m_opaque.count), bytes(m_seenThrough.count),
                    m_seenThrough.indices.data());
}

// Any part but SeenThrough draws the opaque list. The seen-through indices lie behind those in the
// same buffer, hence the offset in bytes.
size_t StillShapes::Draw(MeshOnDevice::Part part, uint32_t instanceBuffer) const {
    const bool isSeenThrough = part == MeshOnDevice::Part::SeenThrough;
    const size_t count = isSeenThrough ? m_seenThrough.count : m_opaque.count;
    if (count == 0) return 0;
    glBindVertexArray(m_arrays);
    MeshOnDevice::DescribeInstances(instanceBuffer, 0);
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(isSeenThrough ? m_opaque.count * sizeof(uint32_t) : 0), 1);
    return count / 3;
}
