#pragma once

#include <functional>
#include <memory>
#include <string>

class Controls;
class FairServer;
class Reception;

// Speaks HTTP with games on this machine: hands their requests to the reception, and serves the configuration that they
// look for first.
class HttpFront {
public:
    HttpFront(Reception& reception, const Controls& controls);
    ~HttpFront();

    // Port 0 takes any that is free. Answers the port, or 0 when it can't be had.
    int Bind(int port);
    // Or serves at an open socket, which games know by that address.
    void TakeSocket(int socket, std::string address);
    // Serves until Stop is called from another thread.
    void Listen();
    void Stop();

private:
    std::string Configuration() const;

    const Controls& m_controls;
    std::string m_address;
    std::unique_ptr<FairServer> m_server;
};
