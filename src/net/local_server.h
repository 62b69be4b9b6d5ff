#pragma once

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

// The game server of this machine: a program of its own, which is started here and ends with this process. Both meet at
// a socket that nobody else can find: its file is gone as soon as it is made, and only this process keeps a way to it.
class LocalServer {
public:
    static constexpr const char* Folder = "server";  // below Files::Home(), for its players

    struct Options {
        std::filesystem::path home;   // where it keeps the players
        std::filesystem::path clock;  // of a play; empty for the real time
        bool hasOrders = false;       // it does what Order says, and its chance is repeatable:
        uint64_t seed = 0;            // it runs on from here, and from the next number after each start
        bool skipsTutorial = false;
    };

    explicit LocalServer(Options options);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;
    LocalServer& operator=(const LocalServer&) = delete;

    // To be called before each request: starts it, if it has ended or never could. True when it did. Nobody has to
    // wait: requests are answered once it serves, or fail at once when it can't.
    bool Start();
    // As if the power failed. May be called from any thread.
    void Kill() const;
    // Stays the same, whatever becomes of the server. It leads there for this process and those that it has started.
    const std::string& Address() const { return m_address; }

    // Has a test's order done (src/server/controls.h lists them). Answers what was expected, or nothing when it is
    // done.
    std::string Order(const std::string& line);

private:
    struct Close {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };
    using File = std::unique_ptr<std::FILE, Close>;

    int OpenSocket() const;
    std::vector<std::string> Arguments(int socket) const;
    void Launch(int socket);
    std::string ReadLine();

    const Options m_options;
    const int m_way;  // an open file that leads to the socket
    const std::string m_address;
    uint64_t m_starts = 0;
    std::atomic<int> m_process = 0;
    File m_line;  // for orders and answers
};
