/*
 * Measures what a frame costs for tweens, blended clips and walking residents, with a plain loop
 * to compare the tweens to. Each benchmark builds its objects in a fresh world before the timed
 * loop, which then advances time by a thirtieth of a second a round. World and tweens are shared
 * by the whole program, so they are reset between benchmarks.
 */
#include <benchmark/benchmark.h>

#include "actors/character_anim.h"
#include "actors/character_model.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/tween.h"
#include "engine/world.h"

namespace {
constexpr float FrameTime = 1.0f / 30;

std::vector<SceneObject*> MakeObjects(int64_t count) {
    World::Reset();
    Tweens::Reset();
    std::vector<SceneObject*> objects;
    for (int64_t i = 0; i < count; ++i) objects.push_back(SceneObject::Create("Object"));
    return objects;
}

// One frame of so many moving objects, and the same moves in a plain loop.
void TweensMove(benchmark::State& state) {
    // The duration of a billion seconds keeps every tween running through all rounds, so each
    // round moves the full number of objects.
    for (SceneObject* object : MakeObjects(state.range(0))) Tweens::Move(object, {1, 2, 3}, 1e9f);
    for (auto _ : state) Tweens::Advance(FrameTime, FrameTime);
    state.SetItemsProcessed(state.iterations() * state.range(0));
    // Otherwise these endless tweens would remain after the benchmark, with nothing left to
    // measure them.
    Tweens::Reset();
}
BENCHMARK(TweensMove)->Arg(1000)->Arg(10000);

void TweensMovePlainLoop(benchmark::State& state) {
    const std::vector<SceneObject*> objects = MakeObjects(state.range(0));
    float time = 0;
    for (auto _ : state) {
        time += FrameTime;
        for (SceneObject* object : objects)
            object->SetLocalPosition(glm::vec3(1, 2, 3) * Eased(Ease::OutQuad, time / 1e9f));
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(TweensMovePlainLoop)->Arg(1000)->Arg(10000);

void TweensStartAndEnd(benchmark::State& state) {
    SceneObject* object = MakeObjects(1).front();
    for (auto _ : state) {
        // Half a frame is short enough that the one Advance below carries each move past its end,
        // so a round covers both the start and the finish.
        for (int i = 0; i < 1000; ++i) Tweens::Move(object, {1, 2, 3}, FrameTime / 2);
        Tweens::Advance(FrameTime, FrameTime);
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(TweensStartAndEnd);

// Walkers with 20 joints that turn, in the middle of a cross-fade.
void ClipsPoseWalkers(benchmark::State& state) {
    for (SceneObject* walker : MakeObjects(state.range(0))) {
        auto* player = walker->Add<ClipPlayer>();
        for (const char* name : {"Walk", "Idle"}) {
            Clip clip{.name = name, .length = 1, .wrap = Wrap::Loop};
            for (int joint = 0; joint < 20; ++joint) {
                const std::string joints = "Joint" + std::to_string(joint);
                // The first clip creates the joints and the second finds them again, so both turn
                // the same 20 and have something to blend.
                if (!walker->Find(joints)) SceneObject::Create(joints, walker);
                ClipTrack track{.target = joints, .property = "rotation", .width = 4};
                // Keys 0 to 30 make 31 times with four numbers each, 124 values a track. The last
                // key lies at second 1, exactly the length of the clip, with a turn of 3 radians.
                for (int key = 0; key <= 30; ++key) {
                    const glm::quat turn = glm::angleAxis(static_cast<float>(key) * 0.1f, glm::vec3(0, 1, 0));
                    track.times.push_back(static_cast<float>(key) / 30);
                    track.values.insert(track.values.end(), {turn.x, turn.y, turn.z, turn.w});
                }
                clip.tracks.push_back(std::move(track));
            }
            player->Add(std::move(clip));
        }
        player->Play("Walk");
        // A fade this long never finishes in the benchmark, so both clips have to be sampled and
        // mixed in every round.
        player->CrossFade("Idle", 1e9f);
    }
    for (auto _ : state) ClipPlayer::AdvanceAll(FrameTime);
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(ClipsPoseWalkers)->Arg(60);

// Residents with their sprouts, as the island has them, on their way and looking at something.
void ResidentsWalk(benchmark::State& state) {
    World::Reset();
    std::vector<Ref<CharacterAnim>> folk;
    for (int64_t i = 0; i < state.range(0); ++i) {
        folk.emplace_back(CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>()->m_animation);
        folk.back()->Play(CharacterAnimationState::Walk, false, true);
    }
    for (auto _ : state) {
        ClipPlayer::AdvanceAll(FrameTime);
        // The clips are advanced first, so that each resident's own step works on the pose of this
        // frame.
        for (const Ref<CharacterAnim>& one : folk) one->Process(FrameTime);
    }
    World::Reset();
}
BENCHMARK(ResidentsWalk)->Arg(60)->Unit(benchmark::kMicrosecond);
}  // namespace
