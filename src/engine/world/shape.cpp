/*
 * Answers geometric questions about single shapes: where a ray enters one, which of its points is
 * nearest, what box encloses it and whether two of them touch. Capsules and boxes are measured in
 * their own space, upright around the origin, and the result is turned back into the world. For
 * touching, a shape becomes a Solid, and Touch walks a Simplex of point differences towards the
 * origin. For touching and nearness, a mesh picks candidate triangles through its tree in mesh
 * space, then measures each as a Solid in the world, so that stretching is accounted for.
 */
#include "engine/world/shape.h"

#include "engine/world/collision_mesh.h"

namespace {
constexpr float Never = std::numeric_limits<float>::infinity();

// Solves for the entry point only, so a ball behind the ray or around its start gives a negative
// distance and no hit. With radius 1 at the origin and a ray from (0, 0, -3) along +z, along is -3
// and rest is 1, so the distance is 3 - 1 = 2 and the normal (0, 0, -1).
std::optional<Shape::Hit> MeetBall(const Ray& ray, const glm::vec3& center, float radius) {
    const glm::vec3 from = ray.origin - center;
    const float along = glm::dot(from, ray.direction);
    // From the point of the ray nearest to the middle, which stays exact far away.
    const glm::vec3 nearest = from - ray.direction * along;
    const float rest = radius * radius - glm::dot(nearest, nearest);
    if (rest < 0) return {};
    const float distance = -along - std::sqrt(rest);
    if (distance < 0) return {};
    return Shape::Hit{distance, (ray.At(distance) - center) / radius};
}

// In the capsule's own space, upright around the origin.
std::optional<Shape::Hit> MeetCapsule(const Ray& ray, float halfHeight, float radius) {
    const glm::vec2 from(ray.origin.x, ray.origin.z), way(ray.direction.x, ray.direction.z);
    const float inTube = glm::dot(from, from) - radius * radius;
    // Seen from above, the tube is a circle. An upright ray has no sideways part (a is 0) and can
    // enter through a cap only, so the division is skipped.
    if (const float a = glm::dot(way, way); a > 0) {
        const float along = glm::dot(from, way) / a;
        const glm::vec2 nearest = from - way * along;
        const float rest = radius * radius - glm::dot(nearest, nearest);
        // A ray that misses the endless tube misses the caps as well, since they are no wider.
        if (rest < 0) return {};
        // The sideways direction is shorter than 1, so half the chord is divided by its length to
        // become a distance along the ray.
        const float distance = -along - std::sqrt(rest / a);
        const glm::vec3 at = ray.At(distance);
        if (std::abs(at.y) <= halfHeight) {
            if (distance < 0) return {};
            return Shape::Hit{distance, glm::vec3(at.x, 0, at.z) / radius};
        }
    }
    // It goes in through a cap, or starts inside.
    if (std::abs(ray.origin.y) <= halfHeight && inTube <= 0) return {};
    const glm::vec3 top(0, halfHeight, 0);
    const auto upper = MeetBall(ray, top, radius), lower = MeetBall(ray, -top, radius);
    const auto inside = [&](const glm::vec3& cap) { return glm::distance(ray.origin, cap) < radius; };
    // From inside one cap, the ray could still meet the ball of the other one, at a point within
    // the capsule. With halfHeight 1 and radius 0.5, a ray down from y = 1.2 would report y =
    // -0.5.
    if (inside(top) || inside(-top)) return {};
    if (!upper || (lower && lower->distance < upper->distance)) return lower;
    return upper;
}

// Cuts the ray with the pair of planes of each axis: it is inside the box from the last entry to
// the first exit. With half sides of 1, a ray from x = -3 along +x has middle 3 and reach 1, so it
// enters at 2 and leaves at 4.
std::optional<Shape::Hit> MeetBox(const Ray& ray, const glm::vec3& half) {
    float enter = -Never, leave = Never;
    int side = 0;
    for (int axis = 0; axis < 3; ++axis) {
        // A ray parallel to these planes is between them all the way or not at all. Dividing by 0
        // here would bring infinities whose difference is not a number.
        if (ray.direction[axis] == 0) {
            if (std::abs(ray.origin[axis]) > half[axis]) return {};
            continue;
        }
        const float middle = -ray.origin[axis] / ray.direction[axis];
        const float reach = half[axis] / std::abs(ray.direction[axis]);
        if (middle - reach > enter) {
            enter = middle - reach;
            side = axis;
        }
        leave = std::min(leave, middle + reach);
    }
    // It either passes by, or the box lies behind or around the start.
    if (enter > leave || enter < 0) return {};
    glm::vec3 normal(0);
    normal[side] = ray.direction[side] > 0 ? -1.0f : 1.0f;
    return Shape::Hit{enter, normal};
}

// The part of up to four points that is nearest to the origin, and its nearest point.
struct Simplex {
    std::array<glm::vec3, 4> points;
    int count = 0;

