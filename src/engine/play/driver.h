#pragma once

#include <filesystem>
#include <functional>
#include <istream>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/play/launch_options.h"
#include "engine/play/play_notes.h"
#include "engine/play/play_result.h"
#include "engine/words.h"

class GameProcess;
class PlayServer;
class Survival;

// Reads a play line by line and has the game do it. It outlives the game's process, so a play can end the game and
// start it again on the same device, and it has the one clock that the server follows.
class PlayDriver {
public:
    using MakeServer = std::function<std::unique_ptr<PlayServer>(const std::filesystem::path& home, uint64_t seed)>;
    // Without a server, lines about it fail.
    PlayDriver(const LaunchOptions& options, const MakeServer& makeServer);
    ~PlayDriver();

    // Answers the exit status: 0 when every line held. Stops at the first that doesn't; with goOn it only remembers it.
    int Run(std::istream& script, const std::string& name, bool goOn);

private:
    void StartGame();
    PlayResult RestoreDevice();
    // Does a line, moves the server's clock as far, and keeps the errors.
    PlayResult Pass(const std::string& line, const std::string& place);
    PlayResult Do(const std::string& line, const std::vector<Word>& words);
    PlayResult DoServer(const std::vector<Word>& words);
    PlayResult Survive(const std::vector<Word>& words);
    PlayResult SleepTillMorning();
    PlayResult Note(const std::vector<Word>& words);
    PlayResult ExpectError(const std::vector<Word>& words);
    PlayResult ExpectTime(const std::vector<Word>& words) const;
    void Report(const std::string& place, const std::string& line, const PlayResult& result) const;

    LaunchOptions m_options;
    std::string m_ownHome;  // a new player's folder, which goes with the play
    std::unique_ptr<PlayServer> m_server;
    std::unique_ptr<GameProcess> m_game;
    uint64_t m_starts = 0;           // of the game: chance goes on after each, if the play has a seed
    double m_seconds = 0;            // of game time since the play's beginning
    double m_morning = 0;            // when the player got up
    Survival* m_survival = nullptr;  // while that line is under way

    struct GameError {
        std::string place;
        std::string text;
    };
    // The last lines that changed the device itself, for the next process, by their first words.
    std::map<std::string, std::string> m_device;
    PlayNotes m_notes;
    std::vector<GameError> m_errors;  // that no line has expected yet
};
