/*
 * Reads the project's own files as text and checks rules that no compiler enforces. Most tests
 * start from ReadIncludes, which maps every file below src to the quoted includes in it. From this
 * they check the order of the floors and rooms, look for circles among headers and for code that
 * stands apart from its header. The rest search sources, scenes, guides and assets for names and
 * compare them with the files that exist. Several tests also demand a least number of finds, since
 * a search that found nothing would otherwise pass.
 */
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "engine/resources.h"

// Includes point down, and headers form no circle: see the house in ARCHITECTURE.md.
namespace {
using Includes = std::map<std::string, std::vector<std::string>>;  // of each file below src

// Keys are paths relative to src, written like the includes themselves, so an include can be
// looked up as a key. The line that takes the reference creates an entry even for a file without
// includes, so contains() tells whether a file exists. Only lines that begin with the quoted form
// count. In #include "ui/a.h" the path starts at 10 and the last quote is at 16, which leaves the
// 6 characters ui/a.h.
Includes ReadIncludes() {
    const std::filesystem::path root = Resources::Root().parent_path() / "src";
    Includes includes;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        if (!entry.is_regular_file() || entry.path().extension() == ".md") continue;
        std::vector<std::string>& found = includes[entry.path().lexically_relative(root).string()];
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);)
            if (line.starts_with("#include \"")) found.push_back(line.substr(10, line.rfind('"') - 10));
    }
    return includes;
}

// The floor follows from the first folder of the path. What the map doesn't name is on the fifth,
// and so are the server and files that lie directly in src, where no slash is found and the whole
// name is looked up.
int FloorOf(const std::string& file) {
    static const std::map<std::string, int> floors{{"engine", 1}, {"common", 2}, {"bundles", 3}, {"core", 3},
                                                   {"data", 3},   {"net", 3},    {"ui", 3},      {"player", 4}};
    const auto found = floors.find(file.substr(0, file.find('/')));
    return found == floors.end() ? 5 : found->second;
}

// A file that can't be opened gives an empty text and no error, so callers notice it only by what
// they then fail to find.
std::string Read(const std::filesystem::path& path) {
    std::ostringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
}

// Returns what the first group of the pattern caught, not the whole match, so each pattern needs a
// group. The set drops repetitions.
std::set<std::string> FindAll(const std::string& text, const char* pattern) {
    const std::regex what(pattern);
    std::set<std::string> found;
    for (std::sregex_iterator each(text.begin(), text.end(), what), end; each != end; ++each) found.insert((*each)[1]);
    return found;
}

bool IsOfServer(const std::string& file) { return file.starts_with("server/"); }

void FindCircles(const Includes& includes, const std::string& header, std::vector<std::string>& way,
                 std::set<std::string>& done) {
    if (const auto at = std::ranges::find(way, header); at != way.end()) {
        std::string circle;
        for (auto each = at; each != way.end(); ++each) circle += *each + " -> ";
        ADD_FAILURE() << circle << header;
        return;
    }
    const auto known = includes.find(header);
    // Headers from outside src have no entry and end the walk. A finished header isn't walked
    // again, which keeps the work small and reports a circle only once.
    if (known == includes.end() || done.contains(header)) return;
    way.push_back(header);
    for (const std::string& each : known->second) FindCircles(includes, each, way, done);
    way.pop_back();
    // Marked only after everything below it has been walked. Marked earlier, it would say
    // "finished" of a header that is still on the way.
    done.insert(header);
}
}  // namespace

TEST(HouseTest, IncludesPointDown) {
    const Includes includes = ReadIncludes();
    // A wrong root folder would give few files or none, and every check below would pass without
    // having looked at anything.
    ASSERT_GT(includes.size(), 100u);
    for (const auto& [file, included] : includes)
        for (const std::string& each : included) {
            // Whatever is not a file below src belongs to a library and has no floor.
            if (!includes.contains(each)) continue;
            EXPECT_LE(FloorOf(each), FloorOf(file)) << file << " includes " << each;
            // The floors alone would let the server include nearly everything, since it counts as
            // the fifth. So it may use only its own files and the two lowest floors: player/ is on
            // floor 4 and passes the check above, but fails here.
            if (IsOfServer(file))
                EXPECT_TRUE(IsOfServer(each) || FloorOf(each) <= 2) << file << " includes " << each;
            else
                EXPECT_FALSE(IsOfServer(each)) << file << " includes " << each;
        }
}