    // Keeps only the points that carry the nearest point and answers that one; the origin itself when it lies inside.
    glm::vec3 Reduce();

private:
    glm::vec3 ReduceLine();
    glm::vec3 ReduceTriangle();
};

// t is the share of the way scaled by length, so the ends are told apart before dividing; two
// equal points end as one. From (-1, 2, 0) to (3, 2, 0), t is 4 of 16, and the nearest point is
// (0, 2, 0).
glm::vec3 Simplex::ReduceLine() {
    const glm::vec3 a = points[0], way = points[1] - a;
    const float length = glm::dot(way, way), t = -glm::dot(a, way);
    if (t <= 0 || length == 0) {
        count = 1;
        return a;
    }
    if (t >= length) {
        points[0] = points[1];
        count = 1;
        return points[0];
    }
    return a + way * (t / length);
}

glm::vec3 Simplex::ReduceTriangle() {
    const std::array corners{points[0], points[1], points[2]};
    const glm::vec3 normal = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
    const float area = glm::dot(normal, normal);
    // The foot of the origin on the plane is in the face when it is on the inner side of all three
    // edges. A triangle without area has no usable normal and goes straight to its edges.
    bool inFace = area > 0;
    for (int i = 0; i < 3 && inFace; ++i) {
        const glm::vec3 &a = corners[i], &b = corners[(i + 1) % 3];
        inFace = glm::dot(glm::cross(b - a, -a), normal) > 0;
    }
    if (inFace) return normal * (glm::dot(corners[0], normal) / area);

    // Outside the face, the nearest point is on an edge or corner, so the best edge replaces the
    // triangle and the points that don't carry it are dropped.
    Simplex best;
    glm::vec3 nearest(Never);
    for (int i = 0; i < 3; ++i) {
        Simplex side{{corners[i], corners[(i + 1) % 3]}, 2};
        const glm::vec3 point = side.ReduceLine();
        if (glm::dot(point, point) < glm::dot(nearest, nearest)) {
            nearest = point;
            best = side;
        }
    }
    *this = best;
    return nearest;
}

glm::vec3 Simplex::Reduce() {
    if (count == 1) return points[0];
    if (count == 2) return ReduceLine();
    if (count == 3) return ReduceTriangle();

    // Three corners of each face, then the corner opposite, which tells the inner side whatever
    // the winding.
    constexpr int faces[4][4] = {{0, 1, 2, 3}, {0, 1, 3, 2}, {0, 2, 3, 1}, {1, 2, 3, 0}};
    Simplex best;
    glm::vec3 nearest(Never);
    bool outside = false;
    for (const auto& [i, j, k, opposite] : faces) {
        const glm::vec3 a = points[i], normal = glm::cross(points[j] - a, points[k] - a);
        const float there = glm::dot(points[opposite] - a, normal), here = glm::dot(-a, normal);
        // When there is 0, the four points are flat and have no inner side, so the face is
        // examined anyway.
        if (there != 0 && here * there >= 0) continue;  // the origin is on the inner side of this face
        outside = true;
        Simplex face{{a, points[j], points[k]}, 3};
        const glm::vec3 point = face.ReduceTriangle();
        if (glm::dot(point, point) < glm::dot(nearest, nearest)) {
            nearest = point;
            best = face;
        }
    }
    // The origin is enclosed and all four points stay. Touch ends on this zero before it would add
    // a fifth.
    if (!outside) return glm::vec3(0);
    *this = best;
    return nearest;
}

Solid OfTriangle(const CollisionMesh& mesh, int number, const glm::mat4& toWorld) {
    Solid solid{.points = {}, .count = 3, .radius = 0};
    const auto corners = mesh.Triangle(number);
    for (int i = 0; i < 3; ++i) solid.points[i] = glm::vec3(toWorld * glm::vec4(corners[i], 1));
    return solid;
}

// The absolute matrix columns add up how far each half side reaches along the world axes, so the
// result encloses the turned box but may be looser than needed. Half sides (2, 1, 1) turned by 90
// degrees around z give (1, 2, 1).
Bounds Transform(const Bounds& bounds, const glm::mat4& matrix) {
    const glm::vec3 center = matrix * glm::vec4(bounds.Center(), 1), half = bounds.Size() * 0.5f;
    glm::vec3 reach(0);
    for (int axis = 0; axis < 3; ++axis) reach += glm::abs(glm::vec3(matrix[axis])) * half[axis];
    return {center - reach, center + reach};
}

Bounds BoundsOf(const Solid& solid) {
    Bounds bounds;
    for (int i = 0; i < solid.count; ++i) bounds.Add(solid.points[i]);
    return {bounds.low - solid.radius, bounds.high + solid.radius};
}
}  // namespace

