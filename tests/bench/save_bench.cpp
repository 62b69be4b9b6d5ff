#include <benchmark/benchmark.h>

#include "player/item_container.h"
#include "player/prop_data.h"
#include "player/whale_deco.h"
#include "rich_player.h"

namespace {
// What a player feels when the game writes their state: all of it, from records to the disk.
void SaveRichPlayer(benchmark::State& state) {
    const RichPlayer player;
    for (int i = 0; i < 100; ++i) UserData::UserWhaleDeco->m_datas.Add(i % 4, std::make_shared<PropData>());
    for (auto _ : state) {
        UserData::UserInventory->Increase(UserData::UserInventory->GoldID(), 1, false);
        UserData::Save();
        UserPrefs::Flush();
    }
    state.counters["bytes"] =
        static_cast<double>(std::filesystem::file_size(Files::Home() / "player" / UserData::Tag / "player.dat"));
}
BENCHMARK(SaveRichPlayer)->Unit(benchmark::kMillisecond);
}  // namespace
