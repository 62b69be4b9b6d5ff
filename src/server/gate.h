#pragma once

#include <mutex>
#include <optional>
#include <string>

#include "common/date_time.h"
#include "server/database.h"
#include "server/key_maker.h"
#include "server/notices.h"
#include "server/session.h"

class Controls;
class Operation;
class ServerClock;
struct Player;

// Stands before every operation, so that none has to care: who asks, whether it is really them, whether this is the
// answer that got lost the first time, and that all or nothing of a request is kept.
//
// Each request bears a mark and a proof that it comes from whoever has signed in. What comes again with the same mark
// gets its first answer. Most are signed as well, with a key that came with an earlier reply and is used up.
class Gate {
public:
    struct Request {
        std::string verb;
        std::string path;  // without the slash at its beginning
        std::string signature, token;
        std::string mark, proof;
        std::string body;
    };
    struct Reply {
        int status = 200;
        std::string body;
        std::string key;      // for the game's next request
        std::string signIn;   // a SignInInfo, in the reply to a sign-in
        bool isLost = false;  // a test wants it never to arrive
    };

    Gate(const std::filesystem::path& file, const ServerClock& clock, Controls& controls, bool skipsTutorial);

    // From any thread.
    Reply Answer(const Request& request);
    void PublishNotice(const std::string& text);

private:
    // All or nothing, and one after the other: nobody waits in here.
    Reply DoWhole(const Request& request, DateTime now);
    Reply Do(const Request& request, DateTime now);
    Reply SignIn(const std::string& identity, const std::string& proof, DateTime now);
    // Whoever comes first with an identity shows what proves it from then on.
    Player Recognise(const std::string& identity, const std::string& proofMark);
    // The player's day begins at midnight where this runs. After a journey, or in summer, it does so from the first
    // sign-in on that is a new day by both, so that nothing is lost or had twice.
    void ChooseDay(Player& player, DateTime now);
    // In place of the player's last one. Answers the first key.
    std::string BeginSession(const std::string& playerID, const std::string& token, DateTime now);
    // Gives the player what a test wants them to have.
    void FollowOrders(Player& player, DateTime now);
    Reply Operate(const Operation& operation, const std::vector<std::string>& values, const Request& request,
                  Session& session, DateTime serverTime);
    // The first answer to a request that comes again.
    std::optional<Reply> Remember(const Session& session, int64_t mark);
    void Keep(const Session& session, int64_t mark, const Reply& reply);
    // Uses up the key.
    void CheckSignature(const Request& request, Session& session) const;
    std::string HandOutKey(Session& session, DateTime now);
    // Notes whose a payment of a store is. False when it is another player's.
    bool Claim(const std::string& payment, const std::string& playerID);

    std::mutex m_mutex;
    Database m_database;
    KeyMaker m_keys;
    PublicNotices m_notices;
    const ServerClock& m_clock;
    Controls& m_controls;
    const bool m_skipsTutorial;
};
