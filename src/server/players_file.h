#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

// The database of all players, and a second copy, which steps in when the first is damaged or lost. Both lie in the
// private folder, and whatever can't be used is put aside there, never overwritten.
class PlayersFile {
public:
    static constexpr const char* Name = "players.db";

    // Before it is opened: false when there have been players, and neither copy can tell of them. Throws when the disk
    // refuses what is needed.
    static bool Mend();
    static bool PutAside();

    // While it lives, the copy follows the file, beside all requests: at once, but not more often than every two
    // seconds.
    PlayersFile() = default;
    void OnRequest();  // the file may have changed

private:
    void KeepCopying(const std::stop_token& end);

    std::mutex m_mutex;
    std::condition_variable_any m_news;
    bool m_isStale = true;
    std::jthread m_copying{std::bind_front(&PlayersFile::KeepCopying, this)};
};
