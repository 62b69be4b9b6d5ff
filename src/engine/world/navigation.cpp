/*
 * Turns the colliders of a scene into a Detour navigation mesh and answers questions about it.
 * MakePlan copies shapes and settings from the live scene, Carry makes a ground from that copy
 * alone, and Use puts the result in place; Build runs the three in one go, while BuildLater hands
 * Carry to the background. Inside Carry, AddShape gathers triangles and pillars into a Soup,
 * Fingerprint looks for an equal ground among those kept, and only otherwise does MakeTile go
 * through the Recast steps. Queries read the ground at the back of s_grounds, and s_version grows
 * whenever that list changes.
 */
#include "engine/world/navigation.h"

#include <deque>

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include "engine/background.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/collider_index.h"
#include "engine/world/collision_mesh.h"

REGISTER_COMPONENT(NavigationMesh);

namespace {
// Areas of the ground. Where two lie within a step of each other, the higher number counts: one walks over stepping
// stones.
constexpr uint8_t Blocked = 1;
constexpr uint8_t Walkable = 2;
// Sizes both buffers of FindPath. A way through more polygons than this is cut short and reported
// as Partial.
constexpr int LongestPath = 1024;  // polygons, and corners
constexpr size_t KeptGrounds = 4;

// What the ground is made from.
struct Soup {
    // Three floats a corner. Triangles share no corners, so the indices just count up, and
    // Fingerprint can leave them out.
    std::vector<float> vertices;
    std::vector<int> indices;
    std::vector<uint8_t> areas;  // by triangle

    // Upright pillars where nobody can stand, with a convex outline.
    struct Pillar {
        std::vector<glm::vec3> outline;
        std::array<float, 2> heights;  // between which they block
    };
    std::vector<Pillar> pillars;