// The rooms of the third floor and of the fifth, from below. Each may know those before it.
constexpr const char* Order[] = {"data",       "core",     "bundles",      "ui",         "net",   "bubbles",
                                 "economy",    "hud",      "tutorial",     "actors",     "shop",  "photographs",
                                 "activities", "workers",  "events",       "facilities", "whale", "kitchen",
                                 "sea",        "aquarium", "residents_ui", "scenes",     "plays", "demo"};

// What still points up. This list only gets shorter.
const std::set<std::pair<std::string, std::string>> PointsUp{
    {"activities/hot_spring_spot.cpp", "workers/hot_spring_worker.h"},
    {"activities/nursery_spot.cpp", "workers/nursery_worker.h"},
    {"activities/sound_hall_spot.cpp", "workers/sound_hall_worker.h"},
    {"actors/character_affection_manager.cpp", "residents_ui/ui_character_focusing.h"},
    {"core/countdown_timer.cpp", "net/server_sync_time.h"},
    {"core/resource_manager.h", "bundles/asset_bundle_util.h"},
    {"core/scene_controller.cpp", "ui/loading_indicator.h"},
    {"core/scene_controller.cpp", "ui/ui_manager.h"},
    {"core/touchable_object.cpp", "ui/ui_manager.h"},
    {"data/user_prefs.cpp", "ui/game_notification_manager.h"},
    {"events/ui_looting.cpp", "whale/ui_whale_preview_popup.h"},
    {"facilities/aquarium.cpp", "residents_ui/resident_guide.h"},
    {"facilities/hatchery.cpp", "residents_ui/ui_population_manager.h"},
    {"hud/ui_footer.cpp", "actors/character_logic.h"},
    {"hud/ui_footer.cpp", "facilities/ui_create_facilities.h"},
    {"hud/ui_footer.cpp", "photographs/ui_camera.h"},
    {"hud/ui_footer_facilities_upgrade.cpp", "facilities/level_up_show.h"},
    {"hud/ui_header.cpp", "events/ui_header_event_components.h"},
    {"hud/ui_header.cpp", "shop/store_gate.h"},
    {"hud/ui_header.cpp", "shop/ui_shop.h"},
    {"hud/ui_quest_slot.cpp", "residents_ui/ui_population_manager.h"},
    {"hud/ui_quest_slot.cpp", "shop/ui_shop.h"},
    {"shop/ui_shop_adornment_purchase_complete_popup.cpp", "whale/ui_whale_decorating.h"},
    {"ui/game_notification_manager.cpp", "net/server_sync_time.h"},
    {"ui/ui_manager.cpp", "net/web_request_manager.h"},
    {"workers/worker_base.cpp", "facilities/facilities_base.h"},
};

TEST(HouseTest, RoomsOfTheGameKnowThoseBelowThem) {
    // The place is the index in Order. A folder that isn't listed gets the index past the end, 24,
    // and so counts as above every listed room of its floor.
    const auto placeOf = [](const std::string& file) {
        return std::ranges::find(Order, file.substr(0, file.find('/'))) - std::begin(Order);
    };
    // Works on a copy from which each known exception is struck when it is met. For
    // hud/ui_header.cpp and shop/ui_shop.h the places are 7 and 10, so the include points up, but
    // the pair is in the list and erase returns 1. An unknown pair returns 0 and fails.
    std::set<std::pair<std::string, std::string>> known = PointsUp;
    for (const auto& [file, included] : ReadIncludes())
        for (const std::string& each : included)
            if (FloorOf(each) == FloorOf(file) && placeOf(each) > placeOf(file) && !known.erase({file, each}))
                ADD_FAILURE() << file << " includes " << each << ", of a room above its own";
    // What is left was never met. The test fails until the entry is taken out of PointsUp, so the
    // list can't keep exceptions that nobody needs.
    for (const auto& [file, each] : known) ADD_FAILURE() << file << " doesn't include " << each << " any more";
}

TEST(HouseTest, HeadersFormNoCircle) {
    const Includes includes = ReadIncludes();
    std::vector<std::string> way;
    // Shared by all starting points, so each header is walked once, however many others include
    // it.
    std::set<std::string> done;
    for (const auto& [file, included] : includes)
        if (file.ends_with(".h")) FindCircles(includes, file, way, done);
}

