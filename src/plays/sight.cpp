/*
 * Measures how much of a body the main camera shows, by comparing pictures of the world.
 * Sight::Of() takes one with the body and one without it; where they differ, it is seen.
 * Silhouette draws the body's triangles into a small grid of its own and so tells which points it
 * would fill with nothing before it, the whole against which the seen ones are counted. IsSunk()
 * takes points out of that whole, and WallBefore() uses a third picture to judge what stands in
 * the way. Layers, quality and clearing are changed for the pictures and put back afterwards.
 */
#include "plays/sight.h"

#include <vector>

#include "core/clear_view.h"
#include "core/layers.h"
#include "engine/interface/interface.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/picture.h"
#include "engine/picture/pixels.h"
#include "engine/picture/posed_mesh.h"
#include "engine/picture/sea.h"
#include "engine/scene_object.h"
#include "engine/world/bounds.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"
#include "engine/world/physics.h"

namespace {
constexpr float PictureWidth = 270;  // in which a body is some hundred points large

// The outline of a body, as it would be if nothing else were there and the picture had no edge.
class Silhouette {
public:
    Silhouette(const std::vector<MeshRenderer*>& parts, const glm::vec3& face, glm::vec2 picture) {
        const Camera::Lens lens = Camera::Main()->ItsLens();
        const Sea* sea = Sea::Current();
        // Without a sea its surface lies below everything, so nothing counts as wet.
        const float water = sea ? sea->Owner()->Position().y : std::numeric_limits<float>::lowest();
        std::vector<std::vector<Corner>> corners;
        // Starts inside out: if no corner lies beyond the near plane, high stays below low and the
        // size becomes 0.
        glm::vec2 low(picture), high(0);
        Bounds dry;
        for (const MeshRenderer* part : parts) {
            corners.emplace_back();
            for (const PosedMesh::Vertex& vertex : PosedMesh(*part).All()) {
                const glm::vec3 place = lens.ToScreen(vertex.position);
                // Goes from the size of the lens to that of the small picture: 540 of 1080 becomes
                // 135 of 270.
                const Corner corner{glm::vec2(place) * picture / lens.size, place.z, vertex.position.y < water,
                                    glm::distance(vertex.position, face) < FaceRadius};
                corners.back().push_back(corner);
                // Must stay above the test of the depth, as IsThere() also counts corners behind
                // the camera.
                if (!corner.isWet) dry.Add(vertex.position);
                if (corner.depth < Camera::Main()->Nearest()) continue;
                low = glm::min(low, corner.place);
                high = glm::max(high, corner.place);
            }
        }
        m_isThere = dry.Size().y > Smallest;
        // The grid reaches at most one picture beyond each edge, so a body close to the camera
        // can't make it huge: with a width of 270, x runs from -270 to 540.
        m_corner = glm::floor(glm::max(low, -picture));
        m_size = glm::max(glm::ivec2(glm::ceil(glm::min(high, 2.0f * picture))) - m_corner, glm::ivec2(0));
        m_points.resize(static_cast<size_t>(m_size.x) * m_size.y);
        for (size_t i = 0; i < parts.size(); ++i) {
            const std::vector<uint32_t>& indices = parts[i]->ItsMesh()->indices;
            // The corners are in the order of the mesh's vertices, so its indices fit them.
            // Triangles from opaqueIndices on are left out of the outline.
            for (size_t at = 0; at + 2 < parts[i]->ItsMesh()->opaqueIndices; at += 3)
                Fill(corners[i][indices[at]], corners[i][indices[at + 1]], corners[i][indices[at + 2]]);
        }
    }

    // Whether some of it is above the sea, wherever the camera looks.
    bool IsThere() const { return m_isThere; }
    // For each point of it that is above the sea: use(place in the picture, how far away it is, whether it belongs to
    // the face).
    template<class F> void ForEach(F&& use) const {
        for (int y = 0; y < m_size.y; ++y)
            for (int x = 0; x < m_size.x; ++x)
                if (const Point& point = At({x, y}); point.nearness > 0 && !point.isWet)
                    use(m_corner + glm::ivec2(x, y), 1 / point.nearness, point.isFace);
    }

private:
    static constexpr float FaceRadius = 0.3f;  // around the eyes
    static constexpr float Smallest = 0.1f;    // who vanishes for a while shrinks to nothing