    void Add(const std::array<glm::vec3, 3>& corners, uint8_t area) {
        for (const glm::vec3& corner : corners) {
            indices.push_back(static_cast<int>(vertices.size() / 3));
            vertices.insert(vertices.end(), {corner.x, corner.y, corner.z});
        }
        areas.push_back(area);
    }
    // Flat enough, and its upper side: triangles run anticlockwise seen from outside.
    void AddGround(const std::array<glm::vec3, 3>& corners, float flattest) {
        // The corners (0,0), (1,0), (1,1) in x and z give (0,-1,0): the product points down into
        // the body, so this is an upper side.
        const glm::vec3 inwards = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
        // Comparing with the length saves normalising; flattest is the cosine of the steepest
        // slope, about 0.707 for 45 degrees. A triangle without area has y = 0 and is no ground.
        const bool isGround = inwards.y < 0 && -inwards.y >= flattest * glm::length(inwards);
        // Steep and downward faces are added too, since they still fill space that a walker can't
        // pass.
        Add(corners, isGround ? Walkable : uint8_t{RC_NULL_AREA});
    }
};

// The outline of points seen from above.
std::vector<glm::vec3> Outline(std::span<glm::vec3> points) {
    // Sorted by x and then z, the points are walked forwards for one half of the convex outline
    // and backwards for the other. The square (0,0), (0,1), (1,0), (1,1) comes out as (0,0),
    // (1,0), (1,1), (0,1). Heights play no part, so a pillar carries its own.
    std::ranges::sort(points,
                      [](const glm::vec3& a, const glm::vec3& b) { return std::tie(a.x, a.z) < std::tie(b.x, b.z); });
    std::vector<glm::vec3> outline;
    const auto go = [&](auto begin, auto end) {
        // Corners before this one belong to the first half, and the second must not remove them.
        const size_t start = outline.size();
        for (auto point = begin; point != end; ++point) {
            const auto turnsBack = [&] {
                const glm::vec3 a = outline.back() - outline[outline.size() - 2], b = *point - outline.back();
                // Zero counts as turning back, which drops points in the middle of a straight
                // side.
                return a.x * b.z - a.z * b.x <= 0;
            };
            while (outline.size() >= start + 2 && turnsBack()) outline.pop_back();
            outline.push_back(*point);
        }
        outline.pop_back();  // it begins the other half
    };
    go(points.begin(), points.end());
    go(points.rbegin(), points.rend());
    return outline;
}

// Meshes go in triangle by triangle. A box that doesn't block gives its faces as ground; a
// blocking box, and any other shape whether it blocks or not, becomes a pillar.
void AddShape(Soup& soup, const Shape& shape, bool blocks, float flattest) {
    if (shape.kind == Shape::Kind::Mesh) {
        const bool isMirrored = glm::determinant(glm::mat3(shape.toWorld)) < 0;
        for (int i = 0; i < shape.mesh->TriangleCount(); ++i) {
            std::array<glm::vec3, 3> corners = shape.mesh->Triangle(i);
            for (glm::vec3& corner : corners) corner = glm::vec3(shape.toWorld * glm::vec4(corner, 1));
            // Mirroring reverses the order of the corners, and AddGround would take floors for
            // ceilings. Swapping two corners restores it.
            if (isMirrored) std::swap(corners[0], corners[1]);
            blocks ? soup.Add(corners, Blocked) : soup.AddGround(corners, flattest);
        }
        return;
    }
    const Bounds around = shape.Around();
    const bool isBox = shape.kind == Shape::Kind::Box;
    Shape box;
    box.kind = Shape::Kind::Box;
    box.center = around.Center();
    // A shape that is neither mesh nor box is replaced by the box around it, so its pillar is a
    // little wider than the shape.
    box.half = around.Size() * 0.5f;
    Solid solid = isBox ? shape.AsSolid() : box.AsSolid();
    if (blocks || !isBox) {  // nobody walks on balls
        soup.pillars.push_back({Outline(solid.points), {around.low.y, around.high.y}});
        return;
    }
    // Corners are numbered by the bits of their sides; each face runs anticlockwise seen from outside.
    constexpr int faces[6][4] = {{0, 1, 3, 2}, {4, 6, 7, 5}, {0, 4, 5, 1}, {2, 3, 7, 6}, {0, 2, 6, 4}, {1, 5, 7, 3}};
    const auto& points = solid.points;
    for (const auto& [a, b, c, d] : faces) {
        soup.AddGround({points[a], points[b], points[c]}, flattest);
        soup.AddGround({points[a], points[c], points[d]}, flattest);
    }
}

// Fingerprint reads this as raw 32-bit words and MakePlan fills it by position, so keep the fields
// four bytes wide, without padding, and in this order.
struct BuildSettings {
    float cell, radius, height, step;
};

// The freeing function is part of the type, so each Held must name the one that matches its
// allocator.
template<auto Free> struct Freer {
    template<class T> void operator()(T* thing) const { Free(thing); }
};
template<class T, auto Free> using Held = std::unique_ptr<T, Freer<Free>>;

// Cuts the regions of the ground along the lines of a grid. Borders that wind past obstacles would leave holes beside
// them, and large regions take long to become polygons.
void CutIntoSquares(rcCompactHeightfield& open) {
    constexpr int side = 48;
    // The lines stay where they are in the world when the land grows.
    const auto shift = [&](float low) { return (static_cast<int>(std::lround(low / open.cs)) % side + side) % side; };
    const int shiftX = shift(open.bmin[0]), shiftZ = shift(open.bmin[2]);
    const auto square = [&](int x, int z) { return std::pair((x + shiftX) / side, (z + shiftZ) / side); };
    struct Place {
        int x, z;
        uint32_t span;
    };
    // 0 means not visited yet, which is why numbering starts at 1.
    std::vector<uint16_t> regions(open.spanCount);
    std::vector<Place> toVisit;
    uint16_t last = 0;
    const auto visit = [&](const Place& place, uint16_t region) {
        // Marked when pushed rather than when popped, so no span gets onto the stack twice.
        regions[place.span] = region;
        toVisit.push_back(place);
    };
    const auto visitNeighbours = [&](const Place& from) {
        const rcCompactSpan& span = open.spans[from.span];
        for (int way = 0; way < 4; ++way) {
            const int step = rcGetCon(span, way);
            if (step == RC_NOT_CONNECTED) continue;
            const int x = from.x + rcGetDirOffsetX(way), z = from.z + rcGetDirOffsetY(way);
            // A connection is the position within the neighbour's column, so the start of that
            // column has to be added.
            const uint32_t next = open.cells[x + z * open.width].index + step;
            // The flood stays within one old region and one square. An old region that a square
            // cuts into separate pieces gets a number for each piece.
            if (!regions[next] && open.spans[next].reg == span.reg && square(x, z) == square(from.x, from.z))
                visit({x, z, next}, regions[from.span]);
        }
    };
    for (int z = 0; z < open.height; ++z)
        for (int x = 0; x < open.width; ++x) {
            const rcCompactCell& cell = open.cells[x + z * open.width];
            for (uint32_t span = cell.index; span < cell.index + cell.count; ++span) {
                if (regions[span] || !open.spans[span].reg) continue;
                visit({x, z, span}, ++last);
                while (!toVisit.empty()) {
                    const Place place = toVisit.back();
                    toVisit.pop_back();
                    visitNeighbours(place);
                }
            }
        }
    // Written back only now, because the flood compares the old numbers until the end.
    for (int i = 0; i < open.spanCount; ++i) open.spans[i].reg = regions[i];
    // The contour step sizes its tables by this number, so it has to match the new regions.
    open.maxRegions = last;
}

// The data of a navigation mesh; none when nothing can be walked on or memory runs out.
struct TileData {
    // Nothing frees this here; the dtNavMesh that Carry gives it to becomes the owner.
    unsigned char* bytes = nullptr;
    int size = 0;
};
// Voxelises the triangles, filters what can't be stood on, shrinks the rest by the walker's
// radius, and turns it into regions, contours, polygons and at last Detour's format. A failure on
// the way returns empty data, and the Held pointers free the stages made so far.
TileData MakeTile(const Soup& soup, const BuildSettings& settings) {
    const int vertexCount = static_cast<int>(soup.vertices.size() / 3),
              triangleCount = static_cast<int>(soup.areas.size());
    const float cell = settings.cell, cellHeight = settings.cell * 0.5f;
    // Height and radius are rounded up and the step down, so that rounding never lets a walker
    // through where it doesn't fit. With the defaults, cells are 0.125 high: a height of 1.5 makes
    // 12, a step of 0.4 makes 3, and the radius is 1 cell.
    const int height = static_cast<int>(std::ceil(settings.height / cellHeight));
    const int climb = static_cast<int>(settings.step / cellHeight);
    const int radius = static_cast<int>(std::ceil(settings.radius / cell));
    // The island is the side of a square: regions under 64 cells are dropped, which is 4 square
    // units with cells of 0.25.
    constexpr int cornersPerPolygon = 6, smallestIsland = 8;
    constexpr float sideError = 1.3f, longestSide = 12, detailCells = 6;

    glm::vec3 low, high;
    rcCalcBounds(soup.vertices.data(), vertexCount, &low.x, &high.x);
    // CutIntoSquares counts on this as well: its lines stay put only if the land begins at a whole
    // cell. With cells of 0.25, -3.1 becomes -3.25.
    low = glm::floor(low / cell) * cell;  // a change at the end of the land moves no cell elsewhere
    int width = 0, depth = 0;
    rcCalcGridSize(&low.x, &high.x, cell, &width, &depth);

    rcContext context(false);
    const Held<rcHeightfield, rcFreeHeightField> field(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *field, width, depth, &low.x, &high.x, cell, cellHeight)) return {};
    rcRasterizeTriangles(&context, soup.vertices.data(), vertexCount, soup.indices.data(), soup.areas.data(),
                         triangleCount, *field, climb);
    // Comes first because it makes low obstacles walkable that can be stepped onto, and the next
    // two may then take them away again for a drop beside them or too little room above.
    rcFilterLowHangingWalkableObstacles(&context, climb, *field);
    rcFilterLedgeSpans(&context, height, climb, *field);
    rcFilterWalkableLowHeightSpans(&context, height, *field);