// Needs at least one point. The rounding is left out here, because Touch accounts for both radii
// in its reach.
glm::vec3 Solid::Farthest(const glm::vec3& direction) const {
    int best = 0;
    float most = glm::dot(points[0], direction);
    for (int i = 1; i < count; ++i)
        if (const float reach = glm::dot(points[i], direction); reach > most) {
            most = reach;
            best = i;
        }
    return points[best];
}

// Two balls of radius 1 whose centers are 3 apart have reach 2 and squared 9; next is the same
// difference, so gap is 9 and 81 > 4 * 9 parts them. At 1.5 apart, 2.25 <= 4 answers true at once.
bool Touch(const Solid& a, const Solid& b) {
    // Walks through the differences between points of the two towards the origin: they touch when it gets within their
    // roundings.
    const float reach = a.radius + b.radius;
    constexpr int patience = 32;
    constexpr float precision = 1e-5f;
    Simplex simplex{{a.points[0] - b.points[0]}, 1};
    glm::vec3 nearest = simplex.points[0];
    for (int i = 0; i < patience; ++i) {
        const float squared = glm::dot(nearest, nearest);
        // Without roundings reach is 0, which floats would rarely meet exactly, hence the small
        // precision.
        if (squared <= reach * reach || squared < precision * precision) return true;
        const glm::vec3 next = a.Farthest(-nearest) - b.Farthest(nearest);
        const float gap = glm::dot(next, nearest);
        // gap divided by the length of nearest is how far away the plane lies; both sides are
        // squared to save the root. Squaring loses the sign, so gap > 0 is asked first.
        if (gap > 0 && gap * gap > reach * reach * squared) return false;  // a plane parts them
        if (squared - gap <= precision * squared) return false;            // no point is nearer
        // There is room for a fourth point: Reduce leaves at most three unless the origin is
        // enclosed.
        simplex.points[simplex.count++] = next;
        nearest = simplex.Reduce();
    }
    return glm::dot(nearest, nearest) <= reach * reach;
}

// Keeps a pointer, so the mesh must outlive the shape. toWorld must be invertible, since questions
// are carried into mesh space by toMesh.
Shape Shape::OfMesh(const CollisionMesh& mesh, const glm::mat4& toWorld) {
    Shape shape;
    shape.kind = Kind::Mesh;
    shape.mesh = &mesh;
    shape.toWorld = toWorld;
    shape.toMesh = glm::inverse(toWorld);
    return shape;
}

Bounds Shape::Around() const {
    // A mesh with an inverted box answers default bounds instead of transforming it.
    if (kind == Kind::Mesh)
        return mesh->Around().high.x < mesh->Around().low.x ? Bounds{} : Transform(mesh->Around(), toWorld);
    return BoundsOf(AsSolid());
}

Solid Shape::AsSolid() const {
    Solid solid;
    solid.radius = radius;
    if (kind == Kind::Ball) {
        solid.points[solid.count++] = center;
    } else if (kind == Kind::Capsule) {
        const glm::vec3 up = rotation * glm::vec3(0, half.y, 0);
        solid.points[solid.count++] = center + up;
        solid.points[solid.count++] = center - up;
    } else {
        const glm::mat3 axes = glm::mat3_cast(rotation);
        // The three bits of corner choose the signs: 5 is binary 101, so +x, -y, +z.
        for (int corner = 0; corner < 8; ++corner)
            solid.points[solid.count++] = center + axes[0] * (corner & 1 ? half.x : -half.x) +
                                          axes[1] * (corner & 2 ? half.y : -half.y) +
                                          axes[2] * (corner & 4 ? half.z : -half.z);
    }
    return solid;
}

