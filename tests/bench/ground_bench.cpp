// Rays, overlaps, moving colliders and ways over the ground, in a world as large as the game's: 5,000 colliders.
#include <random>

#include <benchmark/benchmark.h>

#include "engine/scene_object.h"
#include "engine/world.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"
#include "engine/world/navigation.h"
#include "engine/world/physics.h"

namespace {
constexpr int ColliderCount = 5000;
constexpr float Reach = 50;

struct CrowdedWorld {
    CrowdedWorld() {
        World::Reset();
        for (int i = 0; i < ColliderCount; ++i) {
            SceneObject* object = SceneObject::Create("Thing");
            // Draw gives -50 to 50, so heights run from -50 * 0.1 + 5 = 0 to 50 * 0.1 + 5 = 10.
            object->SetPosition({Draw(), Draw() * 0.1f + 5, Draw()});
            // Six layers over three shapes tie the two together: spheres are in layers 0 and 3,
            // boxes in 1 and 4, capsules in 2 and 5.
            object->SetLayer(i % 6);
            if (i % 3 == 0)
                object->Add<SphereCollider>();
            else if (i % 3 == 1)
                object->Add<BoxCollider>();
            else
                object->Add<CapsuleCollider>();
            objects.push_back(object);
        }
        // Takes in the new colliders here, so that the first timed question doesn't pay for them.
        Physics::Refresh();
    }
    ~CrowdedWorld() { World::Reset(); }
    float Draw() { return std::uniform_real_distribution<float>(-Reach, Reach)(random); }

    // The fixed seed gives the same world in each run. Benchmarks go on drawing from this
    // generator after the constructor is done with it.
    std::mt19937 random{3};
    std::vector<SceneObject*> objects;
};

void Raycast(benchmark::State& state) {
    CrowdedWorld world;
    // Drawn ahead, so that neither random numbers nor normalizing are timed. The rays start at
    // height 30, above all the centres, and lean by at most 50 * 0.3 = 15 to a side for 30 down.
    std::vector<Ray> rays;
    for (int i = 0; i < 1024; ++i)
        rays.push_back({{world.Draw(), 30, world.Draw()},
                        glm::normalize(glm::vec3(world.Draw() * 0.3f, -30, world.Draw() * 0.3f))});
    size_t next = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(
            Physics::Raycast(rays[++next % rays.size()], Physics::Unlimited, static_cast<int>(state.range(0))));
}
// The argument is a mask with one bit for each layer: 0x3f takes all six, 0x4 just layer 2, which
// holds 833 of the 5000 colliders, all of them capsules.
BENCHMARK(Raycast)->ArgName("layers")->Arg(0x3f)->Arg(0x4);

void Overlap(benchmark::State& state) {
    CrowdedWorld world;
    std::array<Collider*, 100> found;
    for (auto _ : state) benchmark::DoNotOptimize(Physics::Overlap({world.Draw(), 5, world.Draw()}, 1.5f, found));
}
BENCHMARK(Overlap);

// A part of the colliders moves a little between two questions.
void MoveColliders(benchmark::State& state) {
    CrowdedWorld world;
    for (auto _ : state) {
        state.PauseTiming();
        // The argument mustn't exceed ColliderCount, since objects is indexed without a check.
        // With 0 nothing moves, and Refresh alone remains.
        for (int64_t i = 0; i < state.range(0); ++i)
            world.objects[i]->SetPosition(world.objects[i]->Position() + glm::vec3(0.05f, 0, 0));
        state.ResumeTiming();
        Physics::Refresh();
    }
}
BENCHMARK(MoveColliders)->ArgName("moved")->Arg(0)->Arg(100)->Arg(ColliderCount)->Unit(benchmark::kMicrosecond);

// What colliders that were there once still cost each frame: it should be nothing.
void FramesAfterColliders(benchmark::State& state) {
    {
        // The block ends this world before the loop, and its destructor resets the World, so the
        // frames below run after the colliders are gone.
        CrowdedWorld world;
    }
    for (auto _ : state) World::Frame(1 / 30.0);
}
BENCHMARK(FramesAfterColliders);

// An island of 100 by 100 metres and 20,000 triangles, with rocks on it.
struct Island {
    Island() {
        World::Reset();
        constexpr int cells = 100;
        std::vector<glm::vec3> vertices;
        std::vector<uint32_t> indices;
        for (int z = 0; z <= cells; ++z)
            for (int x = 0; x <= cells; ++x)
                vertices.emplace_back(x - Reach, std::sin(x * 0.3f) * std::cos(z * 0.3f) * 0.6f, z - Reach);
        for (uint32_t z = 0; z < cells; ++z)
            for (uint32_t x = 0; x < cells; ++x) {
                // The corners of one cell, in rows of 101 vertices: for z = 1 and x = 2, a is 103,
                // b 104, c 204 and d 205. The two triangles share the edge from b to c and run
                // round the same way.
                const uint32_t a = z * (cells + 1) + x, b = a + 1, c = a + cells + 1, d = c + 1;
                indices.insert(indices.end(), {a, b, c, b, d, c});
            }
        SceneObject* ground = SceneObject::Create("Ground");
        ground->SetLayer(3);
        ground->Add<MeshCollider>()->SetMesh(std::make_shared<CollisionMesh>(std::move(vertices), std::move(indices)));
        for (int i = 0; i < 120; ++i) AddRock();
        mesh = SceneObject::Create("Mesh")->Add<NavigationMesh>();
        // Masks again: bit 3 is the ground's layer, bit 5 that of the rocks, so they must change
        // together with the SetLayer calls.
        mesh->SetLayers(1 << 3, 1 << 5);
        mesh->Build();
    }
    ~Island() { World::Reset(); }
    // Leaves the navigation mesh as it is; whoever adds a rock calls Build afterwards.
    void AddRock() {
        SceneObject* rock = SceneObject::Create("Rock");
        rock->SetLayer(5);
        rock->SetPosition(Place());
        rock->Add<BoxCollider>()->SetSize({2, 3, 2});
    }
    // Keeps 5 metres away from the shore, which lies at 50. The height is 0, while the ground
    // waves between -0.6 and 0.6.
    glm::vec3 Place() {
        std::uniform_real_distribution<float> draw(-45, 45);
        return {draw(random), 0, draw(random)};
    }
    std::mt19937 random{1};
    NavigationMesh* mesh;
};

void BuildGround(benchmark::State& state) {
    Island island;
    for (auto _ : state) {
        // The new rock stays, so round n builds with 120 + n rocks; adding it is timed, too.
        if (state.range(0)) island.AddRock();
        benchmark::DoNotOptimize(island.mesh->Build());
    }
}
BENCHMARK(BuildGround)->ArgName("changed")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void NearestGround(benchmark::State& state) {
    Island island;
    for (auto _ : state) benchmark::DoNotOptimize(Navigation::Nearest(island.Place()));
}
BENCHMARK(NearestGround);

void FindPath(benchmark::State& state) {
    Island island;
    // One path serves all rounds, so it isn't constructed anew for each search.
    NavigationPath path;
    for (auto _ : state) benchmark::DoNotOptimize(Navigation::FindPath(island.Place(), island.Place(), path));
}
BENCHMARK(FindPath);
}  // namespace