    const Held<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
    if (!rcBuildCompactHeightfield(&context, height, climb, *field, *open)) return {};
    // Until here Blocked had to differ from the null area, or the filter for low obstacles would
    // have made low blocking surfaces walkable. From here on Recast would take it for ground.
    std::replace(open->areas, open->areas + open->spanCount, Blocked, uint8_t{RC_NULL_AREA});
    // The pillars are marked before the erosion, so that walkers keep their radius away from them
    // too. The step widens the range to catch floors slightly below or above: a pillar from 0 to 2
    // with a step of 0.4 clears floors from -0.4 to 2.4.
    for (const Soup::Pillar& pillar : soup.pillars)
        rcMarkConvexPolyArea(&context, &pillar.outline[0].x, static_cast<int>(pillar.outline.size()),
                             pillar.heights[0] - settings.step, pillar.heights[1] + settings.step, RC_NULL_AREA, *open);
    const Held<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    const Held<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
    const Held<rcPolyMeshDetail, rcFreePolyMeshDetail> details(rcAllocPolyMeshDetail());
    if (!rcErodeWalkableArea(&context, radius, *open) ||
        !rcBuildLayerRegions(&context, *open, 0, smallestIsland * smallestIsland))
        return {};
    // Comes after the small regions were dropped, so a small piece that the grid cuts off a large
    // region is kept.
    CutIntoSquares(*open);
    if (!rcBuildContours(&context, *open, sideError, static_cast<int>(longestSide / cell), *contours) ||
        !rcBuildPolyMesh(&context, *contours, cornersPerPolygon, *polygons) ||
        !rcBuildPolyMeshDetail(&context, *polygons, *open, detailCells * cell, cellHeight, *details))
        return {};
    // The default dtQueryFilter passes only polygons with some flag set. With flags of 0, every
    // query would find nothing.
    std::fill(polygons->flags, polygons->flags + polygons->npolys, uint16_t{1});

