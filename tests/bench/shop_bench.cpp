#include <chrono>
#include <thread>

#include <benchmark/benchmark.h>

#include "engine/interface/interface.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"
#include "rich_player.h"
#include "shop/ui_shop.h"
#include "ui/ui_manager.h"

// No frame in which the shop opens takes longer than 33 ms, also for the first time; nor one of its tabs, nor when it
// is redrawn after a purchase.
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

// The longest frame of the half second that begins with it: large pictures come later.
template<class F> double WorstMillisecondsOf(const F& work) {
    using Clock = std::chrono::steady_clock;
    double worst = 0;
    for (int frame = 0; frame < 15; ++frame) {
        const Clock::time_point start = Clock::now();
        World::Frame(FrameTime);
        if (frame == 0) work();
        Interface::Refresh();
        const std::chrono::duration<double, std::milli> taken = Clock::now() - start;
        worst = std::max(worst, taken.count());
        std::this_thread::sleep_until(start + std::chrono::milliseconds(33));
    }
    return worst;
}

// Only the first time reads templates and pictures.
void OpenShop(benchmark::State& state) {
    const RichIsland island;
    state.counters["firstMs"] = WorstMillisecondsOf([] { UIManager::Instance().ShowUI<UIShop>(); });
    for (const auto& [tab, name] : {std::pair(UIShop::DisplayType::GameMoney, "moonstonesMs"),
                                    {UIShop::DisplayType::Ticket, "ticketsMs"},
                                    {UIShop::DisplayType::RandomBox, "boxesMs"}})
        state.counters[name] = WorstMillisecondsOf([&] { UIManager::Instance().GetUI<UIShop>()->SetDisplay(tab, 1); });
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
