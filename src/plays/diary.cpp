/*
 * Sums up in one text what the player has reached, and measures the memory of the process and the
 * files under the game's home folder. The containers of UserData give the counts, so somebody has
 * to be signed in. The text is written whether or not a limit is passed; the limits only decide
 * between failure and success.
 */
#include "plays/diary.h"

#include <filesystem>
#include <fstream>
#include <map>

#include <fmt/core.h>
#include <unistd.h>

#include "common/game_util.h"
#include "common/season_progress.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/files.h"
#include "engine/sharing.h"
#include "net/server_sync_time.h"
#include "player/achievements_container.h"
#include "player/aquarium_container.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_population.h"

namespace fs = std::filesystem;

namespace {
// In MB. An island with a hundred residents takes half of the first; the save file of a year has some hundred kB, and
// the server keeps two copies of the player and the answers to their last thousand requests.
constexpr double MostMemory = 900, MostFiles = 3, MostOfServer = 30;

// The first two numbers of statm are the whole and the resident size in pages; the first is read
// only to get to the second. With pages of 4096 bytes, 100000 resident ones give 409.6 MB. If the
// file can't be read, the answer is 0.
double MemoryOfGame() {
    int64_t whole = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> whole >> resident;
    return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / 1e6;
}

// Without pictures and films, which are the player's own.
double SizeOf(const fs::path& folder, std::string_view without = "") {
    // The forms taking an error code don't throw, so a folder that doesn't exist simply has the
    // size 0.
    double bytes = 0;
    std::error_code error;  // files come and go meanwhile
    for (fs::recursive_directory_iterator each(folder, error), end; each != end; each.increment(error)) {
        // Names are compared at every depth, not just directly below the folder. Recursion has to
        // be switched off before the next increment, which would otherwise step into the folder.
        const std::string name = each->path().filename();
        if (name == without || name == "Pictures" || name == "Videos" || name == PrivateCopies::Folder)
            each.disable_recursion_pending();
        // A file that vanished in between is left out. The error has to be checked before adding,
        // since file_size answers the largest possible number when it fails.
        if (const auto size = each->is_regular_file(error) ? each->file_size(error) : 0; !error)
            bytes += static_cast<double>(size);
    }
    return bytes / 1e6;
}

// Currencies with their amount, everything else by how many kinds there are.
std::string Belongings() {
    // Counts different items of a type, not pieces: three items of one type with 50 pieces each
    // add 3. The map keeps the types in alphabetical order, so that entries of different days are
    // easy to compare.
    std::map<std::string, int> kinds;
    std::string text;
    for (const ItemData& item : UserData::UserInventory->GetAll()) {
        if (item.Count <= 0) continue;
        if (item.Key < 10)
            text += fmt::format("{}{} {}", text.empty() ? "" : ", ", item.Data->Type,
                                GameUtil::BigInteger::GetUnit(item.Count));
        else
            ++kinds[item.Data->Type];
    }
    for (const auto& [type, count] : kinds) text += fmt::format(", {} {}", count, type);
    return text;
}

std::string Houses() {
    std::string text;
    for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
        text += fmt::format("{}{} {}", text.empty() ? "" : ", ", each.Data->Type, each.Level);
    return text;
}
}  // namespace

PlayResult WriteDiary(std::span<const std::string>) {
    if (!UserData::IsInit()) return PlayResult::Failure("somebody signed in", "nobody");
    int quests = 0, achievements = 0, hearts = 0, pets = 0, decorations = 0, bought = 0;
    for (const QuestData& each : UserData::UserQuest->GetAll()) quests += each.m_completed ? 1 : 0;
    // Levels start at 1 with nothing achieved yet, so an achievement at level 4 adds 3.
    for (const AchievementsData& each : UserData::UserAchievements->GetAll()) achievements += each.m_level - 1;
    for (const CharacterData& each : UserData::UserCharacter->GetAll()) hearts += each.GetAffectionLevel();
    for (const AquariumData& each : UserData::UserAquarium->GetAll()) {
        pets += each.GetActivePetCount();
        decorations += each.GetActiveDecoCount();
    }
    for (const auto& [id, record] : PurchaseRecord::Data) bought += record.Count;

    const double memory = MemoryOfGame(), server = SizeOf(Files::Home() / "server");
    // The server's folder lies in the same home and has a limit of its own, so it is left out here
    // and not counted twice.
    const double files = SizeOf(Files::Home(), "server");
    // One value above its limit is enough to fail; a value exactly at the limit still passes.
    PlayResult result = memory > MostMemory || files > MostFiles || server > MostOfServer
                            ? PlayResult::Failure(fmt::format("at most {} MB of memory, {} of files, and {} of the "
                                                              "server's",
                                                              MostMemory, MostFiles, MostOfServer),
                                                  "more")
                            : PlayResult();
    result.says = fmt::format(
        "{}: whale {}, {} residents with {} hearts, {} wishes, {} achievements, {} pets, {} decorations, {} bought\n"
        "    {}\n    {}\n    {:.0f} MB of memory, {:.2f} MB of files, {:.1f} MB of the server's\n",
        Now().ToText(), UserData::Level, UserData::PopulationCount(), hearts, quests, achievements, pets, decorations,
        bought, Houses(), Belongings(), memory, files, server);
    return result;
}
