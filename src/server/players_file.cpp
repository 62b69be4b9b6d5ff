/*
 * Checks the database of players before it is used, restores it from a second copy, and keeps that
 * copy up to date. Mend judges both files with Look and lets the copy step in only if the first is
 * unusable and the copy is sound. Afterwards OnRequest raises a flag, and KeepCopying makes a new
 * copy in a thread of its own. Both ways write to Fresh first and then put it in place, so neither
 * real name is written to directly.
 */
#include "server/players_file.h"

#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "server/database.h"
#include "server/player.h"

namespace {
using namespace std::chrono_literals;

constexpr const char* First = PlayersFile::Name;
constexpr const char* Second = "players.copy.db";
constexpr const char* Fresh = "players.copy.db.new";
constexpr auto Pause = 2s;  // between two copies

enum class State : uint8_t { Missing, Damaged, Sound };

// The first query guards the second, which would fail in a new file that has no such table yet.
bool HasPlayers(Database& database) {
    return !database.Run("select 1 from sqlite_master where name = 'players'").empty() &&
           !database.Run("select 1 from players limit 1").empty();
}

// A file without players passes. Otherwise each stored state has to parse too, since a whole
// database may still hold a player that can't be read.
void CheckPlayers(Database& database) {
    database.CheckWhole();
    if (!HasPlayers(database)) return;
    Player player;
    for (const Database::Row& row : database.Run("select state from players"))
        if (!ReadJson(row.front(), player)) throw Database::Damaged("a player can't be read");
}

State Look(std::string_view name) {
    if (!Files::HasPrivate(name)) return State::Missing;
    try {
        Database database(Files::Home() / name, name == First ? Database::Use::Change : Database::Use::Read);
        CheckPlayers(database);
        if (!HasPlayers(database)) return State::Missing;  // just made, or emptied: that looks the same
        if (name == First) database.KeepRoom();
        return State::Sound;
    } catch (const Database::Damaged& damage) {
        Log::Error("{} is damaged: {}", name, damage.what());
    } catch (const std::exception& error) {
        // Must not count as damage: Mend would then put a good file aside and go back to the older
        // copy.
        if (Files::ReadPrivate(name)) throw;  // the disk may be full, but nothing is wrong with the file
        Log::Error("{} can't be read: {}", name, error.what());
    }
    return State::Damaged;
}

// With the log beside it, which goes first: it would spoil a file that takes this one's place.
bool PutAsideWhole(const std::string& name) {
    std::filesystem::remove(Files::Home() / (name + "-shm"));  // it holds nothing of its own
    for (const std::string& file : {name + "-wal", name})
        if (Files::HasPrivate(file) && !Files::PutAside(file)) return false;
    return true;
}

void Copy(Database& database) {
    const std::filesystem::path fresh = Files::Home() / Fresh;
    std::filesystem::remove(fresh);
    database.CopyTo(fresh);
    {
        // In a block of its own, so that the file is closed again before Replace moves it.
        Database copy(fresh, Database::Use::Read);
        CheckPlayers(copy);
    }
    if (!Files::Replace(Second, Fresh)) throw std::runtime_error("the disk refuses");
}
}  // namespace

bool PlayersFile::Mend() {
    const State first = Look(First);
    if (first == State::Sound) return true;
    const State second = Look(Second);
    // Two missing files are a new start and give true. If either is damaged and the copy can't
    // help, there may have been players, so the answer is false.
    if (second != State::Sound) return first == State::Missing && second == State::Missing;

    // Copied, not moved: if a later step fails, Second is still there to mend from.
    std::filesystem::copy_file(Files::Home() / Second, Files::Home() / Fresh,
                               std::filesystem::copy_options::overwrite_existing);
    if (!PutAsideWhole(First) || !Files::Replace(First, Fresh))
        throw std::runtime_error("the copy of the players can't step in");
    Log::Warning("The second copy of the players steps in");
    return true;
}

bool PlayersFile::PutAside() { return PutAsideWhole(First) && PutAsideWhole(Second); }

void PlayersFile::OnRequest() {
    {
        const std::lock_guard lock(m_mutex);
        m_isStale = true;
    }
    m_news.notify_one();
}

void PlayersFile::KeepCopying(const std::stop_token& end) {
    std::unique_ptr<Database> database;
    std::string copied, trouble;
    std::unique_lock lock(m_mutex);
    // When the end is asked for, the wait returns the flag as it stands. News that is still open
    // gets one more round, and then the loop ends.
    while (m_news.wait(lock, end, [this] { return m_isStale; })) {
        // Lowered before the version is read. A request that comes during the copying raises it
        // again and so brings another round.
        m_isStale = false;
        lock.unlock();
        auto rest = 0s;
        try {
            if (!database) {
                Database(Files::Home() / First).KeepRoom();
                database = std::make_unique<Database>(Files::Home() / First, Database::Use::Read);
            }
            const std::string version = database->Version();
            // A request that has changed nothing leaves the version alone. Then there is no copy
            // and no rest.
            if (version != copied && HasPlayers(*database)) {
                Copy(*database);
                copied = version;
                trouble.clear();
                rest = Pause;
            }
        } catch (const std::exception& error) {
            // The same trouble may come back every two seconds, but is logged only once, until
            // another follows it or a copy succeeds.
            if (std::exchange(trouble, error.what()) != error.what())
                Log::Warning("The players can't be copied now: {}", error.what());
            rest = Pause;
        }
        lock.lock();
        // The condition is never true, so news can't shorten the rest, only the end can. The mutex
        // is free meanwhile, and OnRequest doesn't have to wait.
        m_news.wait_for(lock, end, rest, [] { return false; });
    }
}