std::optional<Shape::Hit> Shape::Raycast(const Ray& ray, float length) const {
    std::optional<Hit> hit;
    if (kind == Kind::Mesh) {
        // The direction is not brought back to length 1: that way a distance along the ray means
        // the same in both spaces, and length needs no conversion.
        const glm::vec3 origin = toMesh * glm::vec4(ray.origin, 1), direction = glm::mat3(toMesh) * ray.direction;
        const int triangle = mesh->Raycast(origin, direction, length);
        if (triangle < 0) return {};
        const Solid corners = OfTriangle(*mesh, triangle, toWorld);
        const glm::vec3 inwards =
            glm::normalize(glm::cross(corners.points[1] - corners.points[0], corners.points[2] - corners.points[0]));
        // The cross product of the corners points to the inner side. The normal is chosen to face
        // the ray in both cases.
        const bool isInner = glm::dot(inwards, ray.direction) < 0;
        return Hit{length, isInner ? inwards : -inwards, isInner};
    }
    if (kind == Kind::Ball) {
        hit = MeetBall(ray, center, radius);
    } else {
        // The conjugate undoes a unit rotation. Turning and moving keep lengths, so just the
        // normal has to be turned back.
        const glm::quat back = glm::conjugate(rotation);
        const Ray own{back * (ray.origin - center), back * ray.direction};
        hit = kind == Kind::Box ? MeetBox(own, half) : MeetCapsule(own, half.y, radius);
        if (hit) hit->normal = rotation * hit->normal;
    }
    if (hit && hit->distance > length) return {};
    return hit;
}

glm::vec3 Shape::Closest(const glm::vec3& point) const {
    if (kind == Kind::Mesh) {
        // Measured in the world, since the mesh may be stretched. Boxes are compared in the mesh's own space, where no
        // way is longer than the greatest stretch makes it.
        float stretch = 0;
        // The sum of the squared columns of toMesh is an upper bound for how much a squared length
        // grows on the way into mesh space. At a world scale of 2 it is 0.75 where 0.25 would do,
        // so limit may admit too many triangles but excludes none that are nearer.
        for (int axis = 0; axis < 3; ++axis) stretch += glm::dot(glm::vec3(toMesh[axis]), glm::vec3(toMesh[axis]));
        // Stays the answer if no triangle is visited.
        glm::vec3 best = point;
        float least = Never;
        mesh->Tree().Near(toMesh * glm::vec4(point, 1), Never, 1, [&](int number, float& limit) {
            const Solid triangle = OfTriangle(*mesh, number, toWorld);
            const glm::vec3 at = ClosestOnTriangle(point, {triangle.points[0], triangle.points[1], triangle.points[2]});
            const glm::vec3 way = at - point;
            // Written as a negation so that a distance that is not a number is turned away too.
            if (!(glm::dot(way, way) < least)) return;
            least = glm::dot(way, way);
            best = at;
            limit = least * stretch;
        });
        return best;
    }
    const glm::vec3 own = glm::conjugate(rotation) * (point - center);
    if (kind == Kind::Box) return center + rotation * glm::clamp(own, -half, half);
    const glm::vec3 core = kind == Kind::Capsule ? glm::vec3(0, glm::clamp(own.y, -half.y, half.y), 0) : glm::vec3(0);
    const float distance = glm::distance(own, core);
    // Besides answering points inside, this keeps the division below from meeting a distance of 0.
    if (distance <= radius) return point;
    return center + rotation * (core + (own - core) * (radius / distance));
}

// Against a mesh its triangles count, not the space they enclose: the solid's box finds candidates
// in mesh space, and Touch decides in the world. After the first success, further candidates skip
// that test.
bool Shape::Touches(const Solid& solid) const {
    if (kind != Kind::Mesh) return Touch(AsSolid(), solid);
    bool found = false;
    mesh->Tree().Inside(Transform(BoundsOf(solid), toMesh), 1,
                        [&](int number) { found = found || Touch(OfTriangle(*mesh, number, toWorld), solid); });
    return found;
}

// Brings each pairing down to the version for solids, swapping sides if just the other is a mesh.
// For two meshes, each triangle of this one near the other is asked about as a solid.
bool Shape::Touches(const Shape& other) const {
    if (other.kind != Kind::Mesh) return Touches(other.AsSolid());
    if (kind != Kind::Mesh) return other.Touches(AsSolid());
    bool found = false;
    mesh->Tree().Inside(Transform(other.Around(), toMesh), 1,
                        [&](int number) { found = found || other.Touches(OfTriangle(*mesh, number, toWorld)); });
    return found;
}
