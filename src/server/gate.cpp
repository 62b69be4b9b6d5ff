#include "server/gate.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "common/account/inventory.h"
#include "common/account/new_account.h"
#include "engine/log.h"
#include "engine/random.h"
#include "server/account_orders.h"
#include "server/controls.h"
#include "server/operation.h"
#include "server/player.h"
#include "server/server_clock.h"

namespace {
// How long a request may be on its way: the game tries six times, and waits up to 40 seconds each time.
constexpr double RememberSeconds = 300;
// How much later the one may come that a request without a key was sent beside.
constexpr auto CompanionPatience = std::chrono::milliseconds(500);

constexpr int64_t KeyStep = DateTime::TicksPerSecond / 100'000;
constexpr size_t SecretBytes = 32, TokenBytes = 24;

double DeviceSeconds() { return DateTime::DeviceNow().ToUnixSeconds(); }

std::string ErrorText(int result, const std::string& message, DateTime now) {
    return WriteJson(WebResponse::Response{.result = result, .errorMessage = message, .serverTime = now.ToText()});
}

template<class T> T ReadStored(const std::string& json) {
    T value;
    std::string mistake;
    if (!ReadJson(json, value, &mistake)) throw std::runtime_error("a stored record can't be read: " + mistake);
    return value;
}

template<class T> bool IsFor(const Gate::Request& request) {
    return request.verb == T::Endpoint.verb && request.path == T::Endpoint.path;
}

// What exactly is wrong with it stays unsaid: that might quote a token, and refusals are logged.
template<class T> T ReadSignIn(const std::string& body) {
    T request;
    if (!ReadJson(body, request)) throw Refusal("The sign-in can't be read.");
    return request;
}

// The whole signature names a signed request; one without has its mark and its contents.
std::string NameOf(const Gate::Request& request) {
    return KeyMaker::Fingerprint(request.signature.empty()
                                     ? request.mark + " " + request.verb + " " + request.path + "\n" + request.body
                                     : request.signature);
}

// A request without a key came long after the last one that had one, and so far by itself.
struct Unaccompanied : Refusal {
    Unaccompanied() : Refusal("This request isn't signed.") {}
};
}  // namespace

class Gate::OpenRequest {
public:
    OpenRequest(Gate& gate, const std::string& token) : m_gate(gate), m_token(token) { Count(1); }
    ~OpenRequest() { Count(-1); }
    OpenRequest(const OpenRequest&) = delete;
    OpenRequest& operator=(const OpenRequest&) = delete;

private:
    void Count(int change) {
        const std::lock_guard lock(m_gate.m_openMutex);
        if ((m_gate.m_open[m_token] += change) == 0) m_gate.m_open.erase(m_token);
        m_gate.m_hasOpened.notify_all();
    }
    Gate& m_gate;
    const std::string m_token;
};

Gate::Gate(const std::filesystem::path& file, const ServerClock& clock, Controls& controls, bool skipsTutorial)
    : m_database(file), m_keys(Secret()), m_clock(clock), m_controls(controls), m_skipsTutorial(skipsTutorial) {}

std::string Gate::Secret() {
    m_database.Run("create table if not exists secrets (secret text)");
    m_database.Run("create table if not exists players (id text primary key, identity text unique, proof text, "
                   "state text) without rowid");
    m_database.Run("create table if not exists sessions (token text primary key, player text unique, state text) "
                   "without rowid");
    m_database.Run("create table if not exists replies (token text, request text, at integer, body text, key text, "
                   "primary key (token, request)) without rowid");
    if (m_database.Run("select secret from secrets").empty())
        m_database.Run("insert into secrets values (?)", KeyMaker::RandomText(SecretBytes));
    return m_database.Run("select secret from secrets").front().front();
}

Gate::Reply Gate::Answer(const Request& request) {
    const OpenRequest open(*this, request.token);
    const Controls::Fate fate = m_controls.TakeNext();
    std::this_thread::sleep_for(std::chrono::duration<double>(fate.waitSeconds));

    const DateTime now = m_clock.Now();
    Reply reply;
    try {
        if (fate.seed) {
            const std::lock_guard lock(m_mutex);
            Random::Seed(*fate.seed);
        }
        if (fate.status != 0) return {.status = fate.status, .body = ErrorText(fate.status, fate.message, now)};
        if (fate.result != 0) throw Refusal(fate.message, fate.result);
        try {
            reply = DoWhole(request, now);
        } catch (const Unaccompanied&) {
            // The two came over different connections, so the one with the key may be the later.
            AwaitCompanion(request.token);
            reply = DoWhole(request, now);
        }
    } catch (const Refusal& refusal) {
        Log::Warning("{} {} is refused: {}", request.verb, request.path, refusal.what());
        reply.body = ErrorText(refusal.Result(), refusal.what(), now);
    } catch (const std::exception& error) {
        Log::Error("{} {} has failed: {}", request.verb, request.path, error.what());
        reply = {.status = 500, .body = ErrorText(500, {}, now)};
    }
    reply.isLost = fate.isLost;
    return reply;
}

