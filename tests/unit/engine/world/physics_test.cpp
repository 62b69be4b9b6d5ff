/*
 * Checks rays, overlaps, triggers and contacts between solids, partly against worked-out values
 * and partly against a plain search through all colliders. The fixture makes colliders on named
 * objects and draws random places from a fixed seed, so a failure comes back on the next run.
 * Queries go through Physics, which filters by layer and by whether a collider is active. Trigger
 * tests run the world one fixed step at a time and read what a component on the gate has written
 * down. The last test leaves the world out and compares shapes directly.
 */
#include "engine/world/physics.h"

#include <random>

#include <gmock/gmock.h>

#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"

namespace {
using testing::ElementsAre;

class PhysicsTest : public testing::Test {
protected:
    // The scene object owns the component; the pointer returned is good until that object is
    // destroyed.
    template<class T> T* Make(const std::string& name, const glm::vec3& position, int layer = 0) {
        SceneObject* object = SceneObject::Create(name);
        object->SetPosition(position);
        object->SetLayer(layer);
        return object->Add<T>();
    }

    float Draw(float low, float high) { return std::uniform_real_distribution<float>(low, high)(m_random); }
    // The braces fix the order of the three draws, which keeps the places the same from run to
    // run. The points fill a cube, so corners lie farther out than `reach`.
    glm::vec3 DrawPoint(float reach) { return {Draw(-reach, reach), Draw(-reach, reach), Draw(-reach, reach)}; }

    // A bumpy square of ground, anticlockwise seen from above.
    static std::shared_ptr<CollisionMesh> Hills(int cells, float size) {
        std::vector<glm::vec3> vertices;
        std::vector<uint32_t> indices;
        for (int z = 0; z <= cells; ++z)
            for (int x = 0; x <= cells; ++x) {
                // Centred on the origin: with 6 cells and a size of 4, x runs from -2 to 2 over 7
                // vertices.
                const glm::vec2 at = (glm::vec2(x, z) / static_cast<float>(cells) - 0.5f) * size;
                vertices.emplace_back(at.x, std::sin(at.x) * std::cos(at.y) * 0.3f, at.y);
            }
        for (int z = 0; z < cells; ++z)
            for (int x = 0; x < cells; ++x) {
                // A row has one vertex more than it has cells. With 6 cells, the first square of
                // the second row has a = 7, b = 8, c = 14 and d = 15.
                const uint32_t a = z * (cells + 1) + x, b = a + 1, c = a + cells + 1, d = c + 1;
                indices.insert(indices.end(), {a, b, c, b, d, c});
            }
        return std::make_shared<CollisionMesh>(std::move(vertices), std::move(indices));
    }

