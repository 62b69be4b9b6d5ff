#include <benchmark/benchmark.h>

#include "actors/character_manager.h"
#include "actors/character_ui.h"
#include "actors/head_look_controller.h"
#include "actors/heart.h"
#include "bubbles/pin_board.h"
#include "engine/clip_player.h"
#include "engine/interface/world_anchor.h"
#include "engine/picture/camera.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"
#include "player/character_data.h"
#include "player/child_container.h"
#include "rich_player.h"

// What everybody on the island costs: sixty residents and twenty helpers with what they choose and do, their ways and
// their clips; and the same with twenty children, and a heart over each of these eighty heads. Limits: 1 ms a frame,
// and 5 ms for one in which all of them choose at once.

namespace {
constexpr float FrameTime = 1 / 30.0f;

class Island {
public:
    explicit Island(int children = 0) : m_player(children) {
        World::Reset();
        Time::UseVirtualClock();
        Scenes::Load("Main");
        for (int i = 0; i < 300; ++i) World::Frame(FrameTime);
        m_heads = Scenes::Active().FindAll<HeadLookController>(true);
    }
    ~Island() { World::Reset(); }

    void Frame() {
        Time::Advance(FrameTime);
        Everybody().OnUpdate(FrameTime);
        ClipPlayer::AdvanceAll(FrameTime);
        for (HeadLookController* head : m_heads) head->OnLateFrame();
    }
    static CharacterManager& Everybody() { return CharacterManager::Instance(); }

private:
    const RichPlayer m_player;
    std::vector<HeadLookController*> m_heads;
};

void Inhabitants(benchmark::State& state) {
    Island island;
    for (auto _ : state) island.Frame();
    state.counters["people"] = static_cast<double>(Island::Everybody().m_cached.size());
}
BENCHMARK(Inhabitants)->Unit(benchmark::kMillisecond);

// All of them have had the heart for a while, and nobody takes it.
std::vector<CharacterUI*> KeepHearts() {
    const std::vector<CharacterUI*> hearts = Scenes::Active().FindAll<CharacterUI>(true);
    for (CharacterUI* each : hearts) {
        each->Owner()->SetActive(true);
        auto keep = [](auto* who) {
            if (who) who->m_productionCycle = 0, who->m_productionAutoAcquire = 1e9f;
        };
        keep(each->m_characterData);
        keep(each->m_childData);
        each->OnUpdate(FrameTime);
    }
    return hearts;
}

void InhabitantsWithHearts(benchmark::State& state) {
    Island island(20);
    const std::vector<CharacterUI*> hearts = KeepHearts();
    for (auto _ : state) {
        island.Frame();
        for (CharacterUI* each : hearts) each->OnUpdate(FrameTime);
        WorldAnchor::PlaceAll();
    }
    state.counters["hearts"] = static_cast<double>(hearts.size());
}
BENCHMARK(InhabitantsWithHearts)->Unit(benchmark::kMillisecond);

// Hearts gather, and all bubbles make room for each other: from the first view, and from so near that none gather.
void BubblesFindTheirPlaces(benchmark::State& state) {
    const Island island(20);
    KeepHearts();
    SceneObject& eye = *Camera::Main()->Owner();
    if (state.range(0)) eye.SetPosition(eye.Position() + eye.Forward() * static_cast<float>(state.range(0)));
    auto* board = Scenes::FindFirst<PinBoard>();
    for (auto _ : state) {
        Heart::GatherAll();
        board->OnLateFrame();
    }
    state.counters["pins"] = static_cast<double>(Pin::All().size());
}
BENCHMARK(BubblesFindTheirPlaces)->ArgName("nearer")->Arg(0)->Arg(70)->Unit(benchmark::kMicrosecond);

void InhabitantsChooseAtOnce(benchmark::State& state) {
    Island island;
    for (auto _ : state) {
        state.PauseTiming();
        for (int i = 0; i < 30; ++i) island.Frame();
        for (const auto& [key, model] : Island::Everybody().m_cached) model->AI()->ResetDoingNow(true);
        state.ResumeTiming();
        island.Frame();
    }
}
BENCHMARK(InhabitantsChooseAtOnce)->Unit(benchmark::kMillisecond);
}  // namespace
