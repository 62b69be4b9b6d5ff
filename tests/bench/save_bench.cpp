#include <filesystem>

#include <benchmark/benchmark.h>

#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/web_response.h"
#include "data/user_prefs.h"
#include "engine/files.h"
#include "engine/log.h"
#include "player/item_container.h"
#include "player/prop_data.h"
#include "player/user_data.h"
#include "player/whale_deco.h"

namespace {
// 500 items, 60 residents and 100 decorations on the whale.
void SignInRichPlayer() {
    TableDataManager::Instance().Load();
    WebResponse::UserAccount account;
    account.uid = "rich";
    account.completedTutorial = true;
    account.lastSyncDate = "2026-01-01T00:00:00+00:00";
    for (const DSItem& item : TableDataManager::Instance().m_tableItem)
        if (account.userInventory.size() < 500) account.userInventory.push_back({item.Key(), "123456789012345678901"});
    const auto& figures = TableDataManager::Instance().m_tableCharacter;
    for (size_t i = 0; i < 60; ++i) {
        ServerParameter::Character character;
        character.uid = "resident-" + std::to_string(i);
        character.characterID = figures[i % figures.size()].Key();
        account.userCharacter.push_back(character);
    }
    UserData::Init(account);
    for (int i = 0; i < 100; ++i) UserData::UserWhaleDeco->m_datas.Add(i % 4, std::make_shared<PropData>());
}

// What a player feels when the game writes their state: all of it, from records to the disk.
void SaveRichPlayer(benchmark::State& state) {
    const Log::Sink before = Log::SetSink([](Log::Level, std::string_view) {});
    const auto home = std::filesystem::temp_directory_path() / "brinefold-save-bench";
    Files::SetHome(home);
    SignInRichPlayer();
    for (auto _ : state) {
        UserData::UserInventory->Increase(UserData::UserInventory->GoldID(), 1, false);
        UserData::Save();
        UserPrefs::Flush();
    }
    state.counters["bytes"] =
        static_cast<double>(std::filesystem::file_size(home / "player" / UserData::Tag / "player.dat"));
    UserPrefs::DeletePrefs();
    std::filesystem::remove_all(home);
    Log::SetSink(before);
}
BENCHMARK(SaveRichPlayer)->Unit(benchmark::kMillisecond);
}  // namespace
