#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "common/big_int.h"
#include "common/date_time.h"
#include "common/wire/sync_data.h"
#include "common/wire/user_account.h"
#include "common/wire/web_request.h"
#include "engine/json.h"
#include "server/player.h"
#include "server/refusal.h"

namespace WebRequest {
struct CreateUserAccount;
}
namespace WebResponse {
struct PublicNotice;
}

// What an operation works with besides the request itself.
struct Call {
    Player& player;
    WebResponse::UserAccount& account;
    DateTime now = {};                             // by the game's clock, as long as that is nearly right
    RequestMark mark = {};                         // of the request
    std::string keyDate = {};                      // when the game was handed the key that it used last
    std::span<const std::string> values = {};      // in the places {0}, {1} and {2} of the path
    std::map<int32_t, BigInt> countedByGame = {};  // before the operation, but with the snapshot
    bool hasCounts = false;                        // the request has told what the game counts itself
    // Notes that this player redeems a payment of a store. False when another one has.
    std::function<bool(const std::string& transaction)> claim = {};
    std::function<std::vector<WebResponse::PublicNotice>()> notices = {};  // for everybody

    // The value of a place that holds a number.
    int32_t Number(size_t place) const;
};

// One thing that the game can ask for. Each has a file of its own in operations/, which needs no more than this:
//
//     // Feeds the whale.
//     WebResponse::Response Feeding(Call& call, const WebRequest::Feeding& request) {
//         TakeCost(call, request.foodID, 1);
//         return {};
//     }
//     const Operation operation(Feeding);
//
// The request is known to come from the player, once, and the state that it carries is stored before. The account may
// be changed at will: it is kept as a whole with the reply, or not at all after a Refusal. What prices and rewards do
// is in server_steps.h.
class Operation {
public:
    template<class Request>
    explicit Operation(WebRequest::ReplyOf<Request> (*act)(Call&, const Request&))
        : m_verb(Request::Endpoint.verb), m_path(Request::Endpoint.path),
          m_needsAccount(!std::is_same_v<Request, WebRequest::CreateUserAccount>) {
        m_answer = [act](Call& call, std::string_view body) {
            Request request;
            if (!body.empty()) {
                std::string mistake;
                if (!ReadJson(body, request, &mistake)) throw Refusal("The request can't be read: " + mistake);
                CheckAddress(call, request, Request::Endpoint.path);
            }
            if constexpr (std::is_base_of_v<WebRequest::SyncData, Request>) StoreSnapshot(call, request);
            auto reply = act(call, request);
            reply.serverTime = call.now.ToText();
            return WriteJson(reply);
        };
        All().push_back(this);
    }
    Operation(const Operation&) = delete;
    Operation& operator=(const Operation&) = delete;

    // The one that a request means, with the values of its path; none for what can't be asked yet.
    static const Operation* Find(std::string_view verb, std::string_view path, std::vector<std::string>& values);

    bool NeedsAccount() const { return m_needsAccount; }
    std::string_view Path() const { return m_path; }
    // The reply as JSON.
    std::string Answer(Call& call, std::string_view body) const { return m_answer(call, body); }

private:
    static std::vector<const Operation*>& All();
    static void CheckAddress(const Call& call, const WebRequest::Request& request, std::string_view path);
    static void StoreSnapshot(Call& call, const WebRequest::SyncData& snapshot);

    std::string_view m_verb, m_path;
    bool m_needsAccount;
    std::function<std::string(Call&, std::string_view body)> m_answer;
};
