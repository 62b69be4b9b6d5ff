#pragma once

#include "../engine/world_test.h"

#include "common/tables/aquarium_rows.h"
#include "common/tables/event_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/general_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/user_account.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "engine/encoding.h"
#include "engine/log.h"
#include "net/server_sync_time.h"
#include "player/buff_container.h"
#include "player/capability_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "tables/table_compiler.h"

// A player who has finished the tutorial and owns nothing, on 5 March 2026, 10:00, in a game whose tables hold nothing
// but what a test writes: rows that the sign-in shall find in its constructor, others any time later.
class PlayerTest : public WorldTest {
protected:
    PlayerTest() { Settings("DailyContentsUpdateOffset,0"); }
    void SetUp() override {
        WorldTest::SetUp();
        SetNow(Today(10));
        SignIn(NewPlayer());
    }

    static WebResponse::UserAccount NewPlayer(const std::string& uid = "ann") {
        const std::string now = Now().ToText();
        return {.uid = uid, .regDate = now, .lastSyncDate = now, .completedTutorial = true, .level = 1};
    }
    static void SignIn(const WebResponse::UserAccount& account) {
        const Log::Capture quiet;  // the tables of these tests are small
        UserData::Init(account);
    }

    static DateTime Today(int hour, int minute = 0) { return DateTime::FromDate(2026, 3, 5, hour, minute); }
    static void SetNow(DateTime now) {
        const Log::Capture quiet;
        ServerSyncTime::Instance().Set(now);
    }
    // What the save file holds, without the layers of quotes around its sections.
    static std::string SavedText() {
        std::string text = *Encoding::FromBase64(*Encoding::Unzip(UserPrefs::GetUserPrefs()));
        std::erase(text, '\\');
        return text;
    }

    // Adds rows, written as a sheet. Columns that are left out are empty.
    template<class Row> static void Rows(std::string_view sheet) {
        auto& table = const_cast<std::remove_cvref_t<decltype(TableDataManager::TableOf<Row>())>&>(
            TableDataManager::TableOf<Row>());
        TableCompiler(TableDataManager::Instance()).Read(table, sheet);
    }
    static void Settings(std::string_view lines) { Rows<DSGamesetting>("Key,Value\n" + std::string(lines)); }
    static void EventSettings(std::string_view lines) { Rows<DSGameevent_Setting>("Key,Value\n" + std::string(lines)); }

    template<class Container> static auto KeysOf(const Container& container) {
        std::vector<std::remove_cvref_t<decltype(*container.GetKeys().begin())>> keys;
        for (const auto& key : container.GetKeys()) keys.push_back(key);
        return keys;
    }
};
