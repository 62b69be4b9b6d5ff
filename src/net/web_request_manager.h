#pragma once

#include <functional>
#include <memory>
#include <stdexcept>

#include "common/singleton.h"
#include "common/wire/request_mark.h"
#include "common/wire/web_request.h"
#include "common/wire/web_response.h"
#include "engine/json.h"
#include "engine/net/http_client.h"
#include "net/web_task.h"

// Thrown by what applies a reply, when the player's state is out of line with the server's: nothing more is applied,
// and the game starts anew, which fetches the state.
struct OutOfLine : std::runtime_error {
    using runtime_error::runtime_error;
};

// Talks to the game server: signs requests, repeats those that got lost, sets the game's clock by every reply, and
// shows the message that restarts the game when the server refuses or can't be reached. Server operations are built on
// it (WebRequestAPI, web_task.h); the game calls those.
//
//     return WebRequestManager::Instance().Request(
//         NewRequest<WebRequest::RefreshQuest>(),
//         [](const WebResponse::RefreshQuest& reply) { UserData::UserQuest->Load(reply.userQuest); });
//
// What is passed in applies the reply, and may leave it out where there is nothing to read in it. It runs only after a
// success, and by then Proceeding() is false.
//
// The player waits for the reply: until it comes the screen is locked, so that two taps ask once. What the game sends
// by itself, and buttons that can be used meanwhile, take RequestAside.
class WebRequestManager : public Singleton<WebRequestManager> {
public:
    template<class T> using Apply = std::function<void(const T& reply)>;

    // Verb, reply and signature are those of the request's record.
    template<class R, class F>
        requires std::invocable<const F&> || std::invocable<const F&, const WebRequest::ReplyOf<R>&>
    WebTask Request(const R& request, F apply, bool playerWaits = true) {
        using Reply = WebRequest::ReplyOf<R>;
        return Send(
            R::Endpoint.verb, request.uri, R::Endpoint.verb == "GET" ? std::string() : WriteJson(request),
            R::Endpoint.isSigned, requires(const Reply& reply) { reply.userInventory; }, playerWaits,
            [apply](const std::string& text, WebResponse::Response& common) {
                const std::shared_ptr<const Reply> reply = ReadJson<Reply>(text);
                if (!reply) return std::function<void()>();
                common = *reply;
                return std::function<void()>([apply, reply] {
                    if constexpr (std::invocable<const F&>)
                        apply();
                    else
                        apply(*reply);
                });
            });
    }
    template<class R, class F> WebTask RequestAside(const R& request, F apply) {
        return Request(request, std::move(apply), false);
    }
    // The same with a verb and a reply that are named once more, and have to be the right ones.
    template<class T, class R>
        requires(R::Endpoint.verb == "GET" && std::same_as<T, WebRequest::ReplyOf<R>>)
    WebTask RequestGet(const R& request, Apply<T> apply) {
        return Request(request, std::move(apply));
    }
    template<class T, class R>
        requires(R::Endpoint.verb == "POST" && std::same_as<T, WebRequest::ReplyOf<R>>)
    WebTask RequestPost(const R& request, Apply<T> apply) {
        return Request(request, std::move(apply));
    }
    template<class T, class R>
        requires(R::Endpoint.verb == "PUT" && std::same_as<T, WebRequest::ReplyOf<R>>)
    WebTask RequestPut(const R& request, Apply<T> apply) {
        return Request(request, std::move(apply));
    }

    // A request was sent and its reply isn't handled yet. Who must not overlap another one waits until it is false.
    bool Proceeding() const { return m_proceeding; }

    std::string ServerDNS;     // the game server's address; the title finds it out
    std::string SecretKey;     // signs one request; every reply brings the next
    std::string OverlapToken;  // names this sign-in

    // What our own server told when the player signed in; empty with others.
    const SignInInfo& SignIn() const { return m_signIn; }
    // The mark of the next request, which says whose replies have been applied by now.
    RequestMark NextMark() const { return {m_lastMark + 1, m_awaited}; }
    // While a reply is being applied: what the player has now holds it already.
    void HaveApplied();
    // Is handed what applies a reply, and has to call it.
    static inline std::function<void(const std::function<void()>& apply)> Escort;

    // The title begins anew: what is still under way is of no interest any more.
    void AbandonRequests();

    WebRequestManager();

private:
    struct Exchange;  // a request with its attempts

    // Reads a reply, hands out its common part, and answers what applies it; none when it can't be read.
    using Read = std::function<std::function<void()>(const std::string& body, WebResponse::Response& common)>;

    WebTask Send(std::string_view verb, const std::string& uri, std::string body, bool isSigned, bool isAlone,
                 bool playerWaits, Read read);
    // A reply that brings the whole inventory would undo what others bring at the same time, or bring it twice: its
    // request waits for all before it, and all after it wait for it.
    bool IsItsTurn(const Exchange& exchange) const;
    void Attempt(const std::shared_ptr<Exchange>& exchange);
    void OnReply(const std::shared_ptr<Exchange>& exchange, const HttpReply& reply);
    void HandleSuccess(Exchange& exchange, const HttpReply& reply);
    void HandleFailure(Exchange& exchange, const HttpReply& reply);
    void SendDue();
    void Refuse(Exchange& exchange, const std::string& message);

    SignInInfo m_signIn;
    int64_t m_lastMark = 0;
    std::vector<int64_t> m_awaited;  // marks of requests whose replies haven't been applied, whatever became of them
    int64_t m_applying = 0;
    int32_t m_retries = 5;
    float m_retrySecondsDelay = 1;
    bool m_proceeding = false;
    std::vector<std::shared_ptr<Exchange>> m_exchanges;  // sent, and not answered for good
};
extern template class Singleton<WebRequestManager>;