    dtNavMeshCreateParams tile{};
    tile.verts = polygons->verts;
    tile.vertCount = polygons->nverts;
    tile.polys = polygons->polys;
    tile.polyAreas = polygons->areas;
    tile.polyFlags = polygons->flags;
    tile.polyCount = polygons->npolys;
    tile.nvp = polygons->nvp;
    tile.detailMeshes = details->meshes;
    tile.detailVerts = details->verts;
    tile.detailVertsCount = details->nverts;
    tile.detailTris = details->tris;
    tile.detailTriCount = details->ntris;
    tile.walkableHeight = settings.height;
    tile.walkableRadius = settings.radius;
    tile.walkableClimb = settings.step;
    // The polygon corners are stored as whole cells counted from this corner, so the bounds, cs
    // and ch must be those the mesh was built with.
    rcVcopy(tile.bmin, polygons->bmin);
    rcVcopy(tile.bmax, polygons->bmax);
    tile.cs = cell;
    tile.ch = cellHeight;
    tile.buildBvTree = true;
    TileData data;
    // Also fails when no polygon is left, which is how land without any walkable place ends up as
    // empty data.
    if (!dtCreateNavMeshData(&tile, &data.bytes, &data.size)) return {};
    return data;
}

// The sum depends on the order of the triangles, so equal scenes must deliver their shapes in the
// same order; MakePlan sorts them for that. The steepest slope isn't added by itself because it
// already shows in the areas.
uint64_t Fingerprint(const Soup& soup, const BuildSettings& settings) {
    uint64_t sum = 0xcbf29ce484222325;
    const auto add = [&](const auto* values, size_t count) {
        const auto* words = reinterpret_cast<const char*>(values);
        const size_t size = count * sizeof(*values);
        // Takes whole 32-bit words only, so the values passed in must have a size that is a
        // multiple of four.
        for (size_t i = 0; i + 4 <= size; i += 4) {
            uint32_t word;
            std::memcpy(&word, words + i, 4);
            sum = (sum ^ word) * 0x100000001b3;
            // Multiplying carries changes only upwards; this brings the high bits back down.
            sum ^= sum >> 29;
        }
    };
    add(soup.vertices.data(), soup.vertices.size());
    for (const uint8_t area : soup.areas) sum = (sum ^ area) * 0x100000001b3;
    for (const Soup::Pillar& pillar : soup.pillars) {
        add(pillar.outline.data(), pillar.outline.size());
        add(pillar.heights.data(), 2);
    }
    add(&settings, 1);
    return sum;
}
}  // namespace

// One ground can be shared by the active list, the kept ones and plans on other threads. Those
// threads may read its fingerprint, but the query keeps its search nodes inside itself and serves
// one caller at a time.
struct NavigationMesh::Ground {
    Held<dtNavMesh, dtFreeNavMesh> mesh{dtAllocNavMesh()};
    // Points into the mesh, so it is declared after it and destroyed before it.
    Held<dtNavMeshQuery, dtFreeNavMeshQuery> query{dtAllocNavMeshQuery()};
    dtQueryFilter everywhere;
    uint64_t fingerprint = 0;

    // The polygon nearest to a point, and the point on it.
    dtPolyRef Nearest(const glm::vec3& point, glm::vec3& onGround) const;
};