    struct Corner {
        glm::vec2 place;
        float depth;
        bool isWet;
        bool isFace;
    };
    struct Point {
        // The inverse is kept because it changes evenly across a triangle in the picture, which
        // the distance doesn't. As 0 means infinitely far, the first triangle at a point always
        // wins against the empty grid.
        float nearness = 0;  // 1 / its distance; 0: there is none
        bool isWet = false;
        bool isFace = false;
    };

    // Counts from m_corner, not from the picture's corner, and place has to lie within m_size.
    const Point& At(glm::ivec2 place) const { return m_points[static_cast<size_t>(place.y) * m_size.x + place.x]; }

    void Fill(const Corner& a, const Corner& b, const Corner& c) {
        const auto cross = [](const glm::vec2& u, const glm::vec2& v) { return u.x * v.y - u.y * v.x; };
        // The sign depends on which way round the corners go. It cancels out in the weights below,
        // so triangles seen from behind are filled too.
        const float area = cross(b.place - a.place, c.place - a.place);
        // Leaves out triangles without an area, by which the weights would be divided, and drops
        // those reaching before the near plane whole instead of cutting them.
        if (area == 0 || std::min({a.depth, b.depth, c.depth}) < Camera::Main()->Nearest()) return;
        // Points are tested at their centres: a triangle from 3.2 to 6.8 covers the points 3 to 6,
        // with centres from 3.5 to 6.5.
        const glm::ivec2 low = glm::ceil(glm::min(glm::min(a.place, b.place), c.place) - 0.5f);
        const glm::ivec2 high = glm::floor(glm::max(glm::max(a.place, b.place), c.place) - 0.5f);
        const glm::ivec2 first = glm::max(low - m_corner, 0), last = glm::min(high - m_corner, m_size - 1);
        for (int y = first.y; y <= last.y; ++y)
            for (int x = first.x; x <= last.x; ++x) {
                const glm::vec2 way = glm::vec2(m_corner + glm::ivec2(x, y)) + 0.5f - a.place;
                const float ofB = cross(way, c.place - a.place) / area, ofC = cross(b.place - a.place, way) / area;
                // Halfway between corners at depths 2 and 4 this is (0.5 + 0.25) / 2 = 0.375, a
                // distance of 2.67 and not 3, as perspective demands.
                const float nearness = (1 - ofB - ofC) / a.depth + ofB / b.depth + ofC / c.depth;
                if (ofB < 0 || ofC < 0 || ofB + ofC > 1 || nearness <= At({x, y}).nearness) continue;
                // The first corner decides for the entire triangle whether it is wet or part of
                // the face.
                m_points[static_cast<size_t>(y) * m_size.x + x] = {nearness, a.isWet, a.isFace};
            }
    }

    bool m_isThere = false;
    glm::ivec2 m_corner{0};  // the lowest one, in the picture
    glm::ivec2 m_size{0};
    std::vector<Point> m_points;
};

// What is in a pool, in the ground or in a cushion would be seen from nowhere: it has their upper side above it.
bool IsSunk(const glm::vec3& point) {
    constexpr float Depth = 1;
    constexpr int Surfaces = 1 << Layers::Ground | 1 << Layers::Water | 1 << Layers::Houses | 1 << Layers::Obstacles;
    // The first hit that tells something decides: water means sunk, and a mesh collider means sunk
    // if the ray meets it from inside. Other colliders are passed over.
    for (const RayHit& hit : Physics::RaycastAll({point, {0, 1, 0}}, Depth, Surfaces)) {
        if (hit.collider->Owner()->Layer() == Layers::Water) return true;
        if (dynamic_cast<const MeshCollider*>(hit.collider)) return hit.isInner;
    }
    return false;
}

// How much of the free picture above their feet shows something else than it would if nothing stood before them.
float WallBefore(const Camera& camera, const glm::vec3& feet, const Pixels& seen, const Pixels& free) {
    constexpr int Columns = 24, Rows = 32;
    const glm::vec2 size = camera.PictureSize();
    // Feet below the picture count as standing on its lower edge.
    const float foot = std::max(camera.WorldToScreen(feet).y, 0.0f);
    int all = 0, walls = 0;
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Columns; ++column) {
            const glm::vec2 share = (glm::vec2(column, row) + 0.5f) / glm::vec2(Columns, Rows);
            // Takes the middle of each cell: with the feet at 480 in a picture 1920 high, the
            // lowest row lies at 480 + 1440 / 64 = 502.5.
            const glm::vec2 place(share.x * size.x, glm::mix(foot, size.y, share.y));
            // The world can't be judged under a part of the interface, so such a point leaves the
            // total as well.
            if (Interface::ObjectAt(place)) continue;
            const glm::ivec2 at = place * glm::vec2(seen.size) / size;
            // Places count from the bottom, rows of pixels from the top.
            const int fromTop = seen.size.y - 1 - at.y;
            ++all, walls += seen.At(at.x, fromTop) != free.At(at.x, fromTop);
        }
    return all ? static_cast<float>(walls) / static_cast<float>(all) : 0;
}
}  // namespace

