// The modifiers of a rich player, which the world may ask to have made anew at every tick.
#include <benchmark/benchmark.h>

#include "../empty_player.h"

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "engine/log.h"

namespace {
constexpr int32_t FacilityCount = 15, ResidentCount = 60, FacilityLevel = 200, SkillLevel = 20;

void MakeRichPlayer() {
    TableDataManager::Instance().Load();
    MakeEmptyPlayer();
    UserData::AppliedMysticability = true;

    UserData::UserInventory->Load(0, {});
    for (const DSItem& item : TableDataManager::TableOf<DSItem>()) UserData::UserInventory->Set(item.Key(), 1);
    for (int32_t i = 0; i < FacilityCount; ++i)
        UserData::UserFacilities->Add(TableDataManager::TableOf<DSFacilities>()[static_cast<size_t>(i)].Key(),
                                      FacilityLevel, 1, FacilityLevel, DateTime());
    const auto& kinds = TableDataManager::TableOf<DSCharacter>();
    for (size_t i = 0; i < ResidentCount; ++i)
        UserData::UserCharacter->Add(CharacterData::Create(std::to_string(i), kinds[i % kinds.size()].Key()));
    for (const DSNpc& npc : TableDataManager::TableOf<DSNpc>())
        UserData::UserNpc->Add(NpcData::Create(npc.Key(), 2, 2));
    for (const DSWhale_Status& status : TableDataManager::TableOf<DSWhale_Status>())
        UserData::UserWhaleStatus->Add(WhaleStatusData::Create(status.Key(), SkillLevel));
    for (const DSBuff& buff : TableDataManager::TableOf<DSBuff>())
        UserData::UserBuff->Add(BuffData::Create(buff.Key(), DateTime::Max()));
}

void BuildCapability(benchmark::State& state) {
    const Log::Capture quiet;
    MakeRichPlayer();
    for (auto _ : state) UserData::BuildCapability();
    int32_t modifiers = 0;
    for (const CapabilityData& capability : UserData::UserCapability->GetAll())
        for (const auto& [value, times] : capability.m_fomulaValue) modifiers += times;
    state.counters["modifiers"] = modifiers;
}
BENCHMARK(BuildCapability)->Unit(benchmark::kMicrosecond);
}  // namespace
