#pragma once

#include "engine/play/play_server.h"
#include "engine/shared_clock.h"
#include "net/local_server.h"

// The game server of a play: lines like "server drop" rule it, and its time is the play's.
class PlayedServer : public PlayServer {
public:
    // Keeps its players beside the game's own files.
    PlayedServer(const std::filesystem::path& home, uint64_t seed);

    PlayResult Do(std::span<const std::string> words) override;
    void MoveClock(double seconds) override { m_clock.Advance(seconds); }
    // Starts it anew if it has ended, as the game does that brings its own; unless the play keeps it down.
    void OnRequest() override;
    std::vector<std::string> GameArguments() const override { return {"--server", m_server.Address()}; }

private:
    bool m_isKeptDown = false;
    SharedClock m_clock;
    LocalServer m_server;
};
