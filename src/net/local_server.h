#pragma once

#include <cstdio>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

// The game server of this machine: a program of its own, which is started here and ends with this process.
class LocalServer {
public:
    struct Options {
        std::filesystem::path home;   // where it keeps the players
        std::filesystem::path clock;  // of a play; empty for the real time
        bool hasOrders = false;       // it does what Order says
        bool skipsTutorial = false;
    };

    // Starts it, without waiting for it.
    explicit LocalServer(Options options);
    ~LocalServer();
    LocalServer(const LocalServer&) = delete;
    LocalServer& operator=(const LocalServer&) = delete;

    // Waits until it serves. Throws std::runtime_error when it doesn't.
    void Await();
    int Port() const { return m_port; }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(m_port); }

    // As if the power failed. Start brings it back to the same address.
    void Kill();
    void Start();
    bool IsRunning() const { return m_process > 0; }

    // Has a test's order done (src/server/controls.h lists them). Answers what was expected, or nothing when it is
    // done.
    std::string Order(const std::string& line);

private:
    struct Close {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };
    using File = std::unique_ptr<std::FILE, Close>;

    void TakePort();
    std::vector<std::string> Arguments() const;
    std::string ReadLine();
    void Launch();

    const Options m_options;
    int m_port = 0;
    int m_place = -1;  // a socket that keeps the port while the server is down
    int m_process = 0;
    bool m_isStarting = false;
    File m_line;  // for orders and answers
};
