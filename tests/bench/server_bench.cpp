#include <benchmark/benchmark.h>

#include "../unit/server/server_test.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/facility_operations.h"
#include "common/wire/health_operations.h"

// What the local server can do in a second, beside what its database could with nothing around it.

namespace {
// Whoever signs in next has played for a year.
void LetAYearPass(TestServer& home) {
    TableDataManager::Instance().Load();
    std::vector<std::string> orders{"level 10", "residents 60"};
    for (const DSItem& item : TableDataManager::TableOf<DSItem>())
        orders.push_back("give " + std::to_string(item.Key()) + " 50");
    for (const DSFacilities& facility : TableDataManager::TableOf<DSFacilities>())
        orders.push_back("facility " + std::to_string(facility.Key()) + " 200");
    for (const std::string& order : orders)
        if (const std::string expected = home.server.Order(order); !expected.empty())
            throw std::runtime_error(order + ": expected " + expected);
}

// One request after the other, as a game sends them: signed, with its state, and kept.
void SyncRequests(benchmark::State& state) {
    TestServer home;
    if (state.range(0)) LetAYearPass(home);
    TestGame game(home.server.Address());
    game.SignIn();
    auto sync = game.Make<WebRequest::SyncUserData>();
    for (const ServerParameter::Item& item : game.Account().userInventory) sync.items.push_back(item);
    for (auto _ : state) {
        ++sync.lastSyncAccumulatedTime;
        if (game.Send(sync).result != 0) state.SkipWithError("refused");
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(SyncRequests)->ArgName("years")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->UseRealTime();

void HealthChecks(benchmark::State& state) {
    TestServer home;
    TestGame game(home.server.Address());
    game.SignIn();
    const auto check = game.Make<WebRequest::HealthCheck>();
    for (auto _ : state)
        if (game.Send(check).result != 0) state.SkipWithError("refused");
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(HealthChecks)->Unit(benchmark::kMicrosecond)->UseRealTime();

// Replaces a row as large as a player and waits until it is on the disk.
void Commits(benchmark::State& state) {
    TestServer home;
    TestGame game(home.server.Address());
    game.SignIn();
    std::string player = WriteJson(game.Account());
    home.server.Kill();
    home.ChangePlayers("create table copies (id integer primary key, state text)");
    home.ChangePlayers("insert into copies values (1, '')");
    home.WithPlayers([&](sqlite3* database) {
        sqlite3_exec(database, "pragma synchronous = full", nullptr, nullptr, nullptr);
        sqlite3_stmt* update = nullptr;
        sqlite3_prepare_v2(database, "update copies set state = ?", -1, &update, nullptr);
        for (auto _ : state) {
            ++player[player.size() / 2];  // what is the same isn't written
            sqlite3_bind_text(update, 1, player.data(), static_cast<int>(player.size()), SQLITE_STATIC);
            if (sqlite3_step(update) != SQLITE_DONE) state.SkipWithError("no commit");
            sqlite3_reset(update);
        }
        sqlite3_finalize(update);
    });
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(Commits)->Unit(benchmark::kMicrosecond)->UseRealTime();

// What a launch waits for: the start of the server, before the window opens, and, with nothing else to do meanwhile,
// until it serves.
void StartServer(benchmark::State& state) {
    TestServer home;
    for (auto _ : state) {
        LocalServer server({.home = home.Folder()});
        if (state.range(0)) LocalClient(server.Address()).Get("/");
        state.PauseTiming();
        server.Kill();
        state.ResumeTiming();
    }
}
BENCHMARK(StartServer)->ArgName("serves")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();
}  // namespace
