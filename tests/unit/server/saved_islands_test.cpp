// Players keep their islands for years, and what is saved goes by the names of members: whoever renames one must think
// of them. Below tests/islands lie some that earlier versions have left, each with something of everything.
#include <cstdlib>

#include <nlohmann/json.hpp>

#include "../engine/world_test.h"
#include "../shell_word.h"
#include "common/tables/table_data_manager.h"
#include "data/user_prefs.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/resources.h"
#include "engine/shared_clock.h"
#include "facilities/statue.h"
#include "net/local_store.h"
#include "net/server_sync_time.h"
#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/paid_ahead.h"
#include "player/user_data.h"
#include "server/database.h"
#include "server/player.h"
#include "server/session.h"

namespace fs = std::filesystem;

namespace {
using Json = nlohmann::json;

// What players find under another name by now, or have lost on purpose:
//     {"PlantContainer.m_localDatas", "PlantContainer.m_beds"}, {"Player.letters", ""}
const std::map<std::string, std::string> Renamed;

// Lists that a play can't fill: they last for a moment, or belong to an older version still.
const std::set<std::string> SeldomFilled{"MissedChanges.m_mark.awaited[]", "MissedChanges.m_unheard[]",
                                         "Player.paidDays[]", "Player.pastSeason.pass[]",
                                         "Player.pastSeason.progress[]"};

// How many values say something under each name, such as "Player.letters[].title".
using Kept = std::map<std::string, int>;

bool SaysSomething(const Json& value) {
    static const std::set<Json> nothing{nullptr, false, 0, "", "0", DateTime::Min().ToText()};
    return !value.is_array() && !nothing.contains(value);
}

void Add(Kept& kept, const std::string& name, const Json& value) {
    kept[name] += SaysSomething(value) ? 1 : 0;
    if (value.is_array()) kept[name + "[]"] += 0;
    if (value.is_array())
        for (const Json& each : value) Add(kept, name + "[]", each);
    if (value.is_object())
        for (const auto& [key, each] : value.items()) Add(kept, name + "." + key, each);
}

bool IsIn(const std::string& name, const std::string& whole) {
    return name.starts_with(whole) &&
           (name.size() == whole.size() || name[whole.size()] == '.' || name[whole.size()] == '[');
}

std::string NameNow(const std::string& name) {
    for (const auto& [before, now] : Renamed)
        if (IsIn(name, before)) return now.empty() ? now : now + name.substr(before.size());
    return name;
}

// The names alone, and not those in something that is lost as a whole.
std::vector<std::string> Lost(const Kept& before, const Kept& now) {
    std::vector<std::string> lost;
    for (const auto& [name, count] : before) {
        const std::string nameNow = NameNow(name);
        const auto found = now.find(nameNow);
        if (nameNow.empty() || (found != now.end() && found->second >= count)) continue;
        if (std::ranges::none_of(lost, [&](const std::string& whole) { return IsIn(name, whole); }))
            lost.push_back(name);
    }
    return lost;
}

std::vector<std::string> EmptyLists(const Kept& kept) {
    std::vector<std::string> empty;
    for (const auto& [name, count] : kept)
        if (name.ends_with("[]") && count == 0 && !SeldomFilled.contains(name)) empty.push_back(name);
    return empty;
}

// As today's game reads it, and would write it again.
template<class T> Json Reread(const Json& stored) {
    T record;
    std::string mistake;
    EXPECT_TRUE(ReadJson(stored.dump(), record, &mistake)) << mistake;
    return Json::parse(WriteJson(record));
}

std::map<std::string, Json> ReadSections(const std::string& file) {
    const Json texts = Json::parse(*Encoding::FromBase64(*Encoding::Unzip(*Files::ReadPrivate(file))));
    std::map<std::string, Json> sections;
    for (size_t i = 0; i < texts["keys"].size(); ++i) {
        const Json section = Json::parse(texts["values"][i].get<std::string>());
        Json& record = sections[texts["keys"][i]] = Json::parse(section["m_json"].get<std::string>());
        record["version " + section["m_ver"].dump()] = true;  // no other one is read
    }
    return sections;
}

class SavedIslandTest : public WorldTest, public testing::WithParamInterface<fs::path> {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        fs::create_directories(m_home);
        fs::copy(GetParam(), m_home, fs::copy_options::recursive);
        Files::SetHome(m_home);
    }
    Json OfServer(const char* sql) const {
        return Json::parse(Database(m_home / "server/players.db").Run(sql).front().front());
    }
    // A record that the test can name is read and written again.
    template<class T> void Compare(const std::string& name, const Json& stored) {
        Add(m_before, name, stored);
        Add(m_now, name, Reread<T>(stored));
    }
    void TearDown() override {
        EXPECT_THAT(EmptyLists(m_before), testing::IsEmpty()) << "what belongs there can't be missed";
        EXPECT_THAT(Lost(m_before, m_now), testing::IsEmpty()) << "src/player/README.md says how to rename it";
        WorldTest::TearDown();
    }

