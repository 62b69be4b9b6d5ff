#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <list>
#include <mutex>
#include <string>

#include <httplib.h>

// The HTTP library's server, but nobody can keep the others out. Each connection has a thread, and there are only so
// many of them: when all are taken, whoever has kept the server waiting longest is cut off, and a busy connection ends
// with its next reply. Games come back by themselves. What is too slow or too long is read no further, zipped or not.
class FairServer : public httplib::Server {
public:
    using Handler = std::function<void(const httplib::Request&, const std::string& body, httplib::Response&)>;

    explicit FairServer(size_t longestBody);

    // Everything that may be asked; the rest isn't there. The pattern is for the whole path.
    void Serve(const std::string& pattern, const Handler& handler);
    // To be called when it is bound.
    void ListenToMany();
    // Or, instead of binding it: has it serve at a socket that listens already.
    void TakeSocket(int socket) { svr_sock_ = socket; }
    // For a handler: cuts the connection under its request, as a tunnel does to a phone.
    static void HangUp();

private:
    class Connection;
    class Threads;

    bool process_and_close_socket(socket_t socket) override;
    void Expect();
    void MakeRoom();
    void CutTheSlowest();
    void Begin(Connection& connection);
    void End(Connection& connection);
    bool IsCrowded();
    void TakeNoMore();

    const size_t m_longestBody;
    std::mutex m_mutex;
    std::list<Connection*> m_open;
    size_t m_expected = 0;        // connections that no thread has taken yet
    std::atomic<int> m_owed = 0;  // places that are still to be made for them
    bool m_isOver = false;
};