    // Colliders of all kinds, turned and stretched, on layers 0 to 3.
    std::vector<Collider*> MakeMixedWorld(int count) {
        std::vector<Collider*> all;
        const auto hills = Hills(6, 4);
        for (int i = 0; i < count; ++i) {
            Collider* made = nullptr;
            const glm::vec3 place = DrawPoint(12);
            const int layer = i % 4;
            // Sevens come before threes, so 0 and 21 become hills and not balls. The layers go
            // round in fours, which spreads all kinds over all layers.
            if (i % 7 == 0) {
                auto* mesh = Make<MeshCollider>("Hills", place, layer);
                mesh->SetMesh(hills);
                made = mesh;
            } else if (i % 3 == 0) {
                made = Make<SphereCollider>("Ball", place, layer);
            } else if (i % 3 == 1) {
                made = Make<BoxCollider>("Box", place, layer);
            } else {
                made = Make<CapsuleCollider>("Capsule", place, layer);
            }
            // Four random numbers are a rotation only once they are brought to length 1.
            made->Owner()->SetRotation(glm::normalize(glm::quat(Draw(-1, 1), Draw(-1, 1), Draw(-1, 1), Draw(-1, 1))));
            made->Owner()->SetLocalScale({Draw(0.5f, 2), Draw(0.5f, 2), Draw(0.5f, 2)});
            all.push_back(made);
        }
        return all;
    }

private:
    std::mt19937 m_random{7};
};

// The plain search asks every collider in turn and serves as the measure for the index, which must
// agree on the nearest hit, the number of hits and what lies around a point.
TEST_F(PhysicsTest, TheIndexFindsWhatTryingEveryColliderFinds) {
    std::vector<Collider*> all = MakeMixedWorld(300);
    for (int round = 0; round < 3; ++round) {  // as made; after all have moved; after a part has gone
        int hits = 0;
        for (int i = 0; i < 400; ++i) {
            const Ray ray{DrawPoint(15), glm::normalize(DrawPoint(1))};
            // Even rays look at layers 0 and 2, and every third ray ends after 10 metres, so six
            // rays in a row cover all four combinations.
            const int layers = i % 2 ? Physics::AllLayers : 0b0101;
            const float length = i % 3 ? Physics::Unlimited : 10;
            Collider* expected = nullptr;
            float nearest = length;
            size_t onTheWay = 0;
            for (Collider* each : all) {
                if (!(layers & 1 << each->Owner()->Layer())) continue;
                // Counted over the full length, for `RaycastAll`. The next query is cut to the
                // nearest hit so far, so whatever still answers there is the new nearest.
                onTheWay += each->InWorld().Raycast(ray, length).has_value();
                if (const auto hit = each->InWorld().Raycast(ray, nearest)) {
                    expected = each;
                    nearest = hit->distance;
                }
            }
            const auto found = Physics::Raycast(ray, length, layers);
            ASSERT_EQ(found ? found->collider : nullptr, expected);
            if (found) EXPECT_FLOAT_EQ(found->distance, nearest);
            EXPECT_EQ(Physics::RaycastAll(ray, length, layers).size(), onTheWay);
            hits += found.has_value();

            std::vector<Collider*> around;
            for (Collider* each : all)
                if ((layers & 1 << each->Owner()->Layer()) &&
                    glm::distance(each->ClosestPoint(ray.origin), ray.origin) <= 3)
                    around.push_back(each);
            EXPECT_THAT(Physics::Overlap(ray.origin, 3, layers), testing::UnorderedElementsAreArray(around));
        }
        // If nearly all rays missed, the comparisons above would hold without proving much.
        EXPECT_GT(hits, 50);
        if (round == 0)
            for (Collider* each : all) each->Owner()->SetPosition(DrawPoint(12));
        if (round == 1) {
            for (size_t i = 0; i < 100; ++i) all[i]->Owner()->DestroyNow();
            // The destroyed colliders have to leave the list as well, or the next round would
            // follow dangling pointers.
            all.erase(all.begin(), all.begin() + 100);
        }
        // Brings the index up to date with what has been moved or destroyed before the next round
        // asks it.
        Physics::Refresh();
    }
}

TEST_F(PhysicsTest, AHitTellsWhereAndOnWhat) {
    struct Case {
        const char* what;
        Ray ray;
        // Empty where no hit is expected; the normal is then left unread.
        std::optional<glm::vec3> point;
        glm::vec3 normal{0};
    };
    Make<BoxCollider>("Box", {0, 0, 0})->SetSize({2, 2, 2});
    Make<SphereCollider>("Ball", {10, 0, 0})->SetRadius(1);
    auto* capsule = Make<CapsuleCollider>("Capsule", {20, 0, 0});
    capsule->SetRadius(1);
    // The height includes the caps: 4 with a radius of 1 leaves a straight part from y = -1 to 1
    // and puts the top at 2.
    capsule->SetHeight(4);
    const glm::vec3 down(0, -1, 0), forward(0, 0, 1);
    // A ray that starts inside a solid doesn't hit it, not even on the way out. One that runs
    // exactly along the side of the box, at x = 1, does count, and it hits the front face. At 1.01
    // above its centre the ball is missed by a hundredth.
    const Case cases[] = {
        {"the top of a box", {{0.5f, 5, 0}, down}, glm::vec3(0.5f, 1, 0), -down},
        {"along a side of a box", {{1, 0, -5}, forward}, glm::vec3(1, 0, -1), -forward},
        {"from inside a box", {{0, 0, 0}, down}, {}},
        {"away from a box", {{0, 5, 0}, -down}, {}},
        {"a ball", {{10, 0, -5}, forward}, glm::vec3(10, 0, -1), -forward},
        {"past a ball", {{10, 1.01f, -5}, forward}, {}},
        {"the side of a capsule", {{20, 0.9f, -5}, forward}, glm::vec3(20, 0.9f, -1), -forward},
        {"the top of a capsule", {{20, 5, 0}, down}, glm::vec3(20, 2, 0), -down},
        {"from inside a capsule's cap", {{20, 1.5f, 0}, down}, {}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        const auto hit = Physics::Raycast(each.ray);
        ASSERT_EQ(hit.has_value(), each.point.has_value());
        // The assertion has made sure that both are empty or neither is, so the expected point can
        // be read below.
        if (!hit) continue;
        EXPECT_LT(glm::distance(hit->point, *each.point), 1e-4f);
        EXPECT_LT(glm::distance(hit->normal, each.normal), 1e-4f);
    }
}

TEST_F(PhysicsTest, MeshesTellTheTriangleAndAreHitFromBothSides) {
    auto* ground = Make<MeshCollider>("Ground", {0, 0, 0});
    ground->SetMesh(std::make_shared<CollisionMesh>(
        std::vector<glm::vec3>{{0, 0, 0}, {1, 0, 0}, {0, 0, 1}, {1, 0, 1}},
        std::vector<uint32_t>{0, 1, 2, 1, 3, 2, 0, 1, 9}));  // the last one names a corner that isn't there
    // The square is one metre wide and reaches 1.8 only through this scale. There the ray meets
    // the second triangle, while the one from below at 0.2 meets the first. Both must survive the
    // faulty third.
    ground->Owner()->SetLocalScale({2, 1, 2});
    Physics::Refresh();
    const auto above = Physics::Raycast({{1.8f, 3, 1.8f}, {0, -1, 0}});
    ASSERT_TRUE(above);
    EXPECT_FALSE(above->isInner);
    EXPECT_FLOAT_EQ(above->distance, 3);
    EXPECT_GT(above->normal.y, 0.99f);
    const auto below = Physics::Raycast({{0.2f, -3, 0.2f}, {0, 1, 0}});
    ASSERT_TRUE(below);
    EXPECT_TRUE(below->isInner);
    // The normal is turned towards the side the ray comes from, and `isInner` tells that it was
    // the back.
    EXPECT_LT(below->normal.y, -0.99f);

    ground->SetMesh(nullptr);
    EXPECT_FALSE(Physics::Raycast({{0.2f, 3, 0.2f}, {0, -1, 0}}));
}

TEST_F(PhysicsTest, AModelIsHitWhereItIsSeen) {
    const auto shown = std::make_shared<Mesh>();
    for (const glm::vec3 corner : {glm::vec3(0, 0, 0), glm::vec3(1, 0, 0), glm::vec3(0, 0, 1)})
        shown->vertices.push_back({.position = corner});
    shown->indices = {0, 1, 2};
    SceneObject* tree = SceneObject::Create("Tree");
    tree->SetPosition({10, 0, 0});
    SceneObject* crown = SceneObject::Create("Crown", tree);
    crown->SetLocalPosition({0, 4, 0});
    crown->Add<MeshRenderer>()->SetMesh(shown);
    // No mesh is set on this collider, so it takes what is shown beneath its object. The crown is
    // a child 4 metres up, yet the hit names the collider on the tree.
    auto* collider = tree->Add<MeshCollider>();
    const auto hit = Physics::Raycast({{10.2f, 9, 0.2f}, {0, -1, 0}});
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, collider);
    EXPECT_FLOAT_EQ(hit->point.y, 4);
}

TEST_F(PhysicsTest, OnlyActiveCollidersOfTheDefaultLayersAreFound) {
    auto* near = Make<SphereCollider>("Near", {0, 0, 5}, 10);
    auto* far = Make<SphereCollider>("Far", {0, 0, 9}, 3);
    const Ray ray{{0, 0, 0}, {0, 0, 1}};
    EXPECT_EQ(Physics::Raycast(ray)->collider, near);
    // Leaves out layer 10, so the ray passes the nearer ball. Layers given with a query take the
    // place of the default, as the line after next shows.
    Physics::SetDefaultLayers(~(1 << 10));
    EXPECT_EQ(Physics::Raycast(ray)->collider, far);
    EXPECT_EQ(Physics::Raycast(ray, Physics::Unlimited, 1 << 10)->collider, near);
    far->SetEnabled(false);
    EXPECT_FALSE(Physics::Raycast(ray));
    far->SetEnabled(true);
    // `Closest` keeps to the default layers too: the ball at 5 metres is passed over for the one
    // at 9.
    EXPECT_EQ(Physics::Closest({0, 0, 0}, 20), far);
    far->Owner()->SetActive(false);
    EXPECT_EQ(Physics::Closest({0, 0, 0}, 20), nullptr);
}

// Writes down who comes and goes.
class Gatekeeper : public Component {
public:
    void OnTriggerEnter(Component* collider) override { Note("+", collider); }
    void OnTriggerLeave(Component* collider) override { Note("-", collider); }
    // Hands out the notes and empties the list, so a step shows only what happened since the last
    // reading.
    std::vector<std::string> Notes() { return std::exchange(m_notes, {}); }
    FIELDS()

private:
    void Note(const char* what, Component* collider) { m_notes.push_back(what + collider->Owner()->Name()); }
    std::vector<std::string> m_notes;
};

class TriggerTest : public PhysicsTest {
protected:
    TriggerTest() {
        // The gate reaches 2 metres from the origin each way and is on layer 1, which the layer
        // rules below refer to.
        auto* gate = Make<BoxCollider>("Gate", {0, 0, 0}, 1);
        gate->SetSize({4, 4, 4});
        gate->SetTrigger(true);
        keeper = gate->Owner()->Add<Gatekeeper>();
    }
    ~TriggerTest() override {
        // Rules between layers are static and would carry over into the next test. These four
        // layers include the ones changed here.
        for (int a = 0; a < 4; ++a)
            for (int b = 0; b < 4; ++b) Physics::SetTriggering(a, b, true);
    }
    std::vector<std::string> Step() {
        // Slightly longer than a fixed step, so that rounding can't leave the frame just short of
        // one.
        World::Frame(Time::FixedStep * 1.01);
        return keeper->Notes();
    }
    Gatekeeper* keeper;
};

TEST_F(TriggerTest, TellsOnceWhoEntersAndLeaves) {
    SceneObject* whale = Make<SphereCollider>("Whale", {9, 0, 0})->Owner();
    SceneObject* bird = Make<CapsuleCollider>("Bird", {-9, 0, 0})->Owner();
    EXPECT_THAT(Step(), ElementsAre());
    whale->SetPosition({2.4f, 0, 0});  // its side is inside
    EXPECT_THAT(Step(), ElementsAre("+Whale"));
    // Nothing has moved, and staying inside isn't told again.
    EXPECT_THAT(Step(), ElementsAre());
    whale->SetPosition({9, 0, 0});
    bird->SetPosition({0, 0, 0});
    // Within one step, those who leave are told before those who enter.
    EXPECT_THAT(Step(), ElementsAre("-Whale", "+Bird"));
    bird->SetActive(false);
    EXPECT_THAT(Step(), ElementsAre("-Bird"));
    bird->SetActive(true);
    EXPECT_THAT(Step(), ElementsAre("+Bird"));
    bird->DestroyNow();
    // A destroyed collider goes without a note, unlike one that was merely made inactive.
    EXPECT_THAT(Step(), ElementsAre());
}

TEST_F(TriggerTest, KeepsToTheRulesOfItsLayers) {
    Physics::NeverTriggers(2);
    SceneObject* ghost = Make<SphereCollider>("Ghost", {0, 0, 0}, 2)->Owner();
    EXPECT_THAT(Step(), ElementsAre());
    ghost->SetLayer(3);
    EXPECT_THAT(Step(), ElementsAre("+Ghost"));
    Physics::SetTriggering(3, 1, false);
    // The ghost hasn't moved. Forbidding the pair of layers is enough to make it leave.
    EXPECT_THAT(Step(), ElementsAre("-Ghost"));
}

TEST_F(PhysicsTest, SolidsOfAllKindsTouchWhereTheyDo) {
    struct Case {
        const char* what;
        Shape a, b;
        bool touch;
    };
    // `half` is measured from the centre to a face, so `one` makes a box 2 metres wide. The turn
    // is in degrees about the upright axis.
    const auto box = [](glm::vec3 center, glm::vec3 half, float turn = 0) {
        Shape shape;
        shape.kind = Shape::Kind::Box;
        shape.center = center;
        shape.half = half;
        shape.rotation = glm::angleAxis(glm::radians(turn), glm::vec3(0, 1, 0));
        return shape;
    };
    // Here `half` is half the straight part without the caps, so the capsule reaches `half` +
    // `radius` from its centre.
    const auto capsule = [](glm::vec3 center, float half, float radius) {
        Shape shape;
        shape.kind = Shape::Kind::Capsule;
        shape.center = center;
        shape.half.y = half;
        shape.radius = radius;
        return shape;
    };
    const auto hills = Hills(10, 10);
    const Shape mesh = Shape::OfMesh(*hills, glm::mat4(1));
    const glm::vec3 one(1);
    // A box turned by 45 degrees reaches 1.41 instead of 1, so it touches its neighbour up to a
    // distance of 2.41: at 2.3 but not at 2.5. The two turned boxes overlap along x and along z,
    // but face each other across the diagonal, 2.97 apart where 2 would touch. The first two
    // capsules share the height y = 1, which leaves 0.99 between their axes against radii that add
    // up to 1. The hills are at 0 in the middle and rise to 0.3 at most; the capsules end at -0.1
    // and 0.9.
    const Case cases[] = {
        {"boxes side by side", box({0, 0, 0}, one), box({2.01f, 0, 0}, one), false},
        {"the same, closer", box({0, 0, 0}, one), box({1.99f, 0, 0}, one), true},
        {"a turned box reaches farther", box({0, 0, 0}, one), box({2.3f, 0, 0}, one, 45), true},
        {"but not that far", box({0, 0, 0}, one), box({2.5f, 0, 0}, one, 45), false},
        {"a box inside another", box({0, 0, 0}, one * 5.0f), box({1, 1, 1}, one * 0.1f), true},
        {"corners that miss each other", box({0, 0, 0}, one, 45), box({2.1f, 0, 2.1f}, one, 45), false},
        {"a capsule over a box", capsule({0, 3.1f, 0}, 1, 1), box({0, 0, 0}, one), false},
        {"a capsule on a box", capsule({0, 2.9f, 0}, 1, 1), box({0, 0, 0}, one), true},
        {"two capsules", capsule({0, 0, 0}, 1, 0.5f), capsule({0.99f, 2, 0}, 1, 0.5f), true},
        {"two capsules apart", capsule({0, 0, 0}, 1, 0.5f), capsule({1.01f, 1, 0}, 1, 0.5f), false},
        {"a capsule in the hills", capsule({0, 1, 0}, 0.5f, 0.6f), mesh, true},
        {"a capsule over them", capsule({0, 2, 0}, 0.5f, 0.6f), mesh, false},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(each.a.Touches(each.b), each.touch) << each.what;
        // A pair of different kinds must give the same answer whichever of the two is asked.
        EXPECT_EQ(each.b.Touches(each.a), each.touch) << each.what << ", the other way round";
    }
}
}  // namespace