TEST(HouseTest, CodeStandsBesideItsHeader) {
    const Includes includes = ReadIncludes();
    std::map<std::string, std::string> headers;  // by name
    for (const auto& [file, included] : includes) {
        const std::filesystem::path path = file;
        if (path.extension() == ".h") headers[path.stem()] = path.parent_path();
    }
    for (const auto& [file, included] : includes) {
        const std::filesystem::path path = file;
        // Code without a header of its name anywhere is left alone. With hud/a.h as the only
        // header of that name, ui/a.cpp fails, while another a.h in ui/ would satisfy the check.
        if (path.extension() != ".cpp" || !headers.contains(path.stem())) continue;
        EXPECT_TRUE(includes.contains(path.parent_path() / (path.stem().string() + ".h")))
            << file << " stands apart from its header in " << headers[path.stem()];
    }
}

TEST(HouseTest, EveryScreenThatTheCodeOpensIsDrawn) {
    const std::filesystem::path root = Resources::Root().parent_path();
    std::set<std::string> opened, templates;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / "assets/UI"))
        templates.insert(entry.path().stem());
    // Catches the name in ShowUI<UIName> as well as in ShowUI("UIName"). A name that reaches
    // ShowUI through a variable isn't seen.
    for (const auto& [file, included] : ReadIncludes())
        opened.merge(FindAll(Read(root / "src" / file), R"(ShowUI(?:\("|<)(UI\w+))"));
    ASSERT_GT(opened.size(), 50u);
    for (const std::string& screen : opened) EXPECT_TRUE(templates.contains(screen)) << screen;
}

TEST(HouseTest, EverySoundIsPlayed) {
    const std::filesystem::path root = Resources::Root().parent_path();
    std::set<std::string> sounds, played;
    for (const char* folder : {"src", "assets"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
            const std::string kind = entry.path().extension();
            if (kind == ".ogg")
                sounds.insert(entry.path().lexically_relative(root / folder).replace_extension());
            else if (kind == ".cpp" || kind == ".txt" || kind == ".csv" || kind == ".json")
                played.merge(FindAll(Read(entry.path()), R"(((?:Music|Sound)/[\w/]+))"));
        }
    ASSERT_GT(sounds.size(), 50u);
    for (const std::string& sound : sounds) EXPECT_TRUE(played.contains(sound)) << sound;
}

TEST(HouseTest, SomebodySavesThePlayerInEveryScene) {
    size_t count = 0;
    for (const auto& scene : std::filesystem::directory_iterator(Resources::Root() / "Scenes")) {
        const std::string text = Read(scene.path());
        if (text.find("Controller") == text.npos) continue;  // it is part of another one
        // The space in front keeps a longer word that merely ends in AppSettings from being taken
        // for it.
        EXPECT_NE(text.find(" AppSettings"), text.npos) << scene.path();
        ++count;
    }
    EXPECT_GT(count, 5u);
}

TEST(HouseTest, GuidesNameFilesThatAreThere) {
    const std::filesystem::path root = Resources::Root().parent_path();
    size_t count = 0;
    for (const char* folder : {"", "art", "assets", "src", "tests", "tools"}) {
        const auto check = [&](const std::filesystem::path& guide) {
            if (guide.extension() != ".md") return;
            const std::string text = Read(guide);
            // Links are followed from the guide's own folder. The pattern allows only word
            // characters, dots and slashes, so web addresses and links with an anchor are passed
            // over.
            for (const std::string& link : FindAll(text, R"(\]\(([\w./]+)\))"))
                EXPECT_TRUE(exists(guide.parent_path() / link)) << guide << " leads to " << link;
            // Paths in backticks start at the project's root, wherever the guide lies.
            for (const std::string& path : FindAll(text, R"(`((?:art|assets|cmake|src|tests|tools)/[\w./]+)`)"))
                EXPECT_TRUE(exists(root / path)) << guide << " names " << path;
            ++count;
        };
        // The empty name stands for the root, where only direct entries are looked at. A recursive
        // walk from there would visit the listed folders twice and enter all others as well.
        if (!*folder)
            for (const auto& entry : std::filesystem::directory_iterator(root)) check(entry.path());
        else
            for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) check(entry.path());
    }
    EXPECT_GT(count, 5u);
}
