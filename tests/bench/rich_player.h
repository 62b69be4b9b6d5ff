/*
 * Builds an account in memory from rows of the game's tables and hands it over with
 * UserData::Init. The tables therefore have to be loaded before the lists are filled, and the
 * lists filled before the sign-in. The player lives in the shared state of UserData and Files, so
 * only one of these objects may exist at a time.
 */
#pragma once

#include <filesystem>

#include <unistd.h>

#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"
#include "data/user_prefs.h"
#include "engine/files.h"
#include "engine/log.h"
#include "net/server_sync_time.h"
#include "player/user_data.h"

// Somebody who has played for a year: up to 500 items, 60 residents, 15 facilities at level 200, every helper and every
// skill of the whale. Signed in while it lives, in a folder of its own.
class RichPlayer {
public:
    explicit RichPlayer(int children = 0) {
        Files::SetHome(m_home);
        TableDataManager::Instance().Load();
        WebResponse::UserAccount account = NewAccountAfterTutorial("rich", ServerSyncTime::Instance().GetSyncTime());
        account.userInventory.clear();
        // The amount has 21 digits, more than a 64-bit integer holds, so it travels as text.
        for (const DSItem& item : TableDataManager::TableOf<DSItem>())
            if (account.userInventory.size() < 500)
                account.userInventory.push_back({item.Key(), "123456789012345678901"});
        const auto& figures = TableDataManager::TableOf<DSCharacter>();
        account.userCharacter.clear();
        // The figures start over when the table is shorter than the list: with 40 rows, resident
        // 45 gets row 5. The uid stays unique.
        for (size_t i = 0; i < 60; ++i)
            account.userCharacter.push_back(
                {.uid = "resident-" + std::to_string(i), .characterID = figures[i % figures.size()].Key()});
        for (int i = 0; i < children; ++i)
            account.userChildren.push_back({.uid = "child-" + std::to_string(i),
                                            .characterID = figures[i % figures.size()].Key(),
                                            .remainTime = DateTime::Max().ToText()});
        account.userFacilities.clear();
        // Takes the first fifteen rows by index, so the table must have at least that many.
        for (size_t i = 0; i < 15; ++i)
            account.userFacilities.push_back({TableDataManager::TableOf<DSFacilities>()[i].Key(), 200, 1, 200});
        account.userNpc.clear();
        for (const DSNpc& npc : TableDataManager::TableOf<DSNpc>()) account.userNpc.push_back({npc.Key(), 2, 4});
        for (ServerParameter::WhaleStatus& status : account.userWhaleStatus) status.level = 20;
        UserData::Init(account);
    }
    ~RichPlayer() {
        UserData::Clear();
        UserPrefs::DeletePrefs();
        std::filesystem::remove_all(m_home);
    }
    RichPlayer(const RichPlayer&) = delete;
    RichPlayer& operator=(const RichPlayer&) = delete;

private:
    // Declared before the folder, so it exists before the constructor's body runs and ends last.
    const Log::Capture m_quiet;
    // The process number keeps benchmarks that run side by side out of each other's folder.
    const std::filesystem::path m_home =
        std::filesystem::temp_directory_path() / ("brinefold-bench-" + std::to_string(getpid()));
};
