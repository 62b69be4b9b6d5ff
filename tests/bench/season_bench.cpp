#include <benchmark/benchmark.h>

#include "economy/quest_manager.h"
#include "events/ui_season_pass.h"
#include "rich_island.h"

// Neither the season's screen nor a quest that goes on while it is open takes longer than a frame of 33 ms.
namespace {
void OpenSeason(benchmark::State& state) {
    const RichIsland island;
    UISeasonPass::Sample();
    state.counters["firstMs"] = WorstMillisecondsOf([] { UIManager::Instance().ShowUI<UISeasonPass>(); });
    for (auto _ : state) {
        state.PauseTiming();
        UIManager::Instance().Hide<UISeasonPass>();
        for (int i = 0; i < 30; ++i) Frame();
        state.ResumeTiming();
        UIManager::Instance().ShowUI<UISeasonPass>();
        Frame();
    }
}
BENCHMARK(OpenSeason)->Iterations(50)->Unit(benchmark::kMillisecond);

void QuestGoesOnInSeason(benchmark::State& state) {
    const RichIsland island;
    UISeasonPass::Sample();
    UIManager::Instance().ShowUI<UISeasonPass>()->ShowQuestList();
    for (int i = 0; i < 30; ++i) Frame();
    for (auto _ : state) {
        QuestManager::Instance().Event(QuestData::QuestType::WhaleEmotion);
        Frame();
    }
}
BENCHMARK(QuestGoesOnInSeason)->Unit(benchmark::kMillisecond);
}  // namespace
