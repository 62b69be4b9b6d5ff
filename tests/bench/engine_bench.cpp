/*
 * Times the engine's daily work: frames with many components, routines that run or wait, objects
 * that come and go, a scene left behind, a search by name, references and world poses. What a
 * benchmark needs is built ahead of its timed loop or with the clock paused, except where building
 * is itself the question. Apart from the plain baseline they share one World, so resets keep the
 * objects of one benchmark out of the next one's frames.
 */
#include <benchmark/benchmark.h>

#include "engine/picture/model.h"
#include "engine/picture/model_renderer.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/world.h"
#include "engine/world/agent.h"
#include "engine/world/collider.h"

// What the whole game leans on, beside plain loops over the same data.

namespace {
constexpr double FrameSeconds = 1 / 30.0;

// The baseline for Frames<Worker>: the same count raised by a virtual call, over as many objects,
// but without a World around them.
class Plain {
public:
    virtual ~Plain() = default;
    virtual void Update() { ++count; }
    int count = 0;
};
class Worker : public Component {
public:
    void OnFrame() override { ++count; }
    int count = 0;
};
// Has no OnFrame of its own, so Frames<Quiet> shows what components cost by merely being there.
class Quiet : public Component {
public:
    int count = 0;
};

void PlainUpdates(benchmark::State& state) {
    std::vector<std::unique_ptr<Plain>> all;
    for (int i = 0; i < 10'000; ++i) {
        all.push_back(std::make_unique<Plain>());
        benchmark::DoNotOptimize(new char[200]);  // spread as objects of a game are
    }
    for (auto _ : state)
        for (const auto& each : all) each->Update();
}
BENCHMARK(PlainUpdates)->Unit(benchmark::kMicrosecond);

template<class T> void Frames(benchmark::State& state) {
    World::Reset();
    for (int i = 0; i < 10'000; ++i) SceneObject::Create("worker")->Add<T>();
    for (auto _ : state) World::Frame(FrameSeconds);
    World::Reset();
}
BENCHMARK(Frames<Worker>)->Name("Frame/10000 updates")->Unit(benchmark::kMicrosecond);
BENCHMARK(Frames<Quiet>)->Name("Frame/10000 components without updates")->Unit(benchmark::kMicrosecond);

// 100,000 that are resumed should take less than a millisecond.
void Routines(benchmark::State& state, Routine (*routine)(int)) {
    World::Reset();
    Component* host = SceneObject::Create("host")->Add<Quiet>();
    // All routines hang on one component, so the number of objects plays no part in the result.
    for (int i = 0; i < 100'000; ++i) host->StartRoutine(routine(i));
    for (auto _ : state) World::Frame(FrameSeconds);
    World::Reset();
}
Routine EachFrame(int) {
    while (true) co_await NextFrame{};
}
Routine EachHundredthFrame(int number) {
    // The first wait spreads the routines over 100 frames: number 0 waits 1/30 s, number 99 waits
    // 100/30 s. Each then sleeps 100 frames at a time, so about 100,000 / 100 = 1000 wake in a
    // frame.
    co_await Seconds{static_cast<float>(number % 100 + 1) / 30};
    while (true) co_await Seconds{100 / 30.0f};
}
// An hour is 108,000 frames of 1/30 s, far beyond the first frames, so what is timed is the
// waiting.
Routine InAnHour(int) { co_await Seconds{3600}; }
BENCHMARK_CAPTURE(Routines, 100000 resumed, EachFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Routines, 100000 waiting of which 1000 wake, EachHundredthFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Routines, 100000 waiting, InAnHour)->Unit(benchmark::kMicrosecond);

void CreateAndDestroy(benchmark::State& state) {
    World::Reset();
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) {
            SceneObject* object = SceneObject::Create("object");
            object->Add<Worker>();
            SceneObject::Create("child", object)->Add<Quiet>();
            object->DestroyNow();
        }
        World::Frame(FrameSeconds);
    }
    // 100 rounds with a parent and a child each make 200 objects.
    state.SetItemsProcessed(state.iterations() * 200);
}
BENCHMARK(CreateAndDestroy)->Unit(benchmark::kMicrosecond);

// What walks about in a scene, with all that it signs on to.
class Walker : public Component {
public:
    void OnStart() override {
        StartRoutine(EachFrame(0));
        CallLater("think", 60, [this] { ++thoughts; });
    }
    void OnFrame() override {}
    int thoughts = 0;
};

// Three times as many should take three times as long, as far as the caches allow.
void LeaveScene(benchmark::State& state) {
    World::Reset();
    const Model* model = Resources::Load<Model>("Model/Resident");
    for (auto _ : state) {
        state.PauseTiming();
        for (int64_t i = 0; i < state.range(0); ++i) {
            SceneObject* walker = SceneObject::Create("walker");
            walker->Add<ModelRenderer>()->SetModel(model);
            walker->Add<CapsuleCollider>();
            walker->Add<Agent>();
            walker->Add<Walker>();
        }
        // Runs while the clock is paused, so that the walkers' start isn't counted as part of
        // leaving.
        World::Frame(FrameSeconds);
        state.ResumeTiming();
        // The replacement and the frame after it are timed together, so work that is put off until
        // the frame counts, too.
        Scenes::Replace("next");
        World::Frame(FrameSeconds);
    }
    World::Reset();
}
BENCHMARK(LeaveScene)->ArgName("walkers")->Arg(1000)->Arg(3000)->Arg(9000)->Unit(benchmark::kMillisecond);

void FindInDeepTree(benchmark::State& state) {
    World::Reset();
    SceneObject* const root = SceneObject::Create("root");
    // Ten chains of 100 hang below the root. The number runs on from chain to chain, so part1000
    // is the deepest object of the last one, which holds part901 to part1000.
    for (int i = 0, last = 0; i < 10; ++i) {
        SceneObject* object = root;
        for (int depth = 0; depth < 100; ++depth) object = SceneObject::Create("part" + std::to_string(++last), object);
    }
    for (auto _ : state) benchmark::DoNotOptimize(root->Find("part1000"));
    World::Reset();
}
BENCHMARK(FindInDeepTree)->Name("Find the last of 1000 by name")->Unit(benchmark::kMicrosecond);

void TestReference(benchmark::State& state) {
    Ref<SceneObject> object = SceneObject::Create("object");
    if (state.range(0) == 0) object->DestroyNow();
    for (auto _ : state) benchmark::DoNotOptimize(object.Get());
    World::Reset();
}
BENCHMARK(TestReference)->Name("Ref::Get absent, there")->Arg(0)->Arg(1);

void MoveAndReadPoses(benchmark::State& state) {
    World::Reset();
    SceneObject* const root = SceneObject::Create("root");
    std::vector<SceneObject*> all;
    // Makes 100 chains of ten: part 0 hangs on the root, 1 on 0, up to 9 on 8, and 10 on the root
    // again. As 0 % 10 is 0, back() isn't asked of the empty vector.
    for (int i = 0; i < 1000; ++i) all.push_back(SceneObject::Create("part", i % 10 ? all.back() : root));
    const bool moves = state.range(0) != 0;
    for (auto _ : state) {
        if (moves) root->SetLocalPosition({1, 2, 3});
        // The address is enough to keep the call from being optimized away, and no matrix is
        // copied for it.
        for (const SceneObject* each : all) benchmark::DoNotOptimize(&each->ToWorld());
    }
    World::Reset();
}
BENCHMARK(MoveAndReadPoses)->Name("1000 world poses still, moved")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
}  // namespace