    const fs::path m_home = Files::Home() / "island";
    Kept m_before, m_now;
};

TEST_P(SavedIslandTest, IsKnownToTheServer) {
    Compare<Player>("Player", OfServer("select state from players"));
    Compare<Session>("Session", OfServer("select state from sessions"));
}

TEST_P(SavedIslandTest, IsKnownToTheGame) {
    Compare<std::vector<LocalStore::Payment>>("Payment", Json::parse(*Files::ReadPrivate("store.json")));
    const fs::path folder = *fs::directory_iterator(m_home / "player");
    const std::string file = "player" / folder.filename() / "player.dat";
    auto sections = ReadSections(file);
    for (const auto& [name, section] : sections) Add(m_before, name, section);

    TableDataManager::Instance().Load();
    ServerSyncTime::Instance().Set(DateTime::PlayBegins().AddSeconds(SharedClock(m_home / "server/clock").Seconds()));
    Player player;
    ReadJson(OfServer("select state from players").dump(), player);
    UserData::Init(player.account);
    GameEvent::Load(player.seasonPass, false);
    EXPECT_NE(SceneObject::Create("Statue")->Add<DistantStatue>()->Owner()->LocalPosition(), glm::vec3(0));
    EXPECT_GT(UserData::CurrentBlowHoleInteractionRewardCount, 0);
    EXPECT_TRUE(std::ranges::any_of(UserData::UserInventory->GetAll(), &ItemData::IsNew));

    // What the game has found, it writes anew. The small values, and where the statue stands, it leaves as they are.
    for (const auto& [name, section] : sections)
        if (name != "common_prefs" && name != "Statue") UserPrefs::DeleteKey(name);
    UserPrefs::Save();
    for (const auto& [name, section] : ReadSections(file)) Add(m_now, name, section);
    for (const Json& paid : sections["MissedChanges"]["m_undone"])  // and these it has used up
        Add(m_now, "MissedChanges.m_undone[]", Reread<PaidAhead::Record>(paid));
}

TEST_P(SavedIslandTest, IsAsItWasLeft) {
    const fs::path game = fs::read_symlink("/proc/self/exe").parent_path() / "brinefold";
    const std::string line = fmt::format("{} --headless --home {} --play {}", ShellWord(game), ShellWord(m_home),
                                         ShellWord(GetParam().parent_path() / "found.play"));
    EXPECT_EQ(std::system(line.c_str()), 0);
}

std::vector<fs::path> SavedIslands() {
    std::vector<fs::path> islands;
    for (const auto& entry : fs::directory_iterator(Resources::Root().parent_path() / "tests/islands"))
        if (entry.is_directory()) islands.push_back(entry);
    return islands;
}
INSTANTIATE_TEST_SUITE_P(From, SavedIslandTest, testing::ValuesIn(SavedIslands()), [](const auto& island) {
    std::string name = island.param.filename();
    std::ranges::replace(name, '-', '_');
    return name;
});
}  // namespace
