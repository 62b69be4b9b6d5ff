#pragma once

#include <memory>

#include "common/singleton.h"
#include "common/wire/signing.h"
#include "common/wire/web_response.h"
#include "engine/json.h"
#include "engine/net/http_client.h"

// How a server operation stands. Callers may ignore it: what follows a reply goes into the operation's callbacks.
class WebTask {
public:
    bool IsCompleted() const { return m_state->completed; }  // the reply has been applied
    bool IsFaulted() const { return !m_state->error.empty(); }
    bool IsOver() const { return IsCompleted() || IsFaulted(); }
    const std::string& Error() const { return m_state->error; }

    // Refused before anything was sent.
    static WebTask Refused(std::string error) {
        WebTask task;
        task.m_state->error = std::move(error);
        return task;
    }

private:
    friend class WebRequestManager;
    struct State {
        bool completed = false;
        std::string error;
    };
    std::shared_ptr<State> m_state = std::make_shared<State>();
};

// Talks to the game server: signs requests, repeats those that got lost, sets the game's clock by every reply, and
// shows the message that restarts the game when the server refuses or can't be reached. Server operations are built on
// it (web_request_api.h); the game calls those.
//
//     WebRequest::RefreshQuest request;
//     WebRequest::Address(request, UserData::UserID);
//     return WebRequestManager::Instance().RequestGet<WebResponse::RefreshQuest>(
//         request, [](const WebResponse::RefreshQuest& reply) { UserData::UserQuest->Load(reply.userQuest); });
//
// What is passed in applies the reply. It runs only after a success, and by then Proceeding() is false.
class WebRequestManager : public Singleton<WebRequestManager> {
public:
    template<class T> using Apply = std::function<void(const T& reply)>;

    template<class T, class R> WebTask RequestGet(const R& request, Apply<T> apply) {
        return Request<T>("GET", request, {}, std::move(apply));
    }
    template<class T, class R> WebTask RequestPost(const R& request, Apply<T> apply) {
        return Request<T>("POST", request, WriteJson(request), std::move(apply));
    }
    template<class T, class R> WebTask RequestPut(const R& request, Apply<T> apply) {
        return Request<T>("PUT", request, WriteJson(request), std::move(apply));
    }

    // A request was sent and its reply isn't handled yet. Who must not overlap another one waits until it is false.
    bool Proceeding() const { return m_proceeding; }

    std::string ServerDNS;     // the game server's address; the title finds it out
    std::string SecretKey;     // signs one request; every reply brings the next
    std::string OverlapToken;  // names this sign-in

    // The title begins anew: what is still under way is of no interest any more.
    void AbandonRequests();

    WebRequestManager();

private:
    struct Exchange;  // a request with its attempts

    // Reads a reply, hands out its common part, and answers what applies it; none when it can't be read.
    using Read = std::function<std::function<void()>(const std::string& body, WebResponse::Response& common)>;

    template<class T, class R> WebTask Request(const char* verb, const R& request, std::string body, Apply<T> apply) {
        return Send(verb, request.uri, std::move(body), Signing::IsSigned<R>,
                    [apply = std::move(apply)](const std::string& text, WebResponse::Response& common) {
                        T reply;
                        if (!ReadJson(text, reply)) return std::function<void()>();
                        common = reply;
                        return std::function<void()>([apply, reply = std::move(reply)] { apply(reply); });
                    });
    }
    WebTask Send(const char* verb, const std::string& uri, std::string body, bool isSigned, Read read);
    void Attempt(const std::shared_ptr<Exchange>& exchange);
    void OnReply(const std::shared_ptr<Exchange>& exchange, const HttpReply& reply);
    void HandleSuccess(Exchange& exchange, const HttpReply& reply);
    void HandleFailure(Exchange& exchange, const HttpReply& reply);
    void RepeatLost();
    void Refuse(Exchange& exchange, const std::string& message);

    int32_t m_retries = 5;
    float m_retrySecondsDelay = 1;
    bool m_proceeding = false;
    std::vector<std::shared_ptr<Exchange>> m_exchanges;  // sent, and not answered for good
};
