#pragma once

#include <optional>
#include <string>
#include <vector>

// What the command line of the server asks for.
struct ServerOptions {
    std::string home;     // where the players are kept; empty: the usual folder
    std::string clock;    // the file of a play's clock; empty: the real time
    int port = 0;         // 0: any that is free
    int socket = -1;      // an open one that listens; then there is no port
    std::string address;  // of that socket, for games
    bool hasControls = false;
    bool skipsTutorial = false;

    // Writes to the mistake what isn't understood.
    static std::optional<ServerOptions> Read(const std::vector<std::string>& arguments, std::string& mistake);
    static const char* Usage();
};
