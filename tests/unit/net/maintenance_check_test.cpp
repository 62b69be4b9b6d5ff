/*
 * Checks the verdict on a version of the game at a given hour: play, update, wait out a
 * maintenance, or find no server. Each case reads JSON into a config and hands it to Judge with a
 * fixed time.
 */
#include "net/maintenance_check.h"

#include <gmock/gmock.h>

#include "engine/json.h"

namespace {
using Kind = MaintenanceCheck::Verdict::Kind;

DateTime At(int hour) { return DateTime::FromDate(2026, 3, 5, hour); }

ServiceMaintenanceConfig Config(std::string_view json) {
    ServiceMaintenanceConfig config;
    std::string mistake;
    EXPECT_TRUE(ReadJson(json, config, &mistake)) << mistake;
    return config;
}

constexpr const char* Ordinary = R"({
    "MaintainInfo":{"start_dt":"2026-03-05T01:00:00Z","end_dt":"2026-03-05T03:00:00Z","message":{"eng":"Soon."}},
    "Valid_App_Versions":{"GooglePlay":"21"},"Last_App_Versions":{"GooglePlay":"23"},
    "StoreDeepLinks":{"GooglePlay":"market://brinefold"},
    "GameDNSList":{"GooglePlay":{"0":"https://common","23":"https://newest"}}})";

TEST(MaintenanceCheckTest, SaysWhichVersionsPlayWhere) {
    // The last number of the version decides: 20 is below the valid 21 and must update, 22 may, 23
    // and 24 play. Only 23 has a server of its own here; the others take the one under 0. A
    // maintenance goes before an update and includes both its ends, 1 and 3 o'clock.
    const struct {
        const char* version;
        int hour;
        Kind kind;
        const char* server;
    } cases[]{
        {"1.4.23", 10, Kind::Play, "https://newest"},       {"1.4.24", 10, Kind::Play, "https://common"},
        {"1.4.22", 10, Kind::MayUpdate, "https://common"},  {"1.4.20", 10, Kind::MustUpdate, "https://common"},
        {"1.4", 10, Kind::MustUpdate, "https://common"},    {"1.4.20", 1, Kind::Maintenance, "https://common"},
        {"1.4.23", 3, Kind::Maintenance, "https://newest"},
    };
    for (const auto& each : cases) {
        const auto verdict = MaintenanceCheck::Judge(Config(Ordinary), each.version, At(each.hour));
        EXPECT_EQ(verdict.kind, each.kind) << each.version << " at " << each.hour;
        EXPECT_EQ(verdict.server, each.server) << each.version;
    }
}

TEST(MaintenanceCheckTest, GetsAlongWithWhatIsMissing) {
    const auto judge = [](const char* json) { return MaintenanceCheck::Judge(Config(json), "1.4.2", At(10)).kind; };
    EXPECT_EQ(judge("{}"), Kind::NoServer);
    // Neither 0 nor the version's own 2 is listed, so no address fits.
    EXPECT_EQ(judge(R"({"GameDNSList":{"GooglePlay":{"7":"https://other"}}})"), Kind::NoServer);
    // Without a store nobody is asked to update.
    EXPECT_EQ(judge(R"({"GameDNSList":{"GooglePlay":{"0":"a"}},"Last_App_Versions":{"GooglePlay":"9"}})"), Kind::Play);
}
}  // namespace