std::optional<Sight> Sight::Of(const SceneObject& body, bool withWall) {
    constexpr float Half = 0.5f, Nearby = 0.5f, AtFace = 0.34f;  // the cosine of 70 degrees
    Camera* camera = Camera::Main();
    std::vector<MeshRenderer*> parts = body.GetAllInChildren<MeshRenderer>(false);
    std::erase_if(parts, [](const MeshRenderer* part) { return !part->IsActive() || !part->ItsMesh(); });
    // Returns before anything has been changed, so there is nothing to put back.
    if (!camera || parts.empty()) return {};

    // Once with them, once without, and for the wall once without all that stands before them.
    const Figure figure = Figure::Of(body);
    // A picture 1080 wide is taken at a quarter of its size; one narrower than PictureWidth isn't
    // enlarged.
    const float scale = std::min(PictureWidth / static_cast<float>(camera->PictureSize().x), 1.0f);
    const Picture::Quality quality = Picture::ItsQuality();
    Picture::SetQuality(Picture::Quality::Low);  // their shadow isn't they
    const Pixels with = Picture::OfWorld(scale);
    std::vector<std::pair<SceneObject*, int>> layers;
    for (const MeshRenderer* part : parts) {
        layers.emplace_back(part->Owner(), part->Owner()->Layer());
        part->Owner()->SetLayer(Layers::Stage);
    }
    const Pixels without = Picture::OfWorld(scale);
    const Camera::Clearing clearing = camera->ItsClearing();
    camera->SetClearing({.feet = figure.feet,
                         .height = figure.height,
                         .floor = std::min(figure.feet.y, body.Position().y),
                         .depth = Nearby,
                         .whole = 1 << Layers::Inhabitants | 1 << Layers::Ground,
                         .strength = 1,
                         .width = 1});
    // Taken while the body is still away, so that it differs from the second picture by what the
    // clearing removes and not by the body.
    const Pixels free = withWall ? Picture::OfWorld(scale) : Pixels();
    camera->SetClearing(clearing);
    // Has to go backwards: two parts may share an object, and then the second entry has noted
    // Stage. From the end, the first entry with the true layer has the last word.
    for (size_t i = layers.size(); i-- > 0;) layers[i].first->SetLayer(layers[i].second);
    Picture::SetQuality(quality);

    const Silhouette silhouette(parts, figure.eyes, with.size);
    if (!silhouette.IsThere()) return {};
    int all = 0, seen = 0, ofFace = 0, seenOfFace = 0;
    bool isSunk = false;
    silhouette.ForEach([&](glm::ivec2 place, float distance, bool isFace) {
        // What lies beyond the edge belongs to the body but is unseen: 70 seen points and 30
        // outside give 0.7.
        const bool isInside = place.x >= 0 && place.y >= 0 && place.x < with.size.x && place.y < with.size.y;
        const int row = with.size.y - 1 - place.y;
        const bool isSeen = isInside && with.At(place.x, row) != without.At(place.x, row);
        // Rays are cast just for unseen points within the picture. Dividing by the scale leads
        // back to the full screen, where the distance gives the point in the world.
        if (isInside && !isSeen && IsSunk(camera->ScreenToWorld({(glm::vec2(place) + 0.5f) / scale, distance}))) {
            isSunk = true;
            return;
        }
        ++all, seen += isSeen;
        if (isFace) ++ofFace, seenOfFace += isSeen;
    });
    // With all points sunk there is no sight at all. A body without points for another reason,
    // such as one behind the camera, goes on and gets 0.
    if (all == 0 && isSunk) return {};
    const auto share = [](int part, int whole) {
        return whole ? static_cast<float>(part) / static_cast<float>(whole) : 0;
    };
    // Without any point of the face the share is 0, so the head counts as unseen.
    const bool isHeadSeen = share(seenOfFace, ofFace) >= Half;
    const bool looksHere = figure.LooksAt(camera->Eye()) >= AtFace;
    return Sight{.body = share(seen, all),
                 .hasFace = isHeadSeen && looksHere,
                 .wall = withWall ? WallBefore(*camera, figure.feet, without, free) : 0};
}
