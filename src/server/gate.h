#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <string>

#include "common/date_time.h"
#include "server/database.h"
#include "server/key_maker.h"
#include "server/session.h"

class Controls;
class Operation;
class ServerClock;
struct Call;
struct Player;

// Stands before every operation, so that none has to care: who asks, whether it is really them, whether this is the
// answer that got lost the first time, and that all or nothing of a request is kept.
//
// A request is signed with a key that came with an earlier reply, and uses it up. Until that is answered the game has
// no key left, so a request may come without one beside another, or as long afterwards as the game may have repeated
// it.
class Gate {
public:
    struct Request {
        std::string verb;
        std::string path;  // without the slash at its beginning
        std::string signature, token;
        std::string mark;  // tells requests of the same contents apart; other games may send none
        std::string body;
    };
    struct Reply {
        int status = 200;
        std::string body;
        std::string key;      // for the game's next request
        bool isLost = false;  // a test wants it never to arrive
    };

    Gate(const std::filesystem::path& file, const ServerClock& clock, Controls& controls, bool skipsTutorial);

    // From any thread.
    Reply Answer(const Request& request);

private:
    class OpenRequest;

    // All or nothing, and one after the other: nobody waits in here.
    Reply DoWhole(const Request& request, DateTime now);
    Reply Do(const Request& request, DateTime now);
    Reply SignIn(const std::string& identity, const std::string& proof, DateTime now);
    // Gives the player what a test wants them to have.
    void FollowOrders(Player& player);
    Reply Operate(const Operation& operation, const std::vector<std::string>& values, const Request& request,
                  Session& session, DateTime now);
    // To a request that has neither signature nor mark, and so may be the first one again or another just like it.
    Reply AnswerAgain(const Reply& first, Session& session);
    // What it has changed without the game knowing yet.
    static void NoteUnseen(Session& session, Call& call);
    void Keep(const Session& session);
    // Uses up the key. Throws for a request that the session doesn't explain.
    void CheckSignature(const Operation& operation, const Request& request, Session& session);
    // Another request of this sign-in, or some time.
    void AwaitCompanion(const std::string& token);
    std::string HandOutKey(Session& session, DateTime now);
    std::string Secret();

    std::mutex m_mutex;
    Database m_database;
    KeyMaker m_keys;
    const ServerClock& m_clock;
    Controls& m_controls;
    const bool m_skipsTutorial;
    DateTime m_lastKeyDate;

    std::mutex m_openMutex;
    std::condition_variable m_hasOpened;
    std::map<std::string, int> m_open;  // requests under way, by the token of their session
};
