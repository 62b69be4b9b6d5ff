#pragma once

#include <memory>
#include <mutex>
#include <string>

#include "server/gate.h"
#include "server/players_file.h"

// Leads requests to the gate. When the players can't be read, nobody gets there: who signs in is turned away, so that
// they can choose. Whoever comes again tries again; whoever comes as somebody else then wants to begin anew.
class Reception {
public:
    Reception(const ServerClock& clock, Controls& controls, bool skipsTutorial);

    Gate::Reply Answer(const Gate::Request& request);
    // Throws when the players can't be read.
    void PublishNotice(const std::string& text);

private:
    // What stands on one sound file of players.
    struct House {
        House(const ServerClock& clock, Controls& controls, bool skipsTutorial);
        Gate gate;
        PlayersFile file;
    };

    std::shared_ptr<House> FindHouse(const std::string& guest);

    const ServerClock& m_clock;
    Controls& m_controls;
    const bool m_skipsTutorial;

    std::mutex m_mutex;
    std::shared_ptr<House> m_house;
    std::string m_turnedAway;
};
