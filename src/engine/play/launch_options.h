#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What the command line asks for.
struct LaunchOptions {
    std::string play;               // a script of plain lines, - for the standard input
    std::string home;               // the player's private folder; empty: the usual one, or a new one for a play
    std::string scene;              // where the game begins; empty: at its beginning
    std::optional<uint64_t> seed;   // of every random source; plays have one of their own
    std::string server;             // where the game server is; empty: the game sees to it itself
    bool finishedTutorial = false;  // new players begin after the first lessons
    bool headless = false;          // no window, and time that runs as fast as it can
    bool sketches = false;          // a play draws its pictures plainly and keeps none
    bool log = false;               // the terminal also shows what developers want to know
    bool help = false;
    int channel = -1;  // the game's process of a play: its end of the line to the driver

    // Writes to the mistake what isn't understood.
    static std::optional<LaunchOptions> Read(const std::vector<std::string>& arguments, std::string& mistake);
    static std::string Usage();
};
