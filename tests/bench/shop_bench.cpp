#include <chrono>

#include <benchmark/benchmark.h>

#include "engine/interface/interface.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"
#include "rich_player.h"
#include "shop/ui_shop.h"
#include "ui/ui_manager.h"

// The shop opens within a frame of 33 ms, also for the first time; so does each of its tabs, and it is redrawn after a
// purchase.
namespace {
constexpr float FrameTime = 1 / 30.0f;

void Frame() {
    World::Frame(FrameTime);
    Interface::Refresh();
}

class RichIsland {
public:
    RichIsland() {
        World::Reset();
        Time::UseVirtualClock();
        Scenes::Load("Main");
        UIManager::Instance().ShowUI("UIHeader");
        for (int i = 0; i < 60; ++i) Frame();
    }
    ~RichIsland() { World::Reset(); }

private:
    const RichPlayer m_player;
};

template<class F> double MillisecondsOf(const F& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    Frame();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// Only the first time reads templates and pictures.
void OpenShop(benchmark::State& state) {
    const RichIsland island;
    state.counters["firstMs"] = MillisecondsOf([] { UIManager::Instance().ShowUI<UIShop>(); });
    for (const auto& [tab, name] : {std::pair(UIShop::DisplayType::GameMoney, "moonstonesMs"),
                                    {UIShop::DisplayType::Ticket, "ticketsMs"},
                                    {UIShop::DisplayType::RandomBox, "boxesMs"}})
        state.counters[name] = MillisecondsOf([&] { UIManager::Instance().GetUI<UIShop>()->SetDisplay(tab, 1); });
    for (auto _ : state) {
        state.PauseTiming();
        UIManager::Instance().Hide<UIShop>();
        for (int i = 0; i < 30; ++i) Frame();
        state.ResumeTiming();
        UIManager::Instance().ShowUI<UIShop>();
        Frame();
    }
}
BENCHMARK(OpenShop)->Iterations(50)->Unit(benchmark::kMillisecond);

void RefreshShop(benchmark::State& state) {
    const RichIsland island;
    UIManager::Instance().ShowUI<UIShop>()->SetDisplay(static_cast<UIShop::DisplayType>(state.range(0)), 1);
    for (int i = 0; i < 30; ++i) Frame();
    for (auto _ : state) {
        UIManager::Instance().Refresh<UIShop>();
        Frame();
    }
}
BENCHMARK(RefreshShop)->ArgName("tab")->DenseRange(0, 3)->Unit(benchmark::kMillisecond);
}  // namespace
