#include <benchmark/benchmark.h>

#include "rich_island.h"
#include "shop/ui_shop.h"
#include "ui/ui_manager.h"

// No frame in which the shop opens takes longer than 33 ms, also for the first time; nor one of its tabs, nor when it
// is redrawn after a purchase.
namespace {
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
