#pragma once

#include "engine/play/play_server.h"
#include "engine/shared_clock.h"
#include "net/local_server.h"

// The game server of a play: lines like "server drop" rule it, and its time is the play's.
class PlayedServer : public PlayServer {
public:
    // Keeps its players beside the game's own files.
    explicit PlayedServer(const std::filesystem::path& home);

    PlayResult Do(std::span<const std::string> words) override;
    void MoveClock(double seconds) override { m_clock.Advance(seconds); }
    std::vector<std::string> GameArguments() const override { return {"--server", m_server.Address()}; }

private:
    // Chance is the same in every run of a play, and another one after each start.
    void Seed() { m_server.Order("seed " + std::to_string(++m_starts)); }

    int m_starts = 0;
    SharedClock m_clock;
    LocalServer m_server;
};
