#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/play/channel.h"
#include "engine/play/play_result.h"

// The game under a play, in a process of its own.
class GameProcess {
public:
    using TimePassed = std::function<void(double seconds)>;
    // Starts this very program again with those arguments and a channel to talk over. While it does a line, the game
    // tells how much of its time has passed whenever somebody outside is about to need it.
    GameProcess(std::vector<std::string> arguments, TimePassed timePassed);
    ~GameProcess();
    GameProcess(const GameProcess&) = delete;
    GameProcess& operator=(const GameProcess&) = delete;

    // Lets the game do one line. When it has died over it, the result says how.
    PlayResult Do(const std::string& line);
    // At once, even while it does a line, which then fails.
    void Kill() const;
    // Lets it quit as a player would, and waits for its end.
    void Quit();

private:
    std::string WaitForEnd();

    int m_process = -1;
    std::unique_ptr<Channel> m_channel;
    TimePassed m_timePassed;
};
