#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/play/play_result.h"

// The game server as a play rules it. The driver owns one and outlives the game with it.
class PlayServer {
public:
    virtual ~PlayServer() = default;

    // The words of a line after "server": {"drop"}, {"status", "500"}, {"maintenance", "on"}…
    virtual PlayResult Do(std::span<const std::string> words) = 0;
    // Game time has passed, or the script moves the clock on.
    virtual void MoveClock(double seconds) = 0;
    // The game is about to ask for something.
    virtual void OnRequest() = 0;
    // What the game's command line needs to find it.
    virtual std::vector<std::string> GameArguments() const = 0;
};
