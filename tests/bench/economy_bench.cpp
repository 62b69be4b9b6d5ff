// The modifiers of a rich player, which the world may ask to have made anew at every tick.
#include <benchmark/benchmark.h>

#include "common/tables/aquarium_rows.h"
#include "player/buff_container.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "rich_player.h"

namespace {
void BuildCapability(benchmark::State& state) {
    const RichPlayer player;
    UserData::AppliedMysticability = true;
    for (const DSBuff& buff : TableDataManager::TableOf<DSBuff>())
        UserData::UserBuff->Add(BuffData::Create(buff.Key(), DateTime::Max()));
    for (auto _ : state) UserData::BuildCapability();
    int32_t modifiers = 0;
    for (const CapabilityData& capability : UserData::UserCapability->GetAll())
        for (const auto& [value, times] : capability.m_fomulaValue) modifiers += times;
    state.counters["modifiers"] = modifiers;
}
BENCHMARK(BuildCapability)->Unit(benchmark::kMicrosecond);
}  // namespace
