/*
 * Takes each request through one lock and one transaction, to a sign-in or to an operation, and
 * turns what is thrown on the way into a reply. A sign-in finds or makes the player, replaces
 * their session, and hands out a token, a first key and the secret for proofs. Later requests find
 * the session by that token, pass the checks of proof, mark and signature in this order, and work
 * on a player read from the database. Player, session and answer are written back before the
 * commit, so a repeated request finds its first answer.
 */
#include "server/gate.h"

#include "common/account/inventory.h"
#include "common/account/new_account.h"
#include "common/game_day.h"
#include "common/kept_dates.h"
#include "common/wire/account_operations.h"
#include "engine/log.h"
#include "engine/random.h"
#include "server/account_orders.h"
#include "server/controls.h"
#include "server/first_right_day.h"
#include "server/operation.h"
#include "server/player.h"
#include "server/second_claim.h"
#include "server/server_clock.h"

namespace {
// A request that so many later ones have overtaken isn't under way any more.
constexpr int64_t Remembered = 1000;
constexpr size_t SecretBytes = 32, TokenBytes = 24;

std::string ErrorText(int result, const std::string& message, DateTime now) {
    return WriteJson(WebResponse::Response{.result = result, .errorMessage = message, .serverTime = now.ToText()});
}

// The status stays 200: the game learns of a refusal from the result in the body.
Gate::Reply Refuse(const Gate::Request& request, const Refusal& refusal, DateTime now) {
    Log::Warning("{} {} is refused: {}", request.verb, request.path, refusal.what());
    return {.body = ErrorText(refusal.Result(), refusal.what(), now)};
}

template<class T> T ReadStored(const std::string& json) {
    T value;
    std::string mistake;
    if (!ReadJson(json, value, &mistake)) throw std::runtime_error("a stored record can't be read: " + mistake);
    return value;
}

void MakeTables(Database& database) {
    database.Run("create table if not exists players (id text primary key, identity text unique, proof text, "
                 "state text) without rowid");
    // A player has one session at most, so BeginSession has to delete the old row before it
    // inserts the next.
    database.Run("create table if not exists sessions (token text primary key, player text unique, state text) "
                 "without rowid");
    database.Run("drop table if exists replies");  // of an older version
    database.Run("create table if not exists answers (token text, mark integer, body text, key text, "
                 "primary key (token, mark)) without rowid");
    database.Run("create table if not exists payments (id text primary key, player text) without rowid");
}

// What all keys are made with. The first start chooses it, for good.
std::string SecretIn(Database& database) {
    // This runs while the members of Gate are being made, before MakeTables, so it has to make its
    // own table.
    database.Run("create table if not exists secrets (secret text)");
    if (database.Run("select secret from secrets").empty())
        database.Run("insert into secrets values (?)", KeyMaker::RandomText(SecretBytes));
    return database.Run("select secret from secrets").front().front();
}

// What the game does, it does when its own clock says. The reply tells that time again, so that both keep the same
// date. A GET hears the right one, by which the game sets its clock.
DateTime MomentOf(const Gate::Request& request, const RequestMark& mark, DateTime now) {
    // A clock that is off by GraceSeconds or more, either way, is overruled by the server's time.
    return request.verb != "GET" && std::abs(mark.time.SecondsSince(now)) < GraceSeconds ? mark.time : now;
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
}  // namespace

// Members are made in the order of their declaration, and m_database stands before m_keys and
// m_notices because both need it while they are made.
Gate::Gate(const std::filesystem::path& file, const ServerClock& clock, Controls& controls, bool skipsTutorial)
    : m_database(file), m_keys(SecretIn(m_database)), m_notices(m_database), m_clock(clock), m_controls(controls),
      m_skipsTutorial(skipsTutorial) {
    MakeTables(m_database);
}

Gate::Reply Gate::Answer(const Request& request) {
    const Controls::Fate fate = m_controls.TakeNext();
    const DateTime now = m_clock.Now();
    Reply reply;
    try {
        if (fate.seed) {
            const std::lock_guard lock(m_mutex);
            Random::Seed(*fate.seed);
        }
        // Returns before the request is looked at, so nothing of it is done or kept.
        if (fate.status != 0) return {.status = fate.status, .body = ErrorText(fate.status, fate.message, now)};
        if (fate.result != 0) throw Refusal(fate.message, fate.result);
        reply = DoWhole(request, now);
    } catch (const Refusal& refusal) {
        // A refusal that gets here from DoWhole has skipped the commit, so no answer is kept and
        // the same mark may be tried again. Those that Operate catches itself are kept.
        reply = Refuse(request, refusal, now);
    } catch (const std::exception& error) {
        Log::Error("{} {} has failed: {}", request.verb, request.path, error.what());
        // The cause goes to the log alone; the game gets an empty message.
        reply = {.status = 500, .body = ErrorText(500, {}, now)};
    }
    // Set after the work is done: the changes and the answer are kept already, so the game's next
    // try with the same mark gets that answer from Remember.
    reply.isLost = fate.isLost;
    return reply;
}

void Gate::PublishNotice(const std::string& text) {
    const std::lock_guard lock(m_mutex);
    m_notices.Publish(text, m_clock.Now());
}

Gate::Reply Gate::DoWhole(const Request& request, DateTime now) {
    // Declared before the transaction and therefore released after it: the next request can't get
    // in until this one is committed or undone.
    const std::lock_guard lock(m_mutex);
    Database::Transaction changes(m_database);
    Reply reply = Do(request, now);
    changes.Commit();
    return reply;
}

Gate::Reply Gate::Do(const Request& request, DateTime now) {
    // Sign-ins are looked for first, as they have no session that a token could find.
    if (IsFor<WebRequest::AuthenticationKit>(request)) {
        const auto asked = ReadSignIn<WebRequest::AuthenticationKit>(request.body);
        if (asked.player_id == 0) throw Refusal("Nobody has signed in.");
        // The number is the identity and Authorization its proof, so the same number with another
        // proof is refused in Recognise.
        return SignIn("kit " + std::to_string(asked.player_id), asked.Authorization, now);
    }
    if (IsFor<WebRequest::Authentication>(request)) {
        const auto asked = ReadSignIn<WebRequest::Authentication>(request.body);
        // Here the identity itself is made from the token, so another token means another player.
        // The database gets fingerprints in place of tokens.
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
    // Has to come before Recognise, which would keep the fingerprint of an empty text as the proof
    // of a new player.
    if (proof.empty()) throw Refusal("Nobody has signed in.");
    WebResponse::Authentication answer;
    answer.serverTime = now.ToText();
    // Nothing has been written yet, so a blocked sign-in leaves the player's earlier session as it
    // was.
    if (m_controls.IsBlocked()) {
        answer.status = "block";
        answer.message = "This account is blocked.";
        return {.body = WriteJson(answer)};
    }

    Player player = Recognise(identity, KeyMaker::Fingerprint(proof));
    // Needs the player's last session, which BeginSession deletes further down.
    ChooseDay(player, now);
    if (m_skipsTutorial && !m_controls.WantsTutorial() && !player.HasAccount())
        player.account = NewAccountAfterTutorial(KeyMaker::NewId(), now);
    ++player.signIns;
    player.ReturnOpenPasses();
    if (player.HasAccount()) FollowOrders(player, now);
    m_database.Run("update players set state = ? where id = ?", WriteJson(player), player.id);

    const std::string token = KeyMaker::RandomText(TokenBytes);
    answer.userID = player.id;
    // Asked after the tutorial may have been skipped: a player who has just been given an account
    // that way doesn't count as new.
    answer.newUserAccount = !player.HasAccount();
    answer.secretKey = BeginSession(player.id, token, now);
    answer.overlapToken = token;
    SignInInfo info{.secret = m_keys.SecretOf(token),
                    .firstMark = player.FirstMark(),
                    .lastSnapshot = player.lastSnapshot,
                    .changes = player.changes,
                    .dayOffset = player.dayOffset};
    for (const Player::Pledge& pledge : player.pledges) info.pledged.push_back(pledge.mark);
    return {.body = WriteJson(answer), .key = answer.secretKey, .signIn = WriteJson(info)};
}

Player Gate::Recognise(const std::string& identity, const std::string& proofMark) {
    const auto known = m_database.Run("select proof, state from players where identity = ?", identity);
    if (known.empty()) {
        Player player;
        player.id = KeyMaker::NewId();
        m_database.Run("insert into players values (?, ?, ?, ?)", player.id, identity, proofMark, WriteJson(player));
        return player;
    }
    // A known identity keeps the proof it was first seen with; nothing here replaces it.
    if (known.front()[0] != proofMark)
        throw Refusal("This player has signed in on another device.", WebResponse::Response::AnotherPlayer);
    return ReadStored<Player>(known.front()[1]);
}

void Gate::ChooseDay(Player& player, DateTime now) {
    const auto sessions = m_database.Run("select state from sessions where player = ?", player.id);
    const auto before = sessions.empty() ? Session() : ReadStored<Session>(sessions.front().front());
    // An older version has only kept when they had signed in, or later.
    const DateTime last = before.lastSeen > DateTime::Min() ? before.lastSeen : DateTime::FromText(before.lastKeyDate);
    // The minutes by which the device's clock is ahead of now: two hours are 7200 seconds, and
    // 7200 / 60 = 120. A zone from the controls goes before it.
    const auto ahead = static_cast<int32_t>(now.OnDevice().SecondsSince(now) / 60);
    const int32_t here = m_controls.Zone().value_or(ahead);
    // The old offset has to be set first: IsAnotherGameDay without a third argument goes by it,
    // and GameDayOffset still answers it when lastLetters is moved. From 60 to 120, lastLetters
    // moves by 60 - 120 = -60 minutes, and so shows the same hour under the new offset as before.
    SetGameDayOffset(player.dayOffset);
    if (IsAnotherGameDay(last, now) && IsAnotherGameDay(last, now, here)) {
        // It stays the same day of the week, or a Monday's letter would come twice or never.
        if (player.lastLetters > DateTime::Min())
            player.lastLetters = player.lastLetters.AddMinutes(GameDayOffset() - here);
        player.dayOffset = here;
    }
    SetGameDayOffset(player.dayOffset);
}

std::string Gate::BeginSession(const std::string& playerID, const std::string& token, DateTime now) {
    Session session{.player = playerID,
                    .token = KeyMaker::Fingerprint(token),
                    .keys = {},
                    .lastKeyDate = now.ToText(),
                    .lastSeen = now};
    // The key has to be in the session before that is written below, or the first signed request
    // would be refused.
    std::string key = HandOutKey(session, now);
    // The answers go before the session, because the token they are found by stands in its row.
    m_database.Run("delete from answers where token in (select token from sessions where player = ?)", playerID);
    m_database.Run("delete from sessions where player = ?", playerID);
    m_database.Run("insert into sessions values (?, ?, ?)", session.token, playerID, WriteJson(session));
    return key;
}

void Gate::FollowOrders(Player& player, DateTime now) {
    // Counted before the orders are followed, so that NoteChanges can tell what they have changed.
    const auto before = Inventory::CountedByGame(player.account);
    for (const auto& words : m_controls.TakeAccountOrders()) FollowAccountOrder(words, player, now);
    player.NoteChanges(player.FirstMark(), before);
}

Gate::Reply Gate::Operate(const Operation& operation, const std::vector<std::string>& values, const Request& request,
                          Session& session, DateTime serverTime) {
    RequestMark mark;
    // The proof covers the mark as the text that was sent, so it is checked before the mark is
    // read. The slash that Request::path leaves out is put back, since proofs are made over the
    // whole path.
    if (!m_keys.IsProven(request.proof, request.token, request.mark, request.verb, "/" + request.path, request.body) ||
        !ReadJson(request.mark, mark))
        throw Refusal("This request isn't the player's own.");
    // There is a row for each session, as SignIn writes the player before it begins one. The text
    // is kept to see at the end whether anything has changed.
    const std::string stored = m_database.Run("select state from players where id = ?", session.player).front().front();
    auto player = ReadStored<Player>(stored);
    // The offset may still be that of whoever came before, so it is set anew for this player.
    SetGameDayOffset(player.dayOffset);
    // FirstMark itself is excluded, since FollowOrders notes the changes of the sign-in under it:
    // if it is 5000, requests begin with 5001.
    if (mark.number <= player.FirstMark() || mark.number >= player.FirstMark() + Player::MarksOfSignIn)
        throw Refusal("The mark of this request belongs to another sign-in.");
    // Has to come before CheckSignature: a repeated request bears the key that it used up the
    // first time, and would be refused for that.
    if (const auto first = Remember(session, mark.number)) return *first;
    CheckSignature(request, session);
    if (!values.empty() && values.front() != player.id) throw Refusal("This request belongs to another player.");
    if (!player.HasAccount() && operation.NeedsAccount()) throw Refusal("This player has no account yet.");

    Reply reply;
    // Also put into the session, where ChooseDay looks at the next sign-in for the day the player
    // was last here.
    const DateTime now = session.lastSeen = MomentOf(request, mark, serverTime);
    try {
        CountFromFirstRightDay(player, now);
        player.account.deletedAccount = m_controls.IsDeleted();  // for the answer, not to be kept
        // Takes the counts before the operation runs; NoteChanges compares with them afterwards.
        Call call{
            player, player.account, now, mark, session.lastKeyDate, values, Inventory::CountedByGame(player.account)};
        call.claim = [&](const std::string& payment) { return Claim(payment, player.id); };
        call.notices = [&] { return m_notices.At(now); };
        reply.body = operation.Answer(call, request.body);
        player.account.deletedAccount = false;
        if (m_controls.ClaimsTwice()) m_controls.NoteGain(ClaimAgain(operation, call, request.body));
        player.NoteChanges(mark.number, call.countedByGame);
        // The key becomes part of the kept reply, so a repeat brings the same one and not a
        // further one.
        reply.key = HandOutKey(session, now);
        // A refusal thrown above skips this, so whatever the operation had already done to the
        // player is dropped.
        if (const std::string state = WriteJson(player); state != stored)
            m_database.Run("update players set state = ? where id = ?", state, player.id);
    } catch (const Refusal& refusal) {  // for good: nobody else can have it done later
        reply = Refuse(request, refusal, now);
    }
    // Reached after a refusal too: the used key stays used, and a repeat hears the same refusal.
    Keep(session, mark.number, reply);
    return reply;
}

std::optional<Gate::Reply> Gate::Remember(const Session& session, int64_t mark) {
    const auto known =
        m_database.Run("select body, key from answers where token = ? and mark = ?", session.token, mark);
    if (!known.empty()) return Reply{.body = known.front()[0], .key = known.front()[1]};
    // Fits what Keep deletes. Once 5001 is answered, answers below 4001 are gone; mark 4000 is
    // then refused, as 5001 > 4000 + 1000, and can't be done a second time.
    if (!m_database.Run("select 1 from answers where token = ? and mark > ? limit 1", session.token, mark + Remembered)
             .empty())
        throw Refusal("This request comes too late.");
    return std::nullopt;
}

void Gate::Keep(const Session& session, int64_t mark, const Reply& reply) {
    m_database.Run("update sessions set state = ? where token = ?", WriteJson(session), session.token);
    m_database.Run("delete from answers where token = ? and mark < ?", session.token, mark - Remembered);
    m_database.Run("insert into answers values (?, ?, ?, ?)", session.token, mark, reply.body, reply.key);
}

void Gate::CheckSignature(const Request& request, Session& session) const {
    if (request.signature.empty()) return;  // the game has but one key, and may have used it just before
    // Check tells that the key is one of this server's and fits the request, but not whether it
    // was used. For that its id has to be among the session's, and is taken out.
    const auto key = m_keys.Check(request.signature, "/" + request.path, request.body);
    if (!key) throw Refusal("The signature of this request is wrong.");
    if (std::erase(session.keys, key->Id) == 0) throw Refusal("The key of this request was used before.");
    session.lastKeyDate = key->Datetime;
}

std::string Gate::HandOutKey(Session& session, DateTime now) {
    const KeyMaker::Key key = m_keys.Make(now);
    // The oldest key makes room: if three were the most, a, b and c would become b, c and d. Keys
    // are added here one by one, so the number never passes the limit.
    if (session.keys.size() == Session::MostKeys) session.keys.erase(session.keys.begin());
    session.keys.push_back(key.id);
    return key.text;
}

bool Gate::Claim(const std::string& payment, const std::string& playerID) {
    // The first to claim a payment stays its owner, as a later insert is ignored. The same player
    // may claim it again and gets true; another one gets false.
    m_database.Run("insert or ignore into payments values (?, ?)", payment, playerID);
    return m_database.Run("select player from payments where id = ?", payment).front().front() == playerID;
}