dtPolyRef NavigationMesh::Ground::Nearest(const glm::vec3& point, glm::vec3& onGround) const {
    // A small region first: nearly everybody who asks stands on the ground. What is found in a larger one may lie in a
    // corner of it, with something nearer outside, so the region has to reach as far as what was found.
    constexpr float smallest = 0.75f, largest = 1e5f;
    // Example: a point found 0.9 away lies outside the reach of 0.75, so the search is repeated
    // with 0.909. When nothing is found the reach triples, to 2.25, 6.75 and so on, until it
    // passes the largest; then the answer is 0 and onGround means nothing.
    float reach = smallest;
    while (true) {
        const glm::vec3 half(reach);
        dtPolyRef polygon = 0;
        query->findNearestPoly(&point.x, &half.x, &everywhere, &polygon, &onGround.x);
        const float distance = polygon ? glm::distance(point, onGround) : std::numeric_limits<float>::infinity();
        if (distance <= reach || reach >= largest) return polygon;
        reach = polygon ? distance * 1.01f : reach * 3;
    }
}

namespace {
using GroundPointer = std::shared_ptr<const NavigationMesh::Ground>;

std::vector<std::pair<const NavigationMesh*, GroundPointer>> s_grounds;  // of the active meshes; the last one counts
std::deque<GroundPointer> s_kept;                                        // the last built first
uint32_t s_version = 0;

const NavigationMesh::Ground* Ground() { return s_grounds.empty() ? nullptr : s_grounds.back().second.get(); }

// The version grows only if the mesh had a ground, so disabling one without doesn't send walkers
// looking for new ways.
void Withdraw(const NavigationMesh* mesh) {
    if (std::erase_if(s_grounds, [&](const auto& each) { return each.first == mesh; })) ++s_version;
}
}  // namespace

std::optional<glm::vec3> Navigation::Nearest(const glm::vec3& point) {
    glm::vec3 onGround;
    if (!Ground() || !Ground()->Nearest(point, onGround)) return {};
    return onGround;
}

uint32_t Navigation::Version() { return s_version; }

bool Navigation::FindPath(const glm::vec3& from, const glm::vec3& to, NavigationPath& path) {
    // Set first, so that each early return leaves an invalid path rather than the previous one.
    path.status = NavigationPath::Status::Invalid;
    path.corners.clear();
    const NavigationMesh::Ground* ground = Ground();
    if (!ground) return false;
    glm::vec3 start, end;
    const dtPolyRef first = ground->Nearest(from, start), last = ground->Nearest(to, end);
    if (!first || !last) return false;

    std::array<dtPolyRef, LongestPath> polygons;
    int count = 0;
    const dtNavMeshQuery& query = *ground->query;
    // A search goes from polygon to polygon by the middles of their edges, and would miss some straight ways.
    float reached = 0;
    glm::vec3 wall;
    query.raycast(first, &start.x, &end.x, &ground->everywhere, &reached, &wall.x, polygons.data(), &count,
                  LongestPath);
    // The ray got past the end without meeting a wall. It ignores height, so it may have arrived
    // below or above the goal; the last polygon tells.
    const bool isStraight = reached > 1 && count > 0 && polygons[count - 1] == last;
    if (!isStraight && dtStatusFailed(query.findPath(first, last, &start.x, &end.x, &ground->everywhere,
                                                     polygons.data(), &count, LongestPath)))
        return false;
    if (count == 0) return false;
    // An unreachable goal isn't a failure for findPath: it answers with the way to the polygon
    // nearest to it. Running out of polygons or search nodes ends here too.
    const bool isPartial = polygons[count - 1] != last;
    // A copy, because the next call writes to end while it reads the goal.
    const glm::vec3 goal = end;
    if (isPartial) query.closestPointOnPoly(polygons[count - 1], &goal.x, &end.x, nullptr);

    path.corners.resize(LongestPath);
    int corners = 0;
    query.findStraightPath(&start.x, &end.x, polygons.data(), count, &path.corners[0].x, nullptr, nullptr, &corners,
                           LongestPath);
    path.corners.resize(corners);
    if (corners == 0) return false;
    // Keeps the promise that a found path has at least a start and an end.
    if (corners == 1) path.corners.push_back(end);  // both ends are the same point
    path.status = isPartial ? NavigationPath::Status::Partial : NavigationPath::Status::Complete;
    return true;
}

// Takes effect with the next build; the present ground stays as it is.
void NavigationMesh::SetLayers(int ground, int blocking) {
    m_groundLayers = ground;
    m_blockingLayers = blocking;
}

void NavigationMesh::OnDisable() {
    // Makes the callback of a running BuildLater drop its result, which would otherwise bring the
    // ground of a disabled mesh back.
    m_awaited = 0;
    Withdraw(this);
}

