/*
 * Stands in for the network from its construction to its destruction: it records each request,
 * holds the callback and lets the test reply when it likes. requests keeps them all, while
 * m_waiting shrinks with each answer.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/net/http_client.h"

// A network in which a test is the other side.
class FakeHttp : public HttpClient {
public:
    FakeHttp() { Replace(this); }
    ~FakeHttp() override { Replace(nullptr); }

    void Send(const HttpRequest& request, Done done) override {
        requests.push_back(request);
        m_waiting.push_back(std::move(done));
    }

    // Answers the request that has waited longest.
    void Answer(const HttpReply& reply) {
        ASSERT_FALSE(m_waiting.empty());
        // Taken out of the list before it is called, since the callback may send another request
        // and so change m_waiting.
        const Done done = std::move(m_waiting.front());
        m_waiting.erase(m_waiting.begin());
        done(reply);
    }
    void Answer(std::string body, std::string key = {}, int32_t status = 200) {
        HttpReply reply{.status = status, .body = std::move(body)};
        if (!key.empty()) reply.headers.emplace_back("secretinfo", key);
        Answer(reply);
    }
    void Lose() { Answer({.error = "connection reset"}); }

    static std::string HeaderOf(const HttpRequest& request, std::string_view name) {
        return HttpReply{.headers = request.headers}.Header(name);
    }

    std::vector<HttpRequest> requests;

private:
    std::vector<Done> m_waiting;
};
