#pragma once

#include <functional>
#include <memory>
#include <string>

class Controls;
class FairServer;
class Reception;

// Speaks HTTP with games on this machine, and with nobody else: hands their requests to the reception, and serves the
// configuration that they look for first.
class HttpFront {
public:
    HttpFront(Reception& reception, const Controls& controls);
    ~HttpFront();

    // Port 0 takes any that is free. Answers the port, or 0 when it can't be had.
    int Bind(int port);
    // Serves until Stop is called from another thread.
    void Listen();
    void Stop();

private:
    std::string Configuration() const;

    const Controls& m_controls;
    int m_port = 0;
    std::unique_ptr<FairServer> m_server;
};