// All that another thread needs to make the ground.
struct NavigationMesh::Plan {
    struct Part {
        Shape shape;
        // Keeps the collision mesh alive while the other thread reads it, even if the collider
        // goes away meanwhile.
        std::shared_ptr<const CollisionMesh> itsMesh;
        bool blocks;
    };
    std::vector<Part> parts;
    float flattest;
    BuildSettings settings;
    // A copy of s_kept, so that Carry doesn't touch the shared list from another thread.
    std::deque<GroundPointer> known;

    GroundPointer Carry() const;  // null when there is nothing to walk on
};

GroundPointer NavigationMesh::Plan::Carry() const {
    Soup soup;
    for (const Part& part : parts) AddShape(soup, part.shape, part.blocks, flattest);
    // Pillars alone are nothing to stand on, and the bounds in MakeTile need at least one corner.
    if (soup.areas.empty()) return nullptr;
    const uint64_t fingerprint = Fingerprint(soup, settings);
    const auto same =
        std::ranges::find(known, fingerprint, [](const GroundPointer& each) { return each->fingerprint; });
    if (same != known.end()) return *same;
    const TileData tile = MakeTile(soup, settings);
    if (!tile.bytes) return nullptr;
    auto fresh = std::make_shared<Ground>();
    constexpr int searchNodes = 8192;
    // The flag hands the bytes over to the mesh, which frees them with itself.
    fresh->mesh->init(tile.bytes, tile.size, DT_TILE_FREE_DATA);
    fresh->query->init(fresh->mesh.get(), searchNodes);
    fresh->fingerprint = fingerprint;
    return fresh;
}

NavigationMesh::Plan NavigationMesh::MakePlan() const {
    std::vector<const ColliderIndex::Entry*> sources;
    constexpr float everywhere = std::numeric_limits<float>::infinity();
    ColliderIndex::Get().Inside({glm::vec3(-everywhere), glm::vec3(everywhere)}, m_groundLayers | m_blockingLayers,
                                [&](const ColliderIndex::Entry& entry) {
                                    if (!entry.collider->IsTrigger()) sources.push_back(&entry);
                                });
    // By Id, because the order in which the index visits colliders must not change the
    // fingerprint.
    std::ranges::sort(sources, {}, [](const ColliderIndex::Entry* entry) { return entry->collider->Id(); });
    Plan plan{.parts = {},
              .flattest = std::cos(glm::radians(m_steepest)),
              .settings = {m_cellSize, m_walkerRadius, m_walkerHeight, m_stepHeight},
              .known = s_kept};
    for (const ColliderIndex::Entry* entry : sources) {
        const auto* collider = dynamic_cast<const MeshCollider*>(entry->collider);
        // The shift binds before the mask: layer 3 tests bit 8. A layer in both masks blocks.
        const bool blocks = m_blockingLayers & 1 << entry->collider->Owner()->Layer();
        plan.parts.push_back({entry->shape, collider ? collider->Mesh() : nullptr, blocks});
    }
    return plan;
}

// Withdraws the old ground even when there is no new one, so a failed build leaves this mesh
// without any.
bool NavigationMesh::Use(const GroundPointer& ground) {
    // Build passes here as well, and so overrules a BuildLater that is still running.
    m_awaited = 0;
    Withdraw(this);
    if (!ground) {
        Log::Warning("{}: there is nothing to walk on", Owner()->Name());
        return false;
    }
    // Moves a ground that is used again to the front instead of listing it twice. From A, B, C, D,
    // using C gives C, A, B, D; a new E then pushes D out.
    std::erase(s_kept, ground);
    s_kept.push_front(ground);
    if (s_kept.size() > KeptGrounds) s_kept.pop_back();
    s_grounds.emplace_back(this, ground);
    ++s_version;
    return true;
}

bool NavigationMesh::Build() { return Use(MakePlan().Carry()); }

void NavigationMesh::BuildLater() {
    // Counts across all meshes and begins at 1, since 0 means that nothing is awaited.
    static int last = 0;
    m_awaited = ++last;
    // The plan is made here, on the calling thread; only Carry runs in the background.
    Background::Run([plan = MakePlan()] { return plan.Carry(); },
                    [mesh = Ref(this), number = last](const std::optional<GroundPointer>& ground) {
                        // After calls 7 and 8, the result of 7 finds 8 awaited and is dropped,
                        // whichever finishes first. No result at all counts as nothing to walk on.
                        if (mesh && mesh->m_awaited == number) mesh->Use(ground.value_or(nullptr));
                    });
}