Gate::Reply Gate::DoWhole(const Request& request, DateTime now) {
    const std::lock_guard lock(m_mutex);
    Database::Transaction changes(m_database);
    Reply reply = Do(request, now);
    changes.Commit();
    return reply;
}

Gate::Reply Gate::Do(const Request& request, DateTime now) {
    if (IsFor<WebRequest::AuthenticationKit>(request)) {
        const auto asked = ReadSignIn<WebRequest::AuthenticationKit>(request.body);
        if (asked.player_id == 0) throw Refusal("Nobody has signed in.");
        return SignIn("kit " + std::to_string(asked.player_id), asked.Authorization, now);
    }
    if (IsFor<WebRequest::Authentication>(request)) {
        const auto asked = ReadSignIn<WebRequest::Authentication>(request.body);
        return SignIn(asked.platformType + " " + KeyMaker::Fingerprint(asked.token), asked.token, now);
    }

    const auto sessions =
        m_database.Run("select state from sessions where token = ?", KeyMaker::Fingerprint(request.token));
    if (sessions.empty()) throw Refusal("The game was started elsewhere, or its sign-in is over.");
    auto session = ReadStored<Session>(sessions.front().front());

    std::vector<std::string> values;
    const Operation* operation = Operation::Find(request.verb, request.path, values);
    if (!operation) throw Refusal("The game server can't do this yet: " + request.path);
    return Operate(*operation, values, request, session, now);
}

Gate::Reply Gate::SignIn(const std::string& identity, const std::string& proof, DateTime now) {
    if (proof.empty()) throw Refusal("Nobody has signed in.");
    const std::string proofMark = KeyMaker::Fingerprint(proof);
    WebResponse::Authentication answer;
    answer.serverTime = now.ToText();
    if (m_controls.IsBlocked()) {
        answer.status = "block";
        answer.message = "This account is blocked.";
        return {.body = WriteJson(answer)};
    }

    // Whoever comes first with an identity shows what proves it from then on.
    Player player;
    const auto known = m_database.Run("select proof, state from players where identity = ?", identity);
    if (known.empty()) {
        player.id = KeyMaker::NewId();
        m_database.Run("insert into players values (?, ?, ?, ?)", player.id, identity, proofMark, WriteJson(player));
    } else {
        if (known.front()[0] != proofMark)
            throw Refusal("This player has signed in on another device.", WebResponse::Response::AnotherPlayer);
        player = ReadStored<Player>(known.front()[1]);
    }
    if (m_skipsTutorial && !player.HasAccount()) {
        player.account = NewAccountAfterTutorial(KeyMaker::NewId(), now);
        m_database.Run("update players set state = ? where id = ?", WriteJson(player), player.id);
    }
    if (player.HasAccount()) FollowOrders(player);

    const std::string token = KeyMaker::RandomText(TokenBytes);
    Session session{.player = player.id,
                    .token = KeyMaker::Fingerprint(token),
                    .lastKeyDate = now.ToText(),
                    .keyUsed = DeviceSeconds()};
    const std::string key = HandOutKey(session, now);
    m_database.Run("delete from replies where token in (select token from sessions where player = ?)", player.id);
    m_database.Run("delete from sessions where player = ?", player.id);
    m_database.Run("insert into sessions values (?, ?, ?)", session.token, player.id, WriteJson(session));

    answer.userID = player.id;
    answer.newUserAccount = !player.HasAccount();
    answer.secretKey = key;
    answer.overlapToken = token;
    return {.body = WriteJson(answer), .key = key};
}

void Gate::FollowOrders(Player& player) {
    const auto orders = m_controls.TakeAccountOrders();
    if (orders.empty()) return;
    for (const auto& words : orders) FollowAccountOrder(words, player.account);
    m_database.Run("update players set state = ? where id = ?", WriteJson(player), player.id);
}

