#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/replaceable.h"

struct HttpRequest {
    std::string verb;  // "GET", "POST", "PUT"
    std::string url;
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
    int32_t patience = 30;             // seconds until it is given up
    bool isLarge = false;              // they count from the last byte that came: a slow line takes its time
    std::shared_ptr<size_t> received;  // follows how much has come; a large reply is given up once nobody else holds it
};

struct HttpReply {
    int32_t status = 0;  // 0: no answer arrived, and error says why
    std::string error;
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;

    bool IsSuccess() const { return status > 0 && status < 400; }
    // Whatever the case of its letters; empty when it isn't there.
    std::string Header(std::string_view name) const;
};

// The way out of the device. A request is sent once, never again by itself. Requests run side by side, and their
// replies come in the Network phase of a frame, never inside Send. Where time is virtual a frame waits for all replies
// under way: game time stands still meanwhile, unless the network is slow.
class HttpClient : public Replaceable<HttpClient> {
public:
    using Done = std::function<void(const HttpReply&)>;

    virtual ~HttpClient() = default;
    virtual void Send(const HttpRequest& request, Done done) = 0;

    static HttpClient& Instance();
    // Called before a request leaves the device: the game starts its own server there if it has ended, and a play sets
    // its clock.
    static void SetBeforeSending(std::function<void()> call);
};
