#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/play/channel.h"
#include "engine/play/play_result.h"

// The game under a play, in a process of its own.
class GameProcess {
public:
    // Starts this very program again with those arguments and a channel to talk over.
    explicit GameProcess(std::vector<std::string> arguments);
    ~GameProcess();
    GameProcess(const GameProcess&) = delete;
    GameProcess& operator=(const GameProcess&) = delete;

    // Lets the game do one line. When it has died over it, the result says how.
    PlayResult Do(const std::string& line);
    // Lets it quit as a player would, and waits for its end.
    void Quit();

private:
    std::string WaitForEnd();

    int m_process = -1;
    std::unique_ptr<Channel> m_channel;
};