Gate::Reply Gate::Operate(const Operation& operation, const std::vector<std::string>& values, const Request& request,
                          Session& session, DateTime now) {
    const bool isSigned = !request.signature.empty();
    const bool isRemembered = operation.IsSigned() && (isSigned || operation.IsRemembered());
    const std::string name = isRemembered ? NameOf(request) : std::string();
    const auto moment = static_cast<int64_t>(DeviceSeconds());
    if (isRemembered) {
        m_database.Run("delete from replies where token = ? and at < ?", session.token,
                       moment - static_cast<int64_t>(RememberSeconds));
        const auto before =
            m_database.Run("select body, key from replies where token = ? and request = ?", session.token, name);
        if (!before.empty()) {
            const Reply first{.body = before.front()[0], .key = before.front()[1]};
            return isSigned || !request.mark.empty() ? first : AnswerAgain(first, session);
        }
    }
    CheckSignature(operation, request, session);

    const std::string stored = m_database.Run("select state from players where id = ?", session.player).front().front();
    auto player = ReadStored<Player>(stored);
    if (!values.empty() && values.front() != player.id) throw Refusal("This request belongs to another player.");
    if (!player.HasAccount() && operation.NeedsAccount()) throw Refusal("This player has no account yet.");

    player.account.deletedAccount = m_controls.IsDeleted();  // for the answer, not to be kept
    const std::string keyDate = isSigned ? session.lastKeyDate : Signing::DateWithoutKey(session.lastKeyDate).ToText();
    if (isSigned) session.unseen.clear();
    Call call{player, player.account, now, keyDate, values, session.unseen, Inventory::CountedByGame(player.account)};
    Reply reply{.body = operation.Answer(call, request.body)};
    player.account.deletedAccount = false;
    NoteUnseen(session, call);
    reply.key = HandOutKey(session, now);

    if (const std::string state = WriteJson(player); state != stored)
        m_database.Run("update players set state = ? where id = ?", state, player.id);
    Keep(session);
    if (isRemembered)
        m_database.Run("insert into replies values (?, ?, ?, ?, ?)", session.token, name, moment, reply.body,
                       reply.key);
    return reply;
}

Gate::Reply Gate::AnswerAgain(const Reply& first, Session& session) {
    const auto info = Signing::ReadKey(first.key);
    if (!info || std::ranges::find(session.keys, info->Id) != session.keys.end()) return first;
    // Another request just like the first, whose key has served since. The new one is as old as the reply that it is
    // in.
    Reply reply{.body = first.body, .key = HandOutKey(session, DateTime::FromText(info->Datetime))};
    Keep(session);
    return reply;
}

void Gate::NoteUnseen(Session& session, Call& call) {
    for (const auto& [id, count] : Inventory::CountedByGame(call.account))
        if (const BigInt change = count - call.countedByGame[id]; change != 0)
            session.unseen.push_back({id, change.ToString()});
}

void Gate::Keep(const Session& session) {
    m_database.Run("update sessions set state = ? where token = ?", WriteJson(session), session.token);
}

void Gate::CheckSignature(const Operation& operation, const Request& request, Session& session) {
    if (!request.signature.empty()) {
        const auto key = m_keys.Check(request.signature, "/" + request.path, request.body);
        if (!key) throw Refusal("The signature of this request is wrong.");
        if (std::erase(session.keys, key->Id) == 0) throw Refusal("The key of this request was used before.");
        session.lastKeyDate = key->Datetime;
        session.keyUsed = DeviceSeconds();
        return;
    }
    if (!operation.IsSigned() || DeviceSeconds() - session.keyUsed <= RememberSeconds) return;
    const std::lock_guard lock(m_openMutex);
    if (m_open[request.token] < 2) throw Unaccompanied();
}

void Gate::AwaitCompanion(const std::string& token) {
    std::unique_lock lock(m_openMutex);
    m_hasOpened.wait_for(lock, CompanionPatience, [&] { return m_open[token] > 1; });
}

std::string Gate::HandOutKey(Session& session, DateTime now) {
    // No two of the same moment, even when a test's clock stands still: each dates another state of the player.
    const int64_t ahead = m_lastKeyDate.Ticks() - now.Ticks();
    m_lastKeyDate =
        ahead >= 0 && ahead < DateTime::TicksPerSecond ? DateTime::FromTicks(m_lastKeyDate.Ticks() + KeyStep) : now;
    const KeyMaker::Key key = m_keys.Make(m_lastKeyDate);
    if (session.keys.size() == Session::MostKeys) session.keys.erase(session.keys.begin());
    session.keys.push_back(key.id);
    return key.text;
}
